import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';

const POLL_MS = 200;

/** Lets one process at a time do the work. The lock of a process that died is taken over. */
export async function withProcessLock<T>(lockFile: string, work: () => Promise<T>): Promise<T> {
  while (!tryToLock(lockFile)) {
    await sleep(POLL_MS);
    if (!isHeld(lockFile)) rmSync(lockFile, { force: true });
  }
  try {
    return await work();
  } finally {
    rmSync(lockFile, { force: true });
  }
}

function tryToLock(lockFile: string): boolean {
  try {
    writeFileSync(lockFile, String(process.pid), { flag: 'wx' });
    return true;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EEXIST') return false;
    throw error;
  }
}

function isHeld(lockFile: string): boolean {
  try {
    const holder = Number(readFileSync(lockFile, 'utf8'));
    // Signal 0 only asks whether the process exists.
    return holder > 0 && process.kill(holder, 0);
  } catch {
    return false;
  }
}
