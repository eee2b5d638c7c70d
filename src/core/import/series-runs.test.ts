import { expect, test } from 'vitest';
import { yearsForKeys } from './series-runs';

test('a season stays in its series, though that has earlier ones from elsewhere and the next one was apart', () => {
  expect(yearsForKeys([[2019, 2020]], new Set([2020]), [2016, 2019])).toEqual(new Map());
});
