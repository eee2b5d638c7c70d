/*
 * Checks `HiddenScores` against a real test store, replacing single reads to control when they end
 * or to make them fail.
 */
import { openTestStore } from '@test/support/store';
import { expect, onTestFinished, test, vi } from 'vitest';
import { readHiddenScores } from '@/core/library';
import { HiddenScores } from './hidden-scores';

test('a choice shows at once, is saved, and isn’t undone by a read that began before it', async () => {
  const { kv, close } = await openTestStore();
  onTestFinished(close);
  const scores = new HiddenScores(kv);
  const slowRead = Promise.withResolvers<string[]>();
  // Only the next read is replaced, so the last assertion reads what was really saved.
  vi.spyOn(kv, 'get').mockReturnValueOnce(slowRead.promise);

  const loading = scores.load();
  const saving = Promise.all([scores.setHidden('new', true), scores.setHidden('shown again', false)]);
  expect(scores.getSnapshot()).toEqual(['new']);
  // The late answer is stale. `load` replays both choices over it: `new` is added and `shown
  // again` removed, while `old` stays.
  slowRead.resolve(['old', 'shown again']);
  await Promise.all([loading, saving]);

  expect(scores.getSnapshot()).toEqual(['new', 'old']);
  // `old` came only from the replaced read, so it was never stored.
  expect(await readHiddenScores(kv)).toEqual(['new']);
});

test('nothing is known before the first read, and one that fails hides no score', async () => {
  const { kv, close } = await openTestStore();
  onTestFinished(close);
  const scores = new HiddenScores(kv);
  vi.spyOn(kv, 'get').mockRejectedValueOnce(new Error('Database is locked'));

  expect(scores.getSnapshot()).toBeNull();
  await scores.load();
  expect(scores.getSnapshot()).toEqual([]);
});
