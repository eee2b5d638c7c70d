/*
 * Checks every five seconds for an expired adult unlock and refreshes if one ended.
 */
import type { Job } from '@/state/background/job';

const ADULT_EXPIRY_CHECK_MS = 5000;

export const closeExpiredUnlock: Job = ({ services, timers, refresh }) =>
  timers.every(ADULT_EXPIRY_CHECK_MS, () => {
    if (services.adult.consumeExpired()) refresh();
  });
