/** Tells whether a first page still holds the same items. */
export function pageKey(items: readonly { kind: string; id: string }[]): string {
  return items.map(({ kind, id }) => `${kind}:${id}`).join('|');
}

/** The size of the one page that reads a scrolled list back in place. */
export function loadedSize(loaded: number, pageSize: number): number {
  return Math.max(loaded, pageSize);
}
