/*
 * Extracts the credits, release date and trailer id from the info answer of a film or series.
 * Where panels spell a field in several ways, the first spelling with a non-blank text wins. A
 * trailer may be given as a bare id or as a link, and either way the result has the form of a
 * video id or is null.
 */
import { parseUrl } from '@/core/base';
import { objectAt } from './answer-values';

export type XtreamFiche = {
  director: string | null;
  cast: string | null;
  releaseDate: string | null;
  trailerId: string | null;
};

const VIDEO_ID = /^[\w-]{11}$/;
const WATCH_HOSTS = new Set(['youtube.com', 'www.youtube.com', 'm.youtube.com']);
const SHORT_LINK_HOST = 'youtu.be';

export function ficheOf(answer: unknown): XtreamFiche | null {
  const info = objectAt(answer, 'info');
  if (!info) return null;
  return {
    director: wordsOf(info.director),
    cast: wordsOf(info.cast) ?? wordsOf(info.actors),
    releaseDate: wordsOf(info.releasedate) ?? wordsOf(info.release_date) ?? wordsOf(info.releaseDate),
    trailerId: youtubeIdOf(info.youtube_trailer),
  };
}

export function trailerOf(answer: unknown): string | null {
  return youtubeIdOf(objectAt(answer, 'info')?.youtube_trailer);
}

export function youtubeIdOf(value: unknown): string | null {
  const text = wordsOf(value);
  // Null and a bare id leave here; any other text has to be a link.
  if (text === null || VIDEO_ID.test(text)) return text;
  const id = linkedIdOf(text);
  return id !== null && VIDEO_ID.test(id) ? id : null;
}

function linkedIdOf(link: string): string | null {
  const url = parseUrl(link);
  // The path without its slash is the id: "/abcdefghijk" gives "abcdefghijk". A longer path fails
  // the pattern in `youtubeIdOf`.
  if (url?.hostname === SHORT_LINK_HOST) return url.pathname.slice(1);
  return url && WATCH_HOSTS.has(url.hostname) ? url.searchParams.get('v') : null;
}

function wordsOf(value: unknown): string | null {
  return typeof value === 'string' ? value.trim() || null : null;
}
