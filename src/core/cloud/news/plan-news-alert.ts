/*
 * Decides which single news item, if any, deserves a notification now. The feed is turned into
 * candidates sorted by urgency, and the first one that its kind's limits allow and that the ledger
 * doesn't know is chosen. The functions work on values only: they return the notice with an
 * updated ledger, and the caller has to post the one and store the other for the limits to hold
 * next time.
 */
import { cleanText, HOUR_MS, isRecord, localHour, MINUTE_MS } from '@/core/base';
import {
  type AlertLedger,
  type AlertPlan,
  fitNoticeText,
  isTimeList,
  NOTICE_DELAY_MS,
  parseAlertLedger,
  pruneAlertLedger,
  wasAnnounced,
  withAnnounced,
  withinLastDay,
} from '@/core/cloud/feeds/feed-alerts';
import { isQuietHour, type QuietHours } from '@/core/device';
import type { NewsFeed, NewsStory, WorldAlert } from './news-feed';
import { newsTarget } from './news-target';

const NEWS_ALERT_ID_PREFIX = 'ivro.news.';
const NEWS_ALERT_SPACING_MS = 30 * MINUTE_MS;
const NEWS_TOP_PER_DAY = 3;
/**
 * Much longer than the age limits below, so a story that keeps being updated isn't announced again
 * within two days.
 */
const KEY_MEMORY_MS = 48 * HOUR_MS;
const MAX_WORLD_ALERT_AGE_MS = 6 * HOUR_MS;
const MAX_BREAKING_AGE_MS = HOUR_MS;
const MAX_TOP_AGE_MS = 3 * HOUR_MS;
const TOP_POOL = 3;
const MIN_TOP_SOURCES = 2;

/** "top" adds the main stories to the breaking ones. */
export type NewsAlertMode = 'off' | 'breaking' | 'top';

/** `top` holds the times of the top-story notices. */
export type NewsAlertLedger = AlertLedger & { top: readonly number[] };

export const EMPTY_NEWS_LEDGER: NewsAlertLedger = { keys: {}, sent: [], top: [] };

type NewsAlertCandidate = {
  key: string;
  kind: 'red' | 'breaking' | 'top';
  title: string;
  body: string;
  url: string;
};

type NewsAlertInput = {
  feed: NewsFeed;
  mode: NewsAlertMode;
  ledger: NewsAlertLedger;
  now: number;
  quietHours: QuietHours;
  hourOf?: (time: number) => number;
};

/** At most one notice. A red world alert passes every limit, except that it is announced only once. */
export function planNewsAlert(input: NewsAlertInput): AlertPlan<NewsAlertLedger> {
  const { feed, mode, now, quietHours, hourOf = localHour } = input;
  // Old entries go first, so that the checks below see only times that still count. The pruned
  // ledger is returned even when there is no notice.
  const ledger = {
    ...pruneAlertLedger(input.ledger, now, KEY_MEMORY_MS),
    top: withinLastDay(input.ledger.top, now),
  };
  if (mode === 'off') return { notice: null, ledger };

  // True for an empty list, so the first notice never waits. At exactly 30 minutes the next one
  // may go.
  const isSpaced = ledger.sent.every((at) => now - at >= NEWS_ALERT_SPACING_MS);
  const mayDisturb = isSpaced && !isQuietHour(quietHours, hourOf(now));
  const isAllowed = {
    red: true,
    breaking: mayDisturb,
    top: mayDisturb && mode === 'top' && ledger.top.length < NEWS_TOP_PER_DAY,
  };
  // A blocked candidate doesn't end the search: if the red alert was already announced, a breaking
  // story behind it can still be chosen.
  const chosen = candidatesOf(feed, now).find(
    ({ key, kind }) => isAllowed[kind] && !wasAnnounced(ledger, key),
  );
  if (!chosen) return { notice: null, ledger };

  const { key, kind, title, body, url } = chosen;
  // A red alert is recorded like the others, so although it ignores the spacing itself, it delays
  // the next ordinary notice.
  return {
    notice: {
      id: NEWS_ALERT_ID_PREFIX + key,
      at: now + NOTICE_DELAY_MS,
      title: fitNoticeText(cleanText(title)),
      body: fitNoticeText(cleanText(body)),
      target: newsTarget(key, url),
    },
    ledger: { ...withAnnounced(ledger, key, now), top: kind === 'top' ? [...ledger.top, now] : ledger.top },
  };
}

export function newsLedgerFrom(stored: unknown): NewsAlertLedger {
  const ledger = parseAlertLedger(stored);
  // One unreadable part discards the whole ledger, so the limits start afresh rather than rest on
  // half of the history.
  return ledger && isRecord(stored) && isTimeList(stored.top)
    ? { ...ledger, top: stored.top }
    : EMPTY_NEWS_LEDGER;
}

/** The most urgent first. */
function candidatesOf({ stories, alerts }: NewsFeed, now: number): NewsAlertCandidate[] {
  const world = alerts
    .filter(({ breaking, at }) => breaking && now - at <= MAX_WORLD_ALERT_AGE_MS)
    .map(ofAlert);
  const urgent = stories.filter(
    ({ breaking, updatedAt }) => breaking && now - updatedAt <= MAX_BREAKING_AGE_MS,
  );
  // The cut comes before the filter, so a fourth story doesn't move up when one of the first three
  // is unsuitable.
  const top = stories
    .slice(0, TOP_POOL)
    .filter(
      ({ breaking, sources, at }) =>
        !breaking && sources.length >= MIN_TOP_SOURCES && now - at <= MAX_TOP_AGE_MS,
    );
  // This order is the priority, since the planner takes the first match: red alerts, breaking
  // stories, other alerts, top stories.
  return [
    ...world.filter(({ kind }) => kind === 'red'),
    ...urgent.map((story) => ofStory(story, 'breaking', 'Alerte info')),
    ...world.filter(({ kind }) => kind !== 'red'),
    ...top.map((story) => ofStory(story, 'top', 'À la une')),
  ];
}

function ofAlert({ id, level, title, place, url }: WorldAlert): NewsAlertCandidate {
  // Other levels, and a missing one, share the limits of breaking stories, so they need no 'top'
  // mode but respect quiet hours.
  const kind = level === 'red' ? 'red' : 'breaking';
  return { key: id, kind, title: `Alerte monde · ${title}`, body: place || title, url };
}

function ofStory(story: NewsStory, kind: 'breaking' | 'top', title: string): NewsAlertCandidate {
  return { key: story.key, kind, title, body: story.title, url: story.url };
}
