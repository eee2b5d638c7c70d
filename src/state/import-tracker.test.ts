/*
 * Covers how a stage's progress maps to the whole import, how seldom followers are notified, and
 * which of several imports is shown.
 */
import { expect, test, vi } from 'vitest';
import type { OnImportProgress } from '@/core/import';
import { ImportTracker, overallProgress } from './import-tracker';

function startImport(tracker: ImportTracker, label: string) {
  const { promise, resolve, reject } = Promise.withResolvers<string>();
  let report: OnImportProgress = () => {};
  const result = tracker.run(label, (onProgress) => {
    report = onProgress;
    return promise;
  });
  // `run` calls the job before it first awaits, so `report` is already the tracker's own callback
  // here.
  return { result, report, resolve, reject };
}

// "dedup" has three stages behind it: 50 of 200 adds 0.25, and 3.25 is divided by six steps. A
// total of null or 0 adds nothing, and 300 of 200 is capped at one full stage.
test.each([
  ['download', 5000, null, 0],
  ['parse', 3, 0, 1 / 6],
  ['dedup', 50, 200, 3.25 / 6],
  ['index', 300, 200, 5 / 6],
  ['done', 1, 1, 1],
] as const)('"%s" at %i of %s is %f of the whole', (stage, done, total, expected) => {
  expect(overallProgress({ stage, done, total })).toBeCloseTo(expected);
});

test('followers hear of whole percents, not of every report', () => {
  const tracker = new ImportTracker(() => {});
  const { report } = startImport(tracker, 'Salon');
  const follower = vi.fn();
  tracker.activity.subscribe(follower);
  for (let done = 0; done <= 10_000; done++) report({ stage: 'dedup', done, total: 10_000 });
  // The stage runs from 3/6 to 4/6, so the rounded percents go from 50 to 67, both included: 18
  // calls for 10,001 reports.
  expect(follower).toHaveBeenCalledTimes(67 - 50 + 1);
});

test('an import that ends, even badly, leaves the other one shown', async () => {
  const onEnded = vi.fn();
  const tracker = new ImportTracker(onEnded);
  const [first, second] = [startImport(tracker, 'Salon'), startImport(tracker, 'Chambre')];
  first.report({ stage: 'dedup', done: 0, total: 1 });
  expect(tracker.activity.get()).toEqual({ label: 'Chambre', stage: 'download', progress: 0 });

  second.reject(new Error('refused'));
  await expect(second.result).rejects.toThrow('refused');
  expect(tracker.activity.get()).toEqual({ label: 'Salon', stage: 'dedup', progress: 0.5 });

  first.resolve('done');
  expect(await first.result).toBe('done');
  // A report that comes after the end finds its key gone and must not bring the import back.
  first.report({ stage: 'done', done: 1, total: 1 });
  expect(tracker.activity.get()).toBeNull();
  expect(onEnded).toHaveBeenCalledTimes(2);
});
