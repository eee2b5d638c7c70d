/*
 * Saves translations of both kinds in a test store, prunes those of programmes, then reads back
 * what is left.
 */
import { openTestStore } from '@test/support/store';
import { expect, test } from 'vitest';

const DAY = 86_400_000;

test('a text keeps its first translation, and only those of programmes expire', async () => {
  const { translations } = await openTestStore();
  await translations.save([{ hash: 'work', fr: 'Un' }], 0);
  await translations.save(
    [
      { hash: 'work', fr: 'Deux' },
      { hash: 'old', fr: 'Vieux' },
    ],
    0,
    'programme',
  );
  await translations.save([{ hash: 'fresh', fr: 'Frais' }], 2 * DAY, 'programme');
  // The cutoff is day 1: "old" from day 0 goes and "fresh" from day 2 stays. "work" stays too, as
  // its ignored second save left its kind unchanged.
  expect(await translations.pruneProgrammes(91 * DAY)).toBe(1);
  expect(Object.fromEntries(await translations.find(['work', 'old', 'fresh']))).toEqual({
    work: 'Un',
    fresh: 'Frais',
  });
});
