/*
 * Checks which years get a dated key of their own beside the title's series.
 */
import { expect, test } from 'vitest';
import { yearsForKeys } from './series-runs';

test.each([
  ['a season stays in its series, though the next one was apart', [[2019, 2020]], [2020], [2016, 2019], []],
  ['a remake leaves the series of another list', [[2021], [2022]], [], [2020, 2021], [2021, 2022]],
])('%s', (_, runs, dated, undated, years) => {
  // A missing year stays under the title's own key.
  expect([...yearsForKeys(runs, new Set(dated), undated).keys()]).toEqual(years);
});
