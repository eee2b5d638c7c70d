/*
 * Gathers from the store what `buildFacts` needs and returns the finished facts. The all-time
 * totals are read first because the language count depends on them; the remaining reads then run
 * side by side. A failed read of the totals, interests, favourites, days or ads rejects the whole
 * call.
 */
import { dayKey, type Logger, orNull, sumBy, textsOf } from '@/core/base';
import { blockedAdsFrom } from '@/core/rewards/blocked-ads';
import { ADS_KEY, DAYS_KEY } from '@/core/rewards/stored-keys';
import { type FavoriteType, type Store, WATCH_LOG_RETENTION_MS, type WatchTotal } from '@/core/store';
import { buildFacts, type LanguageCandidate, languageCandidates, type RewardFacts } from './facts';

/**
 * Bounds the lookups to 75 ids over the three kinds. A language heard just in less watched works
 * is therefore not counted.
 */
const LANGUAGE_CANDIDATES_PER_KIND = 25;
const FAVORITE_TYPES: readonly FavoriteType[] = ['live', 'movie', 'series'];

export async function readFacts(store: Store, now: number, logger?: Logger): Promise<RewardFacts> {
  const rows = await store.watchMonths.allTime();
  // The names are matched by position, so keep both lists in the same order.
  const [interests, favorites, days, ads, languages] = await Promise.all([
    store.interests.list(),
    countFavorites(store),
    allDays(store, now),
    store.kv.get(ADS_KEY),
    countLanguages(store, rows, logger),
  ]);
  return buildFacts(
    { rows, interests, favorites, days, adsBlocked: blockedAdsFrom(ads).total, languages },
    now,
  );
}

async function countFavorites({ favorites }: Store): Promise<number> {
  const lists = await Promise.all(FAVORITE_TYPES.map((type) => favorites.list(type)));
  return sumBy(lists, (list) => list.length);
}

async function allDays({ kv, watchLog }: Store, now: number): Promise<string[]> {
  const [noted, viewings] = await Promise.all([
    kv.get(DAYS_KEY),
    watchLog.since(now - WATCH_LOG_RETENTION_MS),
  ]);
  // Joins the noted days with those of the viewings still in the log. The set drops days known
  // from both; the result is unsorted, which the streaks allow.
  return [...new Set([...textsOf(noted), ...viewings.map(({ startedAt }) => dayKey(startedAt))])];
}

async function countLanguages(
  { library, vod }: Store,
  rows: readonly WatchTotal[],
  logger?: Logger,
): Promise<number> {
  const candidates = languageCandidates(rows, LANGUAGE_CANDIDATES_PER_KIND);
  const idsOf = (kind: LanguageCandidate['kind']) =>
    candidates.filter((candidate) => candidate.kind === kind).map(({ id }) => id);
  // Each lookup stands alone: one that gives null adds no languages, and the others still count.
  const [channels, ...works] = await Promise.all([
    orNull(() => library.getChannels(idsOf('channel')), logger, 'languages_failed'),
    orNull(() => vod.getMany('movie', idsOf('movie')), logger, 'languages_failed'),
    orNull(() => vod.getMany('series', idsOf('series')), logger, 'languages_failed'),
  ]);
  const watched = [
    ...(channels ?? []),
    ...works.flatMap((items) => items ?? []).map((item) => item.movie ?? item.series),
  ];
  // Drops missing languages and "und", the ISO 639 code for undetermined, which would otherwise
  // count as one more language.
  return new Set(watched.map(({ language }) => language).filter((language) => language && language !== 'und'))
    .size;
}
