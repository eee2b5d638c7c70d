/*
 * Gathers what the user has watched, begun, saved or marked into a profile for suggestions. Each
 * source is turned into weighted, dated signals, whose works are then loaded and handed on to
 * build the taste. The same reads also give the set of works already come across, and the watched
 * works that serve as seeds. The filter applies to the seeds alone, so a work it hides can still
 * shape the taste.
 */
import { seriesIdOfEpisode, uniqueBy } from '@/core/base';
import type { PlaybackProgress, Store, VodFilter, VodKind } from '@/core/store';
import { candidateOf, type VodCandidate } from '@/core/vod/catalogue/candidate';
import { worksMatching } from '@/core/vod/filters';
import { ANY_PROGRESS_RATIO } from '@/core/vod/pages/resume-point';
import { readIdList, WATCHLIST_KEY } from '@/core/vod/personal/id-lists';
import { readFavorites } from '@/core/vod/personal/marks';
import { readOn } from '@/core/vod/personal/read-on';
import { inLibrary, readViewings, type Viewing } from '@/core/vod/personal/viewings';
import { VOD_KINDS, type WorkRef, workInProgress } from '@/core/vod/work';
import { buildTaste, type Taste } from './taste';

export type TasteProfile = {
  taste: Taste;
  /** The films and series the user has already come across. */
  seen: ReadonlySet<string>;
};

export type Profile = TasteProfile & {
  /** The watched works that may be shown, the most recent first. */
  seeds: VodCandidate[];
};

/**
 * One sign of interest in a work, with its strength and its time in milliseconds.
 */
type Signal = WorkRef & { weight: number; at: number };

const SIGNAL_WEIGHTS = { watched: 1, favorite: 1.5, watchlist: 0.8, started: 0.6 };
const VIEWINGS_PER_KIND = 60;
const STARTED_LIMIT = 100;

export async function readProfile(store: Store, filter: VodFilter, now: number): Promise<Profile> {
  const { history } = store;
  // The order of the reads matters: the last three, all lists of ids, are gathered together in
  // metIds.
  const [viewings, favorites, watchlist, started, ...metIds] = await Promise.all([
    readViewings(store, VIEWINGS_PER_KIND),
    readFavorites(store),
    readIdList(store, WATCHLIST_KEY),
    readStarted(store),
    store.seen.ids(),
    history.ids('movie'),
    history.ids('series-episode'),
  ]);
  // A work may give several signals: one both watched and a favourite has entries of 1 and 1.5.
  // The watchlist holds ids without a time, so its signals are dated now.
  const signals: Signal[] = [
    ...viewings.map(({ kind, workId, watchedAt }) => ({
      kind,
      workId,
      weight: SIGNAL_WEIGHTS.watched,
      at: watchedAt,
    })),
    ...favorites.map(({ kind, itemId, createdAt }) => ({
      kind,
      workId: itemId,
      weight: SIGNAL_WEIGHTS.favorite,
      at: createdAt,
    })),
    // The list doesn't tell films from series. Both signals find the same work, which therefore weighs
    // double.
    ...watchlist.flatMap((workId) =>
      VOD_KINDS.map((kind) => ({ kind, workId, weight: SIGNAL_WEIGHTS.watchlist, at: now })),
    ),
    ...started,
  ];

  const works = await readWorks(store, signals);
  // A signal whose work isn't found in the library is left out here.
  const entries = signals.flatMap(({ workId, weight, at }) => {
    const work = works.get(workId);
    return work ? { work, weight, at } : [];
  });
  // Ids of episodes are replaced by the id of their series, while other ids stay as they are. One
  // episode met is thus enough for the whole series to count as seen.
  return {
    taste: buildTaste(entries, now),
    seen: new Set([
      ...metIds.flat().map((id) => seriesIdOfEpisode(id) ?? id),
      ...started.map(({ workId }) => workId),
    ]),
    seeds: await seedsAmong(store, filter, viewings),
  };
}

function readStarted(store: Store): Promise<Signal[]> {
  const readFirst = (count: number) => store.history.inProgress(count, ANY_PROGRESS_RATIO);
  // Works missing from the library are removed inside the reading loop, so they don't use up the
  // 100 places. Several episodes begun in one series each keep their own signal.
  return readOn(STARTED_LIMIT, readFirst, (records) => inLibrary(store, records.flatMap(startedSignals)));
}

function startedSignals(record: PlaybackProgress): Signal[] {
  const work = workInProgress(record);
  return work ? [{ ...work, weight: SIGNAL_WEIGHTS.started, at: record.updatedAt }] : [];
}

async function readWorks({ vod }: Store, signals: readonly Signal[]): Promise<Map<string, VodCandidate>> {
  const idsOf = (kind: VodKind) =>
    signals.filter((signal) => signal.kind === kind).map(({ workId }) => workId);
  const lists = await Promise.all(VOD_KINDS.map((kind) => vod.getMany(kind, idsOf(kind))));
  // Films and series share one map keyed by id alone, which is how the signals look them up.
  return new Map(
    lists
      .flat()
      .map(candidateOf)
      .map((work) => [work.id, work]),
  );
}

async function seedsAmong(
  store: Store,
  filter: VodFilter,
  viewings: readonly Viewing[],
): Promise<VodCandidate[]> {
  // The filter is applied in one read. The loop then goes through the viewings, not the works
  // found, to keep the most recent first, with a series watched over many episodes listed once.
  const shown = await worksMatching(store, viewings, filter);
  return uniqueBy(viewings, ({ workId }) => workId)
    .flatMap(({ workId }) => shown.get(workId) ?? [])
    .map(candidateOf);
}
