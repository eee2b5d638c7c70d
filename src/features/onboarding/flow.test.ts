/*
 * Replays lists of events through `advance`, starting at `FIRST_STEP`, and checks only the step
 * reached at the end.
 */
import { expect, test } from 'vitest';
import type { ImportResult } from '@/core/import';
import { advance, FIRST_STEP, type FlowEvent, type Step } from './flow';

/**
 * `advance` reads `empty` and passes the result along without looking inside, so an empty object
 * is enough here.
 */
const done = (empty: boolean): FlowEvent => ({
  type: 'import-done',
  outcome: { result: {} as ImportResult, empty },
});
const BACK: FlowEvent = { type: 'back' };
/**
 * The order matters: `languages-saved` only counts once `begin` has led to the languages.
 */
const TO_SOURCE: FlowEvent[] = [{ type: 'begin' }, { type: 'languages-saved' }];
const TO_IMPORT: FlowEvent[] = [...TO_SOURCE, { type: 'import-started' }];

test.each<[string, FlowEvent[], Step]>([
  ['back leads from the form to the welcome', [...TO_SOURCE, BACK, BACK], 'welcome'],
  [
    'a save that ends after going back moves nothing',
    [{ type: 'begin' }, BACK, { type: 'languages-saved' }],
    'welcome',
  ],
  ['a running import cannot be left', [...TO_IMPORT, BACK], 'importing'],
  ['a failed import returns to the form', [...TO_IMPORT, { type: 'import-failed' }], 'source'],
  ['a finished import stays', [...TO_IMPORT, done(false), BACK], 'ready'],
  ['an empty source says so', [...TO_IMPORT, done(true)], 'empty'],
  ['and leads back to the form', [...TO_IMPORT, done(true), BACK], 'source'],
])('%s', (_, events, step) => {
  // `reduce` also passes an index and the array, which `advance` ignores.
  expect(events.reduce(advance, FIRST_STEP).step).toBe(step);
});
