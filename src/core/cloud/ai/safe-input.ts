/*
 * Turns works and free text into short, scrubbed copies that may be sent out. Scrubbing comes
 * before cutting, so a link at the limit is removed whole and leaves no fragment, and the adult
 * check then reads what remains. A text or work that fails comes back as null, and safeCandidates
 * leaves such works out of its list.
 */
import { withoutDiacritics } from '@/core/base';
import { ADULT_GENRE } from '@/core/catalogue';
import { scrubText } from './scrub-text';

export const MAX_CANDIDATES = 12;
export const MAX_QUESTION_CHARS = 300;
const MAX_PASSAGE_CHARS = 400;
const AI_PLOT_CHARS = 200;
export const AI_TITLE_CHARS = 120;
const GENRE_CHARS = 40;
const GENRES_PER_WORK = 4;

/**
 * Tested on lower-case text without accents, hence the plain letters. There is no boundary at the
 * end, so longer words that start with a term match too. With a g flag, test() would carry a
 * position from one call to the next.
 */
const ADULT_TERMS =
  /\b(?:porn|xxx|hentai|xvideo|onlyfans|eroti[qc]|nsfw|x rated|pour adulte|adults? only|18\+)/;

/** A work as the app knows it. */
export type AiWork = {
  id: string;
  title: string;
  year?: number | null;
  genres?: readonly string[];
  plot?: string | null;
  adult?: boolean;
};

/** A work as it may leave the device. */
export type AiCandidate = { id: string; title: string; year?: number; genres?: string[]; plot?: string };

export function looksAdult(text: string): boolean {
  return ADULT_TERMS.test(adultForm(text));
}

export function isAdultWork({ genres = [] }: Pick<AiWork, 'genres'>): boolean {
  return genres.some((genre) => adultForm(genre).trim() === adultForm(ADULT_GENRE));
}

export function safeQuestion(text: string): string | null {
  return safeText(text, MAX_QUESTION_CHARS);
}

export function safePassage(text: string): string | null {
  return safeText(text, MAX_PASSAGE_CHARS);
}

function safeCandidate(work: AiWork): AiCandidate | null {
  // This reads all the genres, because only the first four go into the candidate and a fifth could
  // be the adult one.
  if (work.adult || isAdultWork(work)) return null;
  return candidateOf({
    id: work.id,
    year: work.year,
    title: scrubText(work.title).slice(0, AI_TITLE_CHARS),
    genres: safeGenres(work.genres ?? [], GENRES_PER_WORK),
    plot: scrubText(work.plot ?? '').slice(0, AI_PLOT_CHARS),
  });
}

export function safeCandidates(works: readonly AiWork[], max = MAX_CANDIDATES): AiCandidate[] {
  const kept = new Map<string, AiCandidate>();
  for (const work of works) {
    if (kept.size >= max) break;
    // The first accepted work keeps its id. A refused one takes no place, so a later work with the
    // same id can still enter.
    const candidate = kept.has(work.id) ? null : safeCandidate(work);
    if (candidate) kept.set(work.id, candidate);
  }
  return [...kept.values()];
}

export function safeGenres(genres: readonly string[], max: number): string[] {
  // Empty genres go before the limit is applied, so they take no place.
  return genres
    .map((genre) => scrubText(genre).slice(0, GENRE_CHARS))
    .filter(Boolean)
    .slice(0, max);
}

type ScrubbedWork = Pick<AiWork, 'id' | 'title' | 'year'> & { genres: string[]; plot: string };

/** Leaves out the empty fields. Null when the work has no name, or its texts look adult. */
export function candidateOf({ id, title, year, genres, plot }: ScrubbedWork): AiCandidate | null {
  if (!id || !title || looksAdult([title, ...genres, plot].join(' '))) return null;
  return {
    id,
    title,
    ...(year ? { year } : {}),
    ...(genres.length > 0 && { genres }),
    ...(plot ? { plot } : {}),
  };
}

function safeText(text: string, maxChars: number): string | null {
  const safe = scrubText(text).slice(0, maxChars).trim();
  return safe && !looksAdult(safe) ? safe : null;
}

function adultForm(text: string): string {
  return withoutDiacritics(text).toLowerCase();
}
