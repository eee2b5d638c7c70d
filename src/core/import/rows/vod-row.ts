import { fold, itemIdOf } from '@/core/base';
import { ADULT_GENRE, mostCommon } from '@/core/catalogue';
import type { VodKind, VodMeta, VodRow, WorkVariant } from '@/core/store';
import { audioLanguagesOf } from './audio-languages';
import { bestLanguage } from './variant-language';

const NO_META: VodMeta = {};
// Servers number their streams as they come. Ten digits are less than a year in milliseconds.
const STREAM_NUMBER = /\/(?:movie|series)\/.+\/(\d{1,10})\.\w+(?:[?#]|$)/;

export function vodRowFrom(
  kind: VodKind,
  canonicalKey: string,
  variants: readonly WorkVariant[],
  now: number,
): VodRow | null {
  const own = variants.filter((variant) => variant.kind === kind);
  const episodes = kind === 'series' ? variants.filter((variant) => variant.kind === 'series-episode') : [];
  // A playlist knows a series only by its episodes.
  const basis = own.length > 0 ? own : episodes;
  const title = mostCommon(basis.map((variant) => variant.displayName));
  if (title === null) return null;

  const playable = own.concat(episodes);
  const metas = frenchFirst(basis).map((variant) => variant.meta ?? NO_META);
  const adult = basis.some((variant) => variant.adult);
  const genres = adult ? [ADULT_GENRE] : distinct(metas.flatMap((meta) => meta.genres ?? []));
  const credits = mostCommon(metas.map((meta) => meta.credits));
  const { language, confidence } = bestLanguage(basis);
  const year = mostCommon(basis.map((variant) => variant.year));
  const row: VodRow = {
    id: itemIdOf(canonicalKey),
    canonicalKey,
    title,
    year,
    posterUrl: mostCommon(own.map((variant) => variant.logoUrl)) ?? sharedPicture(episodes),
    backdropUrl: mostCommon(metas.map((meta) => meta.backdropUrl)),
    plot: metas.find((meta) => meta.plot)?.plot ?? null,
    credits,
    language,
    languageConfidence: confidence,
    audioVersions: distinct(playable.map((variant) => variant.audioVersion).filter((tag) => tag !== null)),
    audioLanguages: audioLanguagesOf(playable),
    genres,
    rating: highest(metas.map((meta) => meta.rating)),
    durationMs: kind === 'movie' ? (metas.find((meta) => meta.durationMs)?.durationMs ?? null) : null,
    addedAt:
      highest(playable.map((variant) => variant.meta?.addedAt)) ?? undatedArrival(kind, basis, year, now),
    seasonCount: distinct(episodes.map(({ season }) => season)).length || null,
    episodeCount: distinct(episodes.map(({ season, episode }) => `${season}:${episode}`)).length || null,
    variantCount: Math.max(own.length, 1),
    adult,
    searchText: vodSearchText(title, [credits, ...genres]),
  };
  const directors = metas.find((meta) => meta.directors?.length)?.directors;
  const cast = metas.find((meta) => meta.cast?.length)?.cast;
  if (directors) row.directors = directors;
  if (cast) row.cast = cast;
  return row;
}

/** Playlists often name the poster at every episode. Where most have a picture of their own, all are stills. */
function sharedPicture(episodes: readonly WorkVariant[]): string | null {
  const byEpisode = new Map<string, string>();
  for (const { season, episode, logoUrl } of episodes) {
    // An episode's versions count once.
    if (logoUrl) byEpisode.set(`${season}:${episode}:${logoUrl}`, logoUrl);
  }
  // Episodes come in no lasting order: sorted, two pictures that are as common don't replace each other.
  const pictures = [...byEpisode.values()].sort();
  const shared = pictures.filter((url, place) => url === pictures[place - 1] || url === pictures[place + 1]);
  return shared.length > pictures.length / 2 ? mostCommon(shared) : null;
}

/** A panel that lists a work in English too describes it in English there. */
function frenchFirst(variants: readonly WorkVariant[]): readonly WorkVariant[] {
  const isFrench = ({ language }: WorkVariant) => Number(language === 'fr');
  return variants.length < 2 ? variants : [...variants].sort((a, b) => isFrench(b) - isFrench(a));
}

/**
 * Playlists tell no dates: their newest film of a year is the one numbered last. A series goes on for years, so its
 * last episode's number counts alone.
 */
function undatedArrival(
  kind: VodKind,
  basis: readonly WorkVariant[],
  year: number | null,
  now: number,
): number | null {
  const streamNumber = highest(basis.map(({ locator }) => streamNumberOf(locator)));
  if (streamNumber !== null && (kind === 'series' || year === null)) return streamNumber;
  const start = startOfYear(year, now);
  return start === null ? null : start + (streamNumber ?? 0);
}

function streamNumberOf(locator: string): number | undefined {
  const digits = STREAM_NUMBER.exec(locator)?.[1];
  return digits === undefined ? undefined : Number(digits);
}

/** A year still to come is rather part of the title: "La course à la mort 2050". */
function startOfYear(year: number | null, now: number): number | null {
  if (year === null) return null;
  const start = Date.UTC(year, 0);
  return start <= now ? start : null;
}

function vodSearchText(title: string, otherTexts: readonly (string | null)[]): string {
  const folded = [title, ...otherTexts].map((text) => (text ? fold(text) : ''));
  return distinct(folded.filter(Boolean)).join(' | ');
}

function distinct<T>(values: T[]): T[] {
  return values.length < 2 ? values : [...new Set(values)];
}

function highest(values: readonly (number | undefined)[]): number | null {
  let best: number | null = null;
  for (const value of values) {
    if (value !== undefined && (best === null || value > best)) best = value;
  }
  return best;
}
