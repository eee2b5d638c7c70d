/*
 * Gathers what pickTonight needs and leaves the choice to it. Films already begun come from the
 * history, the others from a shortlist of the catalogue without those seen, and both take the same
 * TonightFilm shape. The filter is read first because the reads that follow, which run side by
 * side, depend on it.
 */
import { MINUTE_MS } from '@/core/base';
import { DONE_RATIO, type Store, type VodFilter } from '@/core/store';
import { candidateOf, readShortlist, type VodCandidate } from '@/core/vod/catalogue/candidate';
import { worksMatching } from '@/core/vod/filters';
import { resumeOf, withoutSeenSince } from '@/core/vod/pages/resume-point';
import { readOn } from '@/core/vod/personal/read-on';
import type { VodPicks } from '@/core/vod/taste/vod-picks';
import {
  FIT_TOLERANCE_MIN,
  pickTonight,
  SPARSE_KNOWN_DURATIONS,
  type TonightChoice,
  type TonightFilm,
  type TonightQuery,
} from './pick-tonight';

type TonightDeps = { store: Store; filter: () => Promise<VodFilter>; picks: Pick<VodPicks, 'tasteProfile'> };

const POOL_SIZE = { bestRated: 300, newest: 300 };
const MAX_STARTED = 40;

export async function loadTonight(
  deps: TonightDeps,
  query: TonightQuery,
  now: number,
): Promise<TonightChoice> {
  const { store, picks } = deps;
  const filter = await deps.filter();
  const budgetMin = query.minutes ?? null;
  // The same tolerance as in pickTonight: a budget of 90 lets films of 95 minutes through. Without
  // it they would be missing before the choice is made.
  const maxDurationMs = budgetMin === null ? null : (budgetMin + FIT_TOLERANCE_MIN) * MINUTE_MS;
  // The last read stops at the threshold, since it only has to tell whether enough lengths are
  // known, not how many there are.
  const [{ taste, seen }, pool, started, withDuration] = await Promise.all([
    picks.tasteProfile(),
    readShortlist(store, ['movie'], filter, { ...POOL_SIZE, maxDurationMs }),
    readStartedFilms(store, filter),
    store.vod.list('movie', filter, { knownDuration: true, limit: SPARSE_KNOWN_DURATIONS }),
  ]);
  const unseen = pool.filter(({ id }) => !seen.has(id)).map(toTonightFilm);
  return pickTonight({
    films: [...started, ...unseen],
    taste,
    query,
    knownDurations: withDuration.length,
    now,
  });
}

function readStartedFilms(store: Store, filter: VodFilter): Promise<TonightFilm[]> {
  const readFirst = (count: number) => store.history.inProgress(count, DONE_RATIO, 'movie');
  return readOn(MAX_STARTED, readFirst, async (records) => {
    const offered = (await withoutSeenSince(store, records)).filter(resumeOf);
    const refs = offered.map(({ itemId }) => ({ kind: 'movie' as const, workId: itemId }));
    const works = await worksMatching(store, refs, filter);
    // Goes through the records rather than the works, which keeps the order of the history and
    // drops films that the filter does not let through.
    return offered.flatMap(({ itemId, positionMs, durationMs }) => {
      const item = works.get(itemId);
      if (!item) return [];
      const film = toTonightFilm(candidateOf(item));
      // The length noted during playback goes before the one in the catalogue.
      const lengthMin = wholeMinutes(durationMs) ?? film.durationMin;
      // 100 minutes left at 70 gives 30. A position at or past the end still gives 1, never 0 or
      // less.
      const leftMin = lengthMin === null ? null : Math.max(1, lengthMin - Math.round(positionMs / MINUTE_MS));
      return [{ ...film, started: true, leftMin }];
    });
  });
}

function toTonightFilm(work: VodCandidate): TonightFilm {
  return { ...work, durationMin: wholeMinutes(work.item.movie?.durationMs), started: false, leftMin: null };
}

function wholeMinutes(durationMs: number | null | undefined): number | null {
  // A missing, zero or negative length is unknown, while one of twenty seconds counts as 1 minute.
  return durationMs && durationMs > 0 ? Math.max(1, Math.round(durationMs / MINUTE_MS)) : null;
}
