/*
 * Runs the list over a string whose letters stand for rows, and compares the windows it asked for
 * with the letters it shows. The cases cover where paging ends, rows that shift between pages, a
 * reload that overtakes a page, and a failed read.
 */
import { expect, test } from 'vitest';
import { type Page, PagedList, type PageWindow } from './paged-list';

type Row = { id: string };

function listOver(read: (window: PageWindow) => Promise<Page<Row>>) {
  const reads: string[] = [];
  const list = new PagedList({
    pageSize: 3,
    readPage: (window) => {
      reads.push(`${window.offset}+${window.limit}`);
      return read(window);
    },
    onFailure: () => undefined,
  });
  const shown = () => list.getSnapshot().items.map(({ id }) => id);
  return { list, reads, shown: () => shown().join('') };
}

function pageOf(ids: string, { offset, limit }: PageWindow): Page<Row> {
  return { items: [...ids.slice(offset, offset + limit)].map((id) => ({ id })) };
}

// Only the first page gives a total, so "abcdef" stops after 3+3 because the list remembers the 6.
// With "ab" the short page ends the list, although 9 were promised.
test.each([
  ['ends with a page that is not full', 'abcde', undefined, ['0+3', '3+3']],
  ['reads once more after a full page', 'abc', undefined, ['0+3', '3+3']],
  ['ends at its total', 'abcdef', 6, ['0+3', '3+3']],
  ['ends early when rows went missing since they were counted', 'ab', 9, ['0+3']],
])('a list %s', async (_, ids, total, expected) => {
  const { list, reads, shown } = listOver(async (window) => ({
    ...pageOf(ids, window),
    total: window.offset === 0 ? total : undefined,
  }));
  await list.reload();
  for (let scroll = 0; scroll < 3; scroll++) await list.loadMore();
  expect([reads, shown()]).toEqual([expected, ids]);
});

// With z in front, the second page is c, d, e. The next offset is 6, the rows received, not 5, the
// rows shown.
test('a row that comes twice shows once, and paging goes on behind it', async () => {
  let ids = 'abcdefg';
  const { list, reads, shown } = listOver(async (window) => pageOf(ids, window));
  await list.reload();
  ids = `z${ids}`;
  await list.loadMore();
  await list.loadMore();
  expect([reads, shown()]).toEqual([['0+3', '3+3', '6+3'], 'abcdefg']);
});

// The page at offset 6 stays pending until the reload has finished, so its "g" arrives under an
// old token and must not be added.
test('a reload reads all that was loaded in place, and outdates a page on its way', async () => {
  let ids = 'abcdefghi';
  const late = Promise.withResolvers<Page<Row>>();
  const { list, reads, shown } = listOver(async (window) =>
    window.offset === 6 ? late.promise : pageOf(ids, window),
  );
  await list.reload();
  await list.loadMore();
  const third = list.loadMore();
  ids = 'ABCDEFGHI';
  const reloading = list.reload();
  expect(shown()).toBe('abcdef');
  await reloading;
  late.resolve({ items: [{ id: 'g' }] });
  await third;
  expect([reads.at(-1), shown()]).toEqual(['0+6', 'ABCDEF']);
});

// A failure leaves the offset and `hasMore` as they were, so the next call asks for 3+3 again and
// gets the d.
test('a failed page leaves the items, and is tried again at the next end of the list', async () => {
  let isBroken = false;
  const { list, shown } = listOver(async (window) => {
    if (isBroken) throw new Error('unreadable');
    return pageOf('abcd', window);
  });
  await list.reload();
  isBroken = true;
  await list.loadMore();
  expect([list.getSnapshot().failed, shown()]).toEqual([true, 'abc']);
  isBroken = false;
  await list.loadMore();
  expect([list.getSnapshot().failed, shown()]).toEqual([false, 'abcd']);
});
