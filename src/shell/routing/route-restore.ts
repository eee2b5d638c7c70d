const RESTORABLE_TABS = ['/', '/live', '/movies', '/series', '/search', '/library', '/sources', '/settings'];
const DETAIL_PATH = /^\/([^/]+)\/[^/]+$/;
const LIST_OF_DETAIL = new Map([
  ['channel', '/live'],
  ['movie', '/movies'],
  ['serie', '/series'],
]);

export function isRestorableRoute(path: string): boolean {
  return placeToReturnTo(path) !== null;
}

/** Only a start on the home route goes back to where the user was; a detail page restores its list. */
export function routeToRestore(current: string, saved: string | null): string | null {
  const route = current === '/' && saved ? placeToReturnTo(saved) : null;
  return route === current ? null : route;
}

function placeToReturnTo(path: string): string | null {
  if (RESTORABLE_TABS.includes(path)) return path;
  return LIST_OF_DETAIL.get(DETAIL_PATH.exec(path)?.[1] ?? '') ?? null;
}
