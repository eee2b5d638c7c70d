/** A key that tells whether a first page still holds the same items. */
export function pageKey(items: readonly { kind: string; id: string }[]): string {
  return items.map(({ kind, id }) => `${kind}:${id}`).join('|');
}

/** The size of the single page that reloads everything a scrolled list has loaded. */
export function loadedSize(loaded: number, pageSize: number): number {
  return Math.max(loaded, pageSize);
}
