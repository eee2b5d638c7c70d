import { MINUTE_MS } from '@/core/base';
import type { Job } from '@/state/background/job';

const LONG_ABSENCE_MS = 5 * MINUTE_MS;

/** The phone can keep the app for a whole night, with the evening's programmes on its screens. */
export const refreshAfterAbsence: Job = ({ foreground, now, refresh }) => {
  let leftAt = now();
  return foreground.subscribe(() => {
    if (!foreground.get()) leftAt = now();
    else if (now() - leftAt >= LONG_ABSENCE_MS) refresh();
  });
};
