const GROWTH = 4;

/**
 * The first `wanted` items that a newest-first list of rows gives. Any number of its rows may give none, being of
 * titles that this library lacks or hides, so more are read until there are enough.
 */
export async function readOn<Row, Item>(
  wanted: number,
  readFirst: (count: number) => Promise<readonly Row[]>,
  toItems: (rows: readonly Row[]) => Promise<Item[]>,
): Promise<Item[]> {
  for (let count = wanted * 2; ; count *= GROWTH) {
    const rows = await readFirst(count);
    const items = await toItems(rows);
    if (items.length >= wanted || rows.length < count) return items.slice(0, wanted);
  }
}
