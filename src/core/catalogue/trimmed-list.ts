/**
 * A copy that takes no more room than its items. A list grown by `push` reserves space for many
 * more, which adds up when each of 100,000 entries keeps several.
 */
export function trimmedList<Item>(items: readonly Item[]): Item[] {
  return items.slice();
}
