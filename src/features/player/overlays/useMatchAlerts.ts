import { useEffect, useEffectEvent } from 'react';
import { type LiveMatch, MINUTE_MS, orNull, systemTimers } from '@/core/base';
import { useApp, useLogger } from '@/state';

/** Whoever leaves sooner was only zapping past. */
const WATCHED_AFTER_MS = MINUTE_MS;

/** A user who watches a match is notified of its goals after leaving it. */
export function useMatchAlerts(match: LiveMatch | null | undefined): void {
  const { services, platform } = useApp();
  const { liveAlerts } = services;
  // The player's own timers keep running in picture in picture and with the screen off.
  const timers = platform.playerTimers ?? systemTimers;
  const logger = useLogger();
  const watchedId = match && match.status !== 'finished' ? match.id : null;
  const follow = useEffectEvent(() => {
    if (match) void orNull(() => liveAlerts.follow(match), logger, 'match_not_followed');
  });

  useEffect(() => {
    if (watchedId !== null) return timers.after(WATCHED_AFTER_MS, () => follow());
  }, [watchedId, timers]);
}
