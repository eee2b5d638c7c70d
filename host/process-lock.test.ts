import { spawnSync } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';
import { tempFolder } from '@test/support/temp-folder';
import { expect, test } from 'vitest';
import { withProcessLock } from './process-lock';

test('work takes turns, even behind the lock of a process that died', async () => {
  using folder = tempFolder();
  writeFileSync(folder.file('lock'), String(spawnSync(process.execPath, ['--version']).pid));
  const steps: string[] = [];
  const work = () =>
    withProcessLock(folder.file('lock'), async () => {
      steps.push('begin');
      await sleep(300);
      steps.push('end');
    });
  await Promise.all([work(), work()]);
  expect(steps).toEqual(['begin', 'end', 'begin', 'end']);
});
