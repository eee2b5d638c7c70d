/*
 * Chooses a handful of films for one evening, with the time they take and a reason for each. Films
 * are narrowed by mood and budget, ranked by taste, then drawn with a seed made from the day and
 * the query, and started ones are moved to the front. Nothing is read or kept here, and the date
 * comes in as a parameter, so the outcome depends on the input alone.
 */
import { compareFrench, dottedLine, fold, hashString, localMidnight } from '@/core/base';
import { ADULT_GENRE } from '@/core/catalogue';
import type { VodCandidate } from '@/core/vod/catalogue/candidate';
import { recommend } from '@/core/vod/taste/recommend';
import { leadingGenres, type Taste } from '@/core/vod/taste/taste';
import { formatDuration } from './format-duration';
import { suitsMood, TONIGHT_MOODS, type TonightMood, type TonightMoodId } from './moods';

const TONIGHT_LIMIT = 5;
/** In minutes. */
export const TONIGHT_BUDGETS = [60, 90, 120] as const;
export const FIT_TOLERANCE_MIN = 5;
/** With fewer films of known length than this, choosing by length makes little sense. */
export const SPARSE_KNOWN_DURATIONS = 30;

const MIN_BUDGET_SHARE = 0.5;
/**
 * More than are shown, so that the draw has other films to bring up on another day.
 */
const RANKED_COUNT = 20;
const JITTER_SPREAD = 9;
const MAX_LEADING_STARTED = 2;

export type TonightQuery = { minutes?: number | null; mood?: TonightMoodId | null };

export type TonightFilm = VodCandidate & {
  durationMin: number | null;
  started: boolean;
  /** Only for a started film whose length is known. */
  leftMin: number | null;
};

export type TonightPick = { film: TonightFilm; minutes: number | null; reason: string; started: boolean };

export type TonightNote = 'few-known-durations' | 'few-matches';

export type TonightChoice = {
  picks: TonightPick[];
  note: TonightNote | null;
  /** Enough lengths are known to offer the budgets. */
  budgets: boolean;
};

type TonightInput = {
  films: readonly TonightFilm[];
  taste: Taste;
  query: TonightQuery;
  knownDurations: number;
  now: number;
  limit?: number;
};

/** The same input gives the same films all day long, and others the next day. */
export function pickTonight({
  films,
  taste,
  query,
  knownDurations,
  now,
  limit = TONIGHT_LIMIT,
}: TonightInput): TonightChoice {
  const budgetMin = query.minutes ?? null;
  // Without a mood in the query, or with an id that is not in the table, this is undefined and
  // films of any mood pass.
  const mood = TONIGHT_MOODS.find(({ id }) => id === query.mood);
  const suitable = films.filter(
    ({ genres }) => !genres.includes(ADULT_GENRE) && (!mood || suitsMood(genres, mood)),
  );
  const fitting = budgetMin === null ? suitable : withinBudget(suitable, budgetMin, limit);

  // Ranking and draw both take midnight instead of the current time. With the time itself, scores
  // and seed could change from one call to the next.
  const day = localMidnight(now);
  const ranked = recommend(fitting, taste, day, RANKED_COUNT);
  // Budget and mood are part of the seed, so another query makes its own draw on the same day.
  const chosen = drawFrom(ranked, `${day}|${budgetMin}|${mood?.id ?? ''}`, limit);
  const picks = withStartedFirst(chosen).map((film) => ({
    film,
    minutes: minutesToWatch(film),
    reason: reasonFor(film, taste, mood),
    started: film.started,
  }));

  const budgets = knownDurations >= SPARSE_KNOWN_DURATIONS;
  // Goes before the other note: with few known lengths, a short list under a budget says little
  // about the films.
  if (budgetMin !== null && !budgets) return { picks, note: 'few-known-durations', budgets };
  return { picks, note: picks.length < limit ? 'few-matches' : null, budgets };
}

/** Films much shorter than the budget are only offered when there are too few others. */
function withinBudget(films: readonly TonightFilm[], budgetMin: number, limit: number): TonightFilm[] {
  // An unknown time counts as endless, so under a budget such a film is left out, even if it was
  // started.
  const fitting = films.filter((film) => (minutesToWatch(film) ?? Infinity) <= budgetMin + FIT_TOLERANCE_MIN);
  // With 90 minutes, a film needs at least 45. A started one is exempt, as the time left may well
  // be short.
  const filling = fitting.filter(
    ({ started, durationMin }) => started || (durationMin ?? 0) >= budgetMin * MIN_BUDGET_SHARE,
  );
  // Too few long enough films bring back all the fitting ones, not just as many as are missing.
  return filling.length < limit ? fitting : filling;
}

/** The seed moves each film down a few places to decide which are kept; those keep their ranked order. */
function drawFrom(ranked: readonly TonightFilm[], seed: string, limit: number): TonightFilm[] {
  // A hash of half 2 ** 32 adds 4.5, so the film in place 2 gets the key 6.5 and falls behind one
  // in place 6 whose hash adds less than 0.5. Equal keys go by id, to keep the outcome fixed.
  const drawnIds = ranked
    .map(({ id }, place) => ({ id, key: place + (JITTER_SPREAD * hashString(`${seed}|${id}`)) / 2 ** 32 }))
    .sort((a, b) => a.key - b.key || compareFrench(a.id, b.id))
    .slice(0, limit)
    .map(({ id }) => id);
  return ranked.filter(({ id }) => drawnIds.includes(id));
}

function withStartedFirst(films: readonly TonightFilm[]): TonightFilm[] {
  // The films arrive in ranked order, so these are the two best started ones. A third stays where
  // its rank puts it.
  const leading = films.filter(({ started }) => started).slice(0, MAX_LEADING_STARTED);
  return [...leading, ...films.filter((film) => !leading.includes(film))];
}

function minutesToWatch({ started, leftMin, durationMin }: TonightFilm): number | null {
  return started ? leftMin : durationMin;
}

function reasonFor(
  { started, leftMin, durationMin, genres }: TonightFilm,
  taste: Taste,
  mood?: TonightMood,
): string {
  if (started) return leftMin === null ? 'Déjà commencé' : `Il vous reste ${formatDuration(leftMin)}`;

  const length = durationMin === null ? 'Durée inconnue' : formatDuration(durationMin);
  const liked = taste.total > 0 ? leadingGenres(taste) : [];
  // Follows the order of the film's own genres, not which of the liked ones weighs more.
  const likedGenre = genres.find((genre) => liked.includes(genre));
  if (likedGenre) return dottedLine(length, `${likedGenre.toLowerCase()}, comme vos derniers films`);
  // Names the genre that earned the film its mood: Western, Romance under "emotion" shows romance.
  // Without a mood it is the first genre, if there is one.
  const shownGenre = genres.find((genre) => mood?.any.has(fold(genre))) ?? genres[0];
  return dottedLine(length, shownGenre?.toLowerCase());
}
