import { downloadFilm } from '@test/support/folder-downloads';
import { bundledInput } from '@test/support/run-bundled';
import { systemTimers, type Timers } from '@/core/base';

// Downloads a film until it is whole or the process is killed. The wait before a first retry is skipped.
const FIRST_RETRY_MS = 5000;
const { home, url } = bundledInput<{ home: string; url: string }>();

let skippedMs = 0;
const timers: Timers = {
  ...systemTimers,
  after(delayMs, task) {
    if (delayMs > FIRST_RETRY_MS) return systemTimers.after(delayMs, task);
    skippedMs += delayMs;
    return systemTimers.after(0, task);
  },
};

await new Promise((resolve) => process.send?.('starting', resolve));
await downloadFilm(home, url, { timers, now: () => Date.now() + skippedMs });
process.exit();
