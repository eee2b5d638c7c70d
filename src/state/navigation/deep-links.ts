export const DEEP_LINK_SCHEME = 'ivro';
export const OPENER_PATH = '/ouvrir';

export type DeepLinkTarget =
  | { kind: 'channel'; query: string }
  | { kind: 'movie' | 'series'; id: string }
  | { kind: 'live' | 'envies' | 'actus' | 'scores' | 'resume' | 'year' };

/** What the first segment of a link may say, once folded. */
const DEEP_LINK_WORDS: ReadonlyMap<string, DeepLinkTarget['kind']> = new Map([
  ['chaine', 'channel'],
  ['chaines', 'channel'],
  ['channel', 'channel'],
  ['film', 'movie'],
  ['movie', 'movie'],
  ['serie', 'series'],
  ['series', 'series'],
  ['envies', 'envies'],
  ['mes-envies', 'envies'],
  ['actus', 'actus'],
  ['actu', 'actus'],
  ['news', 'actus'],
  ['scores', 'scores'],
  ['score', 'scores'],
  ['reprendre', 'resume'],
  ['resume', 'resume'],
  ['continuer', 'resume'],
  ['direct', 'live'],
  ['live', 'live'],
  ['annee', 'year'],
  ['wrapped', 'year'],
]);

const PATH_MARK = '/--/';
const OWN_SCHEME = new RegExp(`^${DEEP_LINK_SCHEME}:/*`, 'i');
const ANY_SCHEME = /^[a-z][a-z\d+.-]*:/i;

/** The route that a link opens, or the link itself for the router to resolve. */
export function redirectDeepLink(link: string): string {
  const target = parseDeepLink(link);
  return target ? routeForTarget(target) : link;
}

export function parseDeepLink(link: string): DeepLinkTarget | null {
  const [word, ...others] = segmentsOf(link);
  const kind = word === undefined ? undefined : DEEP_LINK_WORDS.get(foldSegment(word));
  if (!kind) return null;
  const rest = others.map(decode).join('/').trim();
  if (kind === 'channel') return rest ? { kind, query: rest } : { kind: 'live' };
  if (kind === 'movie' || kind === 'series') return rest ? { kind, id: rest } : null;
  return { kind };
}

export function routeForTarget(target: DeepLinkTarget): string {
  switch (target.kind) {
    case 'channel':
      return `${OPENER_PATH}?chaine=${encodeURIComponent(target.query)}`;
    case 'resume':
      return `${OPENER_PATH}?reprendre=1`;
    case 'movie':
      return `/movie/${encodeURIComponent(target.id)}`;
    case 'series':
      return `/serie/${encodeURIComponent(target.id)}`;
    case 'year':
      return '/annee';
    case 'envies':
    case 'actus':
    case 'scores':
    case 'live':
      return `/${target.kind}`;
  }
}

/** "+" stays readable, as in "canal+": in a path it never stands for a space. */
export function channelDeepLink(name: string): string {
  const words = name.trim().toLowerCase().split(/\s+/).map(encodeURIComponent);
  return `${DEEP_LINK_SCHEME}://chaine/${words.join('%20').replace(/%2B/gi, '+')}`;
}

/** False for the bare link that stands for a start from the launcher. */
export function namesAPlace(link: string): boolean {
  return segmentsOf(link).length > 0;
}

/** What follows the scheme, query included. Null for another app's link. */
export function pathOfLink(link: string): string | null {
  const text = link.trim();
  const markAt = text.indexOf(PATH_MARK);
  if (markAt >= 0) return text.slice(markAt + PATH_MARK.length);
  if (OWN_SCHEME.test(text)) return text.replace(OWN_SCHEME, '');
  return ANY_SCHEME.test(text) ? null : text;
}

function segmentsOf(link: string): string[] {
  const [path = ''] = (pathOfLink(link) ?? '').split(/[?#]/);
  return path.split('/').filter(Boolean);
}

function foldSegment(segment: string): string {
  return decode(segment).normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
