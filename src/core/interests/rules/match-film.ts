/*
 * Scores a film of the catalogue against one interest, from its genres, its title and then its
 * plot. The first of these that fits sets the score; nothing is added up. The terms come ready
 * padded from `paddedTermsOf`, and the film's texts go through `paddedFold` to be comparable with
 * them.
 */
import type { Interest } from '@/core/store';
import { paddedTermsOf } from './clues';
import { reasonFor } from './reasons';
import { holdsAny, holdsAsWritten, paddedFold } from './terms';

const SCORES = { title: 70, genre: 50, plot: 30 };

export type FilmMatch = { interestId: string; reason: string; score: number };

type FilmTexts = { title: string; plot?: string | null; genres: readonly string[] };

/** Teams and competitions match no film. */
export function matchFilm(interest: Interest, film: FilmTexts): FilmMatch | null {
  const score = filmScore(interest, film);
  return score === null ? null : { interestId: interest.id, reason: reasonFor(interest), score };
}

/**
 * The catalogue's genre has to hold a term, not equal it: "Crime & Mystère" fits "Policier"
 * through its alias "crime".
 */
function genreMatchesCatalogue(interest: Interest, genre: string): boolean {
  return interest.kind === 'genre' && holdsAny(paddedFold(genre), paddedTermsOf(interest));
}

export function coveredGenres(interest: Interest, genres: readonly string[]): string[] {
  return genres.filter((genre) => genreMatchesCatalogue(interest, genre));
}

function filmScore(interest: Interest, { title, plot, genres }: FilmTexts): number | null {
  // Only a genre interest can score here, as the list is empty for other kinds. One that covers
  // nothing stops at the next test, so its words are not sought in the title or plot.
  if (coveredGenres(interest, genres).length > 0) return SCORES.genre;
  if (interest.kind !== 'show' && interest.kind !== 'keyword') return null;
  const terms = paddedTermsOf(interest);
  if (holdsAny(paddedFold(title), terms)) return SCORES.title;
  if (!plot || !holdsAny(paddedFold(plot), terms)) return null;
  // In a plot, "quotidien" is an everyday word, and "Quotidien" the show.
  return interest.kind === 'keyword' || holdsAsWritten(plot, interest.label) ? SCORES.plot : null;
}
