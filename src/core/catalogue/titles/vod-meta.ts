/*
 * Turns the loose text fields that a source attaches to an entry into typed details. Numbers,
 * people, date and trailer are read first, and then only those with a value are copied, so a
 * caller can take a missing key to mean "unknown". The release year is read separately and accepts
 * more than the full date does.
 */
import { dottedLine } from '@/core/base';
import { parsePeople } from '@/core/catalogue/text/people';
import { type RawEntry, youtubeIdOf } from '@/core/sources';
import type { VodMeta } from '@/core/store';

const MAX_RATING = 10;
// The last date there is. No rating and no duration comes near it either.
const MAX_SECONDS = 8.64e12;
/**
 * Accepts a year, a year and month, or a full date, and ignores what follows: "2010-07-21
 * (France)" gives "2010-07-21".
 */
const LEADING_DATE = /^(?:19|20)\d\d(?:-\d\d){0,2}/;
// Panels write an unknown date as "0000-00-00", and some begin with the day.
const LEADING_YEAR = /^(?:18|19|20)\d\d/;

/** The details of a film, series or episode; a field without a value is left out. */
export function readVodMeta(extra: RawEntry['extra'], genres: string[]): VodMeta {
  const ratingOutOfFive = positiveNumber(extra.rating);
  const addedSeconds = positiveNumber(extra.added);
  const durationSeconds = positiveNumber(extra.duration_secs);
  const directors = parsePeople(extra.director);
  const cast = parsePeople(extra.cast ?? extra.actors);
  const releaseDate = extra.release && LEADING_DATE.exec(extra.release)?.[0];
  const trailerId = youtubeIdOf(extra.trailer);

  const meta: VodMeta = {};
  if (extra.plot) meta.plot = extra.plot;
  if (genres.length > 0) meta.genres = genres;
  // Doubled to a scale of ten and rounded to one decimal: 3.33 becomes 6.66, then 6.7.
  if (ratingOutOfFive) meta.rating = Math.min(MAX_RATING, Math.round(ratingOutOfFive * 2 * 10) / 10);
  if (addedSeconds) meta.addedAt = addedSeconds * 1000;
  if (durationSeconds) meta.durationMs = durationSeconds * 1000;
  if (extra.backdrop) meta.backdropUrl = extra.backdrop;
  if (directors.length > 0 || cast.length > 0) meta.credits = creditsLine(directors, cast);
  if (directors.length > 0) meta.directors = directors;
  if (cast.length > 0) meta.cast = cast;
  if (releaseDate) meta.releaseDate = releaseDate;
  if (trailerId) meta.trailerId = trailerId;
  if (extra.episode_title) meta.episodeTitle = extra.episode_title;
  if (extra.series_id) meta.seriesRef = extra.series_id;
  return meta;
}

/**
 * Years from 1800 on are read here, so a film of 1895 has a year though it gets no release date.
 */
export function releaseYear({ release }: RawEntry['extra']): number | null {
  const year = release && LEADING_YEAR.exec(release)?.[0];
  return year ? Number(year) : null;
}

function creditsLine(directors: string[], cast: string[]): string {
  return dottedLine(directors.join(', '), cast.join(', '));
}

function positiveNumber(text: string | undefined): number | null {
  // parseFloat skips leading spaces and stops at the first character that isn't part of a number,
  // so " 5400s" is 5400.
  const value = text ? Number.parseFloat(text) : 0;
  // Text without a number gives NaN, which fails both comparisons and ends as null, like zero,
  // negative and infinite values.
  return value > 0 && value <= MAX_SECONDS ? value : null;
}
