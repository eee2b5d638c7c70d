/*
 * Runs two workers against one lock file and reads from the order of their steps whether they ever
 * overlapped. Setting the file's time back to 1970 stands for a holder that has been silent for
 * long.
 */
import { spawnSync } from 'node:child_process';
import { utimesSync, writeFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';
import { tempFolder } from '@test/support/temp-folder';
import { expect, test } from 'vitest';
import { withProcessLock } from './process-lock.mjs';

/** Two processes at work, for `workMs` each. */
async function takeTurns(lockFile: string, workMs: number, onBegin = () => {}): Promise<string[]> {
  // Work that overlapped would show as two beginnings in a row.
  const steps: string[] = [];
  const work = () =>
    withProcessLock(lockFile, async (wasAbandoned) => {
      steps.push(wasAbandoned ? 'take over' : 'begin');
      onBegin();
      await sleep(workMs);
      steps.push('end');
    });
  await Promise.all([work(), work()]);
  return steps;
}

test.each([
  ['a process that died', () => spawnSync(process.execPath, ['--version']).pid],
  ['one that died before a restart and whose number this one has', () => process.pid],
])('work takes turns, even behind the lock of %s', async (_, pidOf) => {
  using folder = tempFolder();
  const lockFile = folder.file('lock');
  writeFileSync(lockFile, String(pidOf()));
  utimesSync(lockFile, 0, 0);
  // Only the first worker takes over; the second then finds a fresh lock and waits for its
  // release.
  expect(await takeTurns(lockFile, 300)).toEqual(['take over', 'end', 'begin', 'end']);
});

test('a lock stays its holder’s after the computer slept', async () => {
  using folder = tempFolder();
  const lockFile = folder.file('lock');
  // The work outlasts the roughly 2.2 seconds after which a silent lock is taken. The holder's
  // touch, due within a second, must reset the count.
  const steps = await takeTurns(lockFile, 3000, () => utimesSync(lockFile, 0, 0));
  expect(steps).toEqual(['begin', 'end', 'begin', 'end']);
});
