import { clamp, MINUTE_MS, type PlayItem } from '@/core/base';
import type { PlayerStatus } from '@/core/playback';
import type { ScoreEvent } from '@/core/sports';

const BANNER_SPACING_MS = MINUTE_MS;
const BANNER_STALE_MS = 10 * MINUTE_MS;
const FILM_END_HOLD_MS = 2 * MINUTE_MS;
const HOLD_RECHECK_MS = 5000;
const SHOWN_KEPT = 200;

const PRIORITIES: Record<ScoreEvent['kind'], number> = { goal: 3, final: 2, 'red-card': 1 };
const WATCHING_STATUSES: readonly PlayerStatus[] = ['playing', 'paused', 'buffering'];

/** The score events that wait to be shown over the app. */
export type BannerQueue = {
  /** At most one per match. */
  pending: readonly ScoreEvent[];
  /** The keys of the events taken out, the oldest first. */
  shown: readonly string[];
  lastShownAt: number | null;
};

export type BannerClock = { now: number; holding: boolean };

export type PlaybackSnapshot = {
  kind: PlayItem['kind'];
  status: PlayerStatus;
  positionMs: number;
  durationMs: number | null;
};

export const EMPTY_BANNER_QUEUE: BannerQueue = { pending: [], shown: [], lastShownAt: null };

/** The event replaces the one pending for its match, except that a red card only replaces a red card. */
export function enqueueBanner(queue: BannerQueue, event: ScoreEvent): BannerQueue {
  const { pending, shown } = queue;
  if (shown.includes(event.key) || pending.some(({ key }) => key === event.key)) return queue;
  const waiting = pending.find(({ matchId }) => matchId === event.matchId);
  if (event.kind === 'red-card' && waiting && waiting.kind !== 'red-card') return queue;
  return { ...queue, pending: [...pending.filter((other) => other !== waiting), event] };
}

/** The most important event when its time has come. Events that waited too long are dropped either way. */
export function takeBanner(
  queue: BannerQueue,
  { now, holding }: BannerClock,
): { banner: ScoreEvent | null; queue: BannerQueue } {
  const fresh = queue.pending.filter(({ at }) => now - at <= BANNER_STALE_MS);
  const [banner] = [...fresh].sort((a, b) => PRIORITIES[b.kind] - PRIORITIES[a.kind] || a.at - b.at);
  if (!banner || holding || spacingLeftMs(queue, now) > 0) {
    return {
      banner: null,
      queue: fresh.length === queue.pending.length ? queue : { ...queue, pending: fresh },
    };
  }
  return {
    banner,
    queue: {
      pending: fresh.filter((event) => event !== banner),
      shown: [...queue.shown, banner.key].slice(-SHOWN_KEPT),
      lastShownAt: now,
    },
  };
}

/** How long to wait before the next `takeBanner`; null when nothing waits. */
export function nextBannerCheckMs(queue: BannerQueue, { now, holding }: BannerClock): number | null {
  if (queue.pending.length === 0) return null;
  return holding ? HOLD_RECHECK_MS : spacingLeftMs(queue, now);
}

/** Whether a film or an episode is in its last minutes, which no banner may spoil. */
export function filmEnding({ kind, status, positionMs, durationMs }: PlaybackSnapshot): boolean {
  if (kind === 'live' || durationMs === null || durationMs <= 0) return false;
  return WATCHING_STATUSES.includes(status) && durationMs - positionMs <= FILM_END_HOLD_MS;
}

function spacingLeftMs({ lastShownAt }: BannerQueue, now: number): number {
  return lastShownAt === null ? 0 : clamp(lastShownAt + BANNER_SPACING_MS - now, 0, BANNER_SPACING_MS);
}
