/*
 * Exercises the programme cache and the row and range arithmetic of the guide, without rendering
 * anything. The cache tests settle each read by hand, so they decide which answer comes first,
 * then look at the snapshot. The geometry tests call pure functions and compare their results with
 * one another over many scroll positions.
 */
import { program } from '@test/support/store-rows';
import { expect, test, vi } from 'vitest';
import type { Program } from '@/core/store';
import { guideRange } from '@/core/time-axis';
import { rangeAround, rowInSlot, rowSlots, rowsOnScreen, rowsToRead } from './guide-geometry';
import { GuideProgramCache, rowPrograms } from './program-cache';

vi.mock('@/ui', () => import('@/ui/tokens/metrics'));

/**
 * `reads` lists the calls in order, each pending until a test resolves or rejects it. `row` takes
 * a fresh snapshot at every call.
 */
function drivenCache() {
  const reads: ({ ids: readonly string[] } & PromiseWithResolvers<Map<string, Program[]>>)[] = [];
  const cache = new GuideProgramCache({
    read: (ids) => {
      const read = { ids, ...Promise.withResolvers<Map<string, Program[]>>() };
      reads.push(read);
      return read.promise;
    },
    onFailure: () => undefined,
  });
  return { cache, reads, row: (id: string | null) => rowPrograms(id, cache.getSnapshot()) };
}

const NEWS = [program('a', 0, 1)];

test('each row is asked for once, and one that the answer lacks has no programme', async () => {
  const { cache, reads, row } = drivenCache();
  const first = cache.request(['a', 'b', 'a'], 0);
  // Not awaited, because nothing settles this read: that is what keeps "c" loading below.
  void cache.request(['b', 'c'], 0);
  reads[0]?.resolve(new Map([['a', NEWS]]));
  await first;

  expect(reads.map(({ ids }) => ids)).toEqual([['a', 'b'], ['c']]);
  expect(['a', 'b', 'c', null].map(row)).toEqual([
    { state: 'ready', programs: NEWS },
    { state: 'ready', programs: [] },
    { state: 'loading' },
    { state: 'ready', programs: [] },
  ]);
});

test('a failed row waits for its own retry', async () => {
  const { cache, reads, row } = drivenCache();
  const first = cache.request(['a', 'b'], 0);
  reads[0]?.reject(new Error('unreadable'));
  await first;
  // Both ids still count as asked for after the failure, so this call returns without a read.
  await cache.request(['a', 'b'], 0);
  void cache.retry('a');

  expect(reads.map(({ ids }) => ids)).toEqual([['a', 'b'], ['a']]);
  expect([row('a').state, row('b').state]).toEqual(['loading', 'failed']);
});

test('after a refresh a row keeps its programmes, whatever an older or a failed read says', async () => {
  const { cache, reads, row } = drivenCache();
  const requests = [cache.request(['a'], 0), cache.request(['a'], 1)];
  // The request for version 1 replaced the set of asked rows, so the empty answer to version 0,
  // arriving second, is dropped instead of wiping the programmes.
  reads[1]?.resolve(new Map([['a', NEWS]]));
  reads[0]?.resolve(new Map());
  await Promise.all(requests);
  const third = cache.request(['a'], 2);
  reads[2]?.reject(new Error('unreadable'));
  await third;

  expect(reads).toHaveLength(3);
  expect(row('a')).toEqual({ state: 'ready', programs: NEWS });
});

test('a guide left open keeps its range until few hours of it are left', () => {
  const at = (day: number, hour: number) => Date.UTC(2026, 2, day, hour);
  const range = guideRange(at(1, 20));
  expect(rangeAround(at(2, 9), range)).toBe(range);
  // The expected ranges start two hours before the time given and last 24 hours. The first one
  // thus ends at 18:00, and its four-hour margin begins at 14:00: 9:00 keeps it, 15:00 doesn't.
  expect(rangeAround(at(2, 15), range)).toEqual({ from: at(2, 13), to: at(3, 13) });
  expect(rangeAround(at(1, 17), range).from).toBe(at(1, 15));
});

test.each([222, 543.6, 598])(
  'in a list %d high, the slots cover the screen, and a row keeps its own',
  (height) => {
    const shownAt = (topRow: number) => rowSlots(height).map((slot) => rowInSlot(slot, topRow, height));
    // Sixty rows are five batches of 12, so each position within a batch is met.
    for (let topRow = 0; topRow < 60; topRow++) {
      const shown = shownAt(topRow);
      const [first, last] = [Math.min(...shown), Math.max(...shown)];
      expect(new Set(shown).size).toBe(last - first + 1);
      // Holds at the top too, where the first row is 0 - 11 - 5 = -16.
      expect(first).toBeLessThan(topRow);
      expect(last).toBeGreaterThanOrEqual(rowsOnScreen(topRow, height).end);
      // A row whose programmes nobody asks for would load for ever.
      expect(rowsToRead(topRow, height).first).toBeLessThanOrEqual(Math.max(0, first));
      expect(rowsToRead(topRow, height).end).toBeGreaterThan(last);
      // Only rows beyond the old last one may take over a slot.
      expect(shownAt(topRow + 1).filter((row, slot) => row <= last && row !== shown[slot])).toEqual([]);
    }
  },
);
