import { systemTimers } from '@/core/base';

export type Schedule = (task: () => void, delayMs: number) => void;

export const scheduleOnce: Schedule = (task, delayMs) => systemTimers.after(delayMs, task);

/** The first trigger opens a window of `delayMs`; the task runs once, when that window closes. */
export function trailingThrottle(task: () => void, delayMs: number, schedule = scheduleOnce): () => void {
  let isWindowOpen = false;
  return () => {
    if (isWindowOpen) return;
    isWindowOpen = true;
    schedule(() => {
      isWindowOpen = false;
      task();
    }, delayMs);
  };
}
