/*
 * Checks the imports of a source file against a fixed order of folders. The file's path gives its
 * own layer, each import found in its text is resolved to another, and the two positions are
 * compared. Faults come back as messages, so an empty list means that the file passes.
 */
import { posix } from 'node:path';

/**
 * The order is the rule: moving a name changes what it may import. Line breaks separate names just
 * as spaces do.
 */
const CORE = `base store device sources catalogue clubs time-axis import library vod interests playback downloads
  sports picks notices rewards cloud sync home services.ts`;

const FEATURES = `page languages adult seasons partners inbox shortcuts qr downloads sync sources channels posters matches
  news events assistant envies player live titles catalogue search library scores picks rewards wrapped salon
  onboarding home settings`;

const under = (parent: string, names: string) => names.split(/\s+/).map((name) => `${parent}/${name}`);

/** The folders of `src/`, lowest first. Each may import those before it, through their index. */
const LAYERS = [
  ...under('core', CORE),
  'platform',
  'ui',
  'state',
  ...under('features', FEATURES),
  'shell',
  'app',
];

/**
 * The first half is tied to the start of a line but may run over several, for long import lists;
 * the second finds calls anywhere. Each half has its own group, and only single quotes match.
 */
const IMPORT = /^(?:(?:import|export)\s[^'";]*?from|import) '([^']+)'|\b(?:import|require)\('([^']+)'\)/gm;
const UI_PACKAGE = /^(react|expo)($|[-/])|^@(expo|shopify)\//;
const UNSHIPPED = /^(@test\/|@host\/|node:)/;

/** What the imports of one file break. `file` is its path below `src/`. */
export function layerFaults(file: string, source: string): string[] {
  const own = layerOf(file);
  if (!own) return ['Its folder has no place in scripts/layers.ts.'];
  return [...source.matchAll(IMPORT)].flatMap(([, declared, called]) => {
    const specifier = declared ?? called ?? '';
    const fault = faultOf(specifier, file, own);
    return fault ? [`"${specifier}": ${fault}`] : [];
  });
}

function faultOf(specifier: string, file: string, own: string): string | null {
  if (UNSHIPPED.test(specifier)) return 'the app ships without tests, host server and Node.js.';
  if (UI_PACKAGE.test(specifier) && own.startsWith('core/')) return 'the core knows no React and no Expo.';
  if (specifier.startsWith('../')) return 'name what lies outside this folder by its "@/" path.';
  // What is left without "@/" or "./" is a package name, which has no layer.
  if (!/^(@|\.)\//.test(specifier)) return null;

  // From `core/services.ts`, "./vod/a" becomes `core/vod/a`: its layer `core/vod` is earlier, but
  // isn't the whole path, so the import goes past the index.
  const path = specifier.startsWith('@/') ? specifier.slice(2) : posix.join(posix.dirname(file), specifier);
  const target = layerOf(path);
  if (target === own) return null;
  if (!target) return 'its folder has no place in scripts/layers.ts.';
  if (LAYERS.indexOf(target) > LAYERS.indexOf(own))
    return `${target} stands after ${own} in scripts/layers.ts.`;
  return target === path || target === `${path}.ts` ? null : `import ${target} through its index.`;
}

function layerOf(path: string): string | undefined {
  // The added slash keeps a folder that merely begins with a layer's name from matching it.
  return LAYERS.find((layer) => layer === path || layer === `${path}.ts` || path.startsWith(`${layer}/`));
}
