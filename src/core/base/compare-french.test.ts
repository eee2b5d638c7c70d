/*
 * Checks that sorting by precomputed keys gives the same order as the French collator.
 */
import { expect, test } from 'vitest';
import { compareFrench, compareSortables, frenchSortable } from './compare-french';

/**
 * The decomposed "é" is its own entry, since spreading the string would split it. "Ω" has no key,
 * which exercises the fallback to the collator.
 */
const PARTS = [...'aàbBzœéoeæsß019 -–:.,\'’"«»!?+&…½', 'Ω', 'ñ', 'e\u0301'];

test('titles sort by their keys as the collator sorts them, whatever signs they hold', () => {
  const titles = PARTS.flatMap((first) =>
    PARTS.flatMap((second) => [first + second, `L${first}a${second}b`]),
  );
  const byCollator = titles.toSorted(compareFrench);
  const byKey = titles.map(frenchSortable).sort(compareSortables);
  expect(byKey.map(({ text }) => text)).toEqual(byCollator);
});
