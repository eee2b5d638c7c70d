export const MINUTE_MS = 60_000;
export const HOUR_MS = 60 * MINUTE_MS;
export const DAY_MS = 24 * HOUR_MS;
export const WEEK_MS = 7 * DAY_MS;

/** Epoch milliseconds. */
export type Clock = () => number;

export type Sleep = (durationMs: number) => Promise<void>;

/** Each method returns the function that cancels what it started. */
export interface Timers {
  after(delayMs: number, task: () => void): () => void;
  every(intervalMs: number, task: () => void): () => void;
}

export const systemClock: Clock = () => Date.now();

export const systemSleep: Sleep = (durationMs) =>
  new Promise((resolve) => {
    setTimeout(resolve, durationMs);
  });

export const systemTimers: Timers = {
  after(delayMs, task) {
    const handle = setTimeout(task, delayMs);
    return () => clearTimeout(handle);
  },
  every(intervalMs, task) {
    const handle = setInterval(task, intervalMs);
    return () => clearInterval(handle);
  },
};

/** Not for a time that lies ahead: the clock was set back since, and its age isn't known. */
export function isYoungerThan(maxAgeMs: number, time: number, now: number): boolean {
  return time <= now && now - time < maxAgeMs;
}

export function isOnAir({ start, end }: { start: number; end: number }, now: number): boolean {
  return start <= now && now < end;
}

/** The start of that day in the device's time zone. */
export function localMidnight(time: number): number {
  return new Date(time).setHours(0, 0, 0, 0);
}
