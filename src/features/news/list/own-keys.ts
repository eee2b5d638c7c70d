type KeyExtractor<Item> = (item: Item, index: number) => string;

/**
 * A service may list two items under one key, and a list would leave a hole in place of one of them: the later ones
 * get a key of their own.
 */
export function ownKeys<Item>(items: readonly Item[], keyOf: (item: Item) => string): KeyExtractor<Item> {
  const counts = new Map<string, number>();
  const keys = items.map((item) => {
    const key = keyOf(item);
    const count = counts.get(key) ?? 0;
    counts.set(key, count + 1);
    return count === 0 ? key : `${key}#${count}`;
  });
  return (item, index) => keys[index] ?? keyOf(item);
}
