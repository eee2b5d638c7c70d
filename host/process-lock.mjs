// Plain JavaScript, because the packages themselves are installed under such a lock.
import { readFileSync, rmSync, statSync, utimesSync, writeFileSync } from 'node:fs';
import { setTimeout as sleep } from 'node:timers/promises';

const POLL_MS = 200;
const TOUCH_MS = 1000;
const MAX_SILENCE_MS = 20_000;

/**
 * Lets one process at a time do the work. Its holder touches the lock every second: one that nobody touches any more
 * is taken over. The holder's number alone says little where containers share the folder: each has its own numbers.
 *
 * @template T
 * @param {string} lockFile
 * @param {(wasAbandoned: boolean) => Promise<T>} work It is told whether it takes over the lock of one that was killed.
 * @returns {Promise<T>}
 */
export async function withProcessLock(lockFile, work) {
  let silentMs = 0;
  let wasAbandoned = false;
  while (!tryToLock(lockFile)) {
    await sleep(POLL_MS);
    const patienceMs = isHolderAlive(lockFile) ? MAX_SILENCE_MS : 2 * TOUCH_MS;
    silentMs = isSilent(lockFile, patienceMs) ? silentMs + POLL_MS : 0;
    // A holder that slept, as the whole computer did, first gets the time to touch its lock again.
    if (silentMs <= 2 * TOUCH_MS) continue;
    rmSync(lockFile, { force: true });
    wasAbandoned = true;
  }
  const touching = setInterval(() => touch(lockFile), TOUCH_MS);
  try {
    return await work(wasAbandoned);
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
  try {
    utimesSync(lockFile, now, now);
  } catch {
    // Somebody deleted the lock, which is no reason to stop the work.
  }
}

/**
 * @param {string} lockFile
 * @param {number} patienceMs
 */
function isSilent(lockFile, patienceMs) {
  const touchedAt = statSync(lockFile, { throwIfNoEntry: false })?.mtimeMs ?? Date.now();
  return Math.abs(Date.now() - touchedAt) > patienceMs;
}

/** @param {string} lockFile */
function isHolderAlive(lockFile) {
  try {
    // Signal 0 only asks whether the process exists. A lock that is still being written reads as 0, which always does.
    return process.kill(Number(readFileSync(lockFile, 'utf8')), 0);
  } catch {
    return false;
  }
}
