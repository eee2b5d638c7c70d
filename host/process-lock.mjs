// Plain JavaScript, because the packages themselves are installed under such a lock.
import { readFileSync, rmSync, statSync, utimes, writeFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';

const POLL_MS = 200;
const TOUCH_MS = 1000;
const MAX_SILENCE_MS = 20_000;

/**
 * Lets one process at a time do the work. The lock of a process that died is taken over, and so is one that
 * nobody touches any more: a restarted container gives the number of the one that died to another process.
 *
 * @template T
 * @param {string} lockFile
 * @param {() => Promise<T>} work
 * @returns {Promise<T>}
 */
export async function withProcessLock(lockFile, work) {
  let silentMs = 0;
  while (!tryToLock(lockFile)) {
    await sleep(POLL_MS);
    silentMs = isSilent(lockFile) ? silentMs + POLL_MS : 0;
    // A holder that slept, as the whole computer did, first gets the time to touch its lock again.
    if (!isHolderAlive(lockFile) || silentMs > 2 * TOUCH_MS) rmSync(lockFile, { force: true });
  }
  const touching = setInterval(() => touch(lockFile), TOUCH_MS);
  try {
    return await work();
  } finally {
    clearInterval(touching);
    rmSync(lockFile, { force: true });
  }
}

/** @param {string} lockFile */
function tryToLock(lockFile) {
  try {
    writeFileSync(lockFile, String(process.pid), { flag: 'wx' });
    return true;
  } catch (error) {
    if (error.code === 'EEXIST') return false;
    throw error;
  }
}

/** @param {string} lockFile */
function touch(lockFile) {
  const now = new Date();
  // It fails where somebody deleted the lock, which is no reason to stop the work.
  utimes(lockFile, now, now, () => {});
}

/** @param {string} lockFile */
function isSilent(lockFile) {
  const touchedAt = statSync(lockFile, { throwIfNoEntry: false })?.mtimeMs ?? Date.now();
  return Math.abs(Date.now() - touchedAt) > MAX_SILENCE_MS;
}

/** @param {string} lockFile */
function isHolderAlive(lockFile) {
  try {
    // Signal 0 only asks whether the process exists. A lock that is still empty is being written: 0 is this process.
    return process.kill(Number(readFileSync(lockFile, 'utf8')), 0);
  } catch {
    return false;
  }
}
