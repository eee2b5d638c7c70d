import { randomUUID } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, renameSync, rmSync, statSync } from 'node:fs';
import { dirname, join, relative, resolve } from 'node:path';
import { PROJECT_ROOT, runExpo } from './expo';
import { fingerprint } from './fingerprint';
import { withProcessLock } from './process-lock.mjs';

const APP_INPUTS = [
  'src',
  'assets',
  'public',
  'app.config.ts',
  'metro.config.js',
  'tsconfig.json',
  'package.json',
  'package-lock.json',
  '.env',
  '.env.local',
];

/** A server may still be serving an older build. */
const KEPT_BUILDS = 8;

export type WebBuildOptions = {
  /** A page to build instead of the app, from the project's root: "test/kit/index.tsx". */
  entry?: string;
  /** Called when there is something to build, which takes a while. */
  onBuild?: () => void;
};

/** Returns the folder of an up-to-date browser build. A finished build is never written to again. */
export async function buildWeb({ entry, onBuild }: WebBuildOptions = {}): Promise<string> {
  const entryFile = entry && resolve(PROJECT_ROOT, entry);
  const name = entryFile ? relative(PROJECT_ROOT, entryFile).replace(/\W+/g, '-') : 'app';
  const builds = join(PROJECT_ROOT, 'build/web', name);
  const inputs = APP_INPUTS.map((input) => join(PROJECT_ROOT, input));
  if (entryFile) inputs.push(dirname(entryFile));
  const folder = join(builds, fingerprint(inputs, [process.env.AI_PRESET_URL, process.env.AI_PRESET_KEY]));
  if (existsSync(folder)) return folder;

  mkdirSync(builds, { recursive: true });
  await withProcessLock(`${builds}.lock`, async () => {
    if (existsSync(folder)) return;
    onBuild?.();
    await exportWeb(folder, entryFile);
    removeOldBuilds(builds);
  });
  return folder;
}

async function exportWeb(folder: string, entryFile = ''): Promise<void> {
  const draft = `${folder}-${randomUUID()}`;
  try {
    await runExpo(['export', '--platform', 'web', '--output-dir', draft], { IVRO_ENTRY: entryFile });
    if (!existsSync(folder)) renameSync(draft, folder);
  } finally {
    rmSync(draft, { recursive: true, force: true });
  }
}

function removeOldBuilds(builds: string): void {
  const newestFirst = readdirSync(builds)
    .map((name) => join(builds, name))
    .sort((a, b) => statSync(b).mtimeMs - statSync(a).mtimeMs);
  for (const folder of newestFirst.slice(KEPT_BUILDS)) rmSync(folder, { recursive: true, force: true });
}
