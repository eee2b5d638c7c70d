import { scheduleOnce, trailingThrottle } from './trailing-throttle';

export const VISIBLE_REPORT_DELAY_MS = 400;

export type VisibleItem = { kind: 'movie' | 'series'; id: string };

/** Gathers the items that a scroll brings into view, and reports each of them once. */
export function createVisibleReporter(
  report: (items: VisibleItem[]) => void,
  delayMs = VISIBLE_REPORT_DELAY_MS,
  schedule = scheduleOnce,
): (item: VisibleItem) => void {
  const pending = new Map<string, VisibleItem>();
  const flush = () => {
    const items = [...pending.values()];
    pending.clear();
    report(items);
  };
  const flushSoon = trailingThrottle(flush, delayMs, schedule);
  return (item) => {
    pending.set(`${item.kind}:${item.id}`, item);
    flushSoon();
  };
}
