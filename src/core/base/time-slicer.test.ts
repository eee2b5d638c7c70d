/*
 * Drives two slicers with a hand-set clock and an instant pause: the first starts afresh at 40, so
 * at 51 it has used 11 of its 12 ms, while the other has used 51 of 50.
 */
import { expect, test } from 'vitest';
import { createTimeSlicer } from './time-slicer';

test('a slicer pauses once its own budget is spent, and starts afresh when the pause ends', async () => {
  let now = 0;
  const slicer = createTimeSlicer(
    12,
    () => now,
    async () => {},
  );
  const patient = slicer.withBudget(50);

  now = 11;
  expect(slicer.maybeYield()).toBeUndefined();
  now = 12;
  const pause = slicer.maybeYield();
  expect(pause).toBeDefined();
  now = 40;
  await pause;
  expect(patient.maybeYield()).toBeUndefined();
  now = 51;
  expect(slicer.maybeYield()).toBeUndefined();
  expect(patient.maybeYield()).toBeDefined();
});
