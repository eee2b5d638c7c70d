import { MINUTE_MS } from '@/core/base';
import type { Store, VodFilter } from '@/core/store';
import { candidateOf, readShortlist, type VodCandidate } from '@/core/vod/catalogue/candidate';
import { ANY_PROGRESS_RATIO, resumeOf, withoutSeenSince } from '@/core/vod/pages/resume-point';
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
const PROGRESS_LIMIT = 40;

export async function loadTonight(
  deps: TonightDeps,
  query: TonightQuery,
  now: number,
): Promise<TonightChoice> {
  const { store, picks } = deps;
  const filter = await deps.filter();
  const budgetMin = query.minutes ?? null;
  const maxDurationMs = budgetMin === null ? null : (budgetMin + FIT_TOLERANCE_MIN) * MINUTE_MS;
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

async function readStartedFilms(store: Store, filter: VodFilter): Promise<TonightFilm[]> {
  const { history, vod } = store;
  const records = await withoutSeenSince(store, await history.inProgress(PROGRESS_LIMIT, ANY_PROGRESS_RATIO));
  const films: TonightFilm[] = [];
  for (const { itemId, positionMs, durationMs } of records.filter(
    (record) => record.itemType === 'movie' && resumeOf(record),
  )) {
    const item = (await vod.matches('movie', itemId, filter)) && (await vod.get('movie', itemId));
    if (!item) continue;
    const film = toTonightFilm(candidateOf(item));
    const lengthMin = wholeMinutes(durationMs) ?? film.durationMin;
    const leftMin = lengthMin === null ? null : Math.max(1, lengthMin - Math.round(positionMs / MINUTE_MS));
    films.push({ ...film, started: true, leftMin });
  }
  return films;
}

function toTonightFilm(work: VodCandidate): TonightFilm {
  return { ...work, durationMin: wholeMinutes(work.item.movie?.durationMs), started: false, leftMin: null };
}

function wholeMinutes(durationMs: number | null | undefined): number | null {
  return durationMs && durationMs > 0 ? Math.max(1, Math.round(durationMs / MINUTE_MS)) : null;
}
