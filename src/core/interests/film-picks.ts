/*
 * Builds the row of suggested films and series for a set of interests. For each interest,
 * candidates are listed from the catalogue and checked against its rules, while the watched ids
 * and the personal recommendations are read alongside. What was watched is then dropped, each
 * interest's picks are put in the order of the recommendations, and the lists are dealt out in
 * turns up to the limit. Any failed read rejects the whole call, so a caller that can do without
 * films has to catch it.
 */
import { interleave, seriesIdOfEpisode, uniqueBy } from '@/core/base';
import type { Interest, Store, VodKind } from '@/core/store';
import { type Poster, VOD_KINDS, type VodService } from '@/core/vod';
import { coveredGenres, matchFilm } from './rules/match-film';
import { reasonFor } from './rules/reasons';

const FILMS_DEFAULT_LIMIT = 14;
const LISTING = { sort: 'recent', limit: 24, asTyped: true } as const;
const MAX_LISTINGS_PER_KIND = 3;
const TASTE_LIST_LENGTH = 200;

export type FilmPick = { poster: Poster; interestId: string; interestLabel: string; reason: string };

export type FilmCatalogue = Pick<VodService, 'list' | 'genreNames' | 'forYou'>;

/** Unwatched films and series that fit the interests, interleaved so that no single interest fills the row. */
export async function loadFilmPicks(
  interests: readonly Interest[],
  { vod, store }: { vod: FilmCatalogue; store: Store },
  limit = FILMS_DEFAULT_LIMIT,
): Promise<FilmPick[]> {
  const wishes = interests.filter(({ kind }) => kind !== 'team' && kind !== 'competition');
  if (wishes.length === 0) return [];
  const [watched, taste, candidates] = await Promise.all([
    watchedIds(store),
    vod.forYou(VOD_KINDS, TASTE_LIST_LENGTH),
    Promise.all(wishes.map((interest) => fittingPicks(interest, vod))),
  ]);
  // A poster missing from the recommendations gets the position after the last one: with 200 of
  // them at 0 to 199, it sorts at 200. The sort is stable, so such posters keep their listing
  // order.
  const tastePositions = new Map(taste.items.map(({ id }, position) => [id, position]));
  const positionOf = ({ poster }: FilmPick) => tastePositions.get(poster.id) ?? tastePositions.size;
  const lists = candidates.map((picks) =>
    picks.filter(({ poster }) => !watched.has(poster.id)).sort((a, b) => positionOf(a) - positionOf(b)),
  );
  // A poster that fits two interests stays once, under the interest whose turn reaches it first.
  // Cutting before this step could leave the row short.
  return uniqueBy(interleave(lists), ({ poster }) => poster.id).slice(0, limit);
}

/** The films played here or marked as seen, and the series of such episodes. */
export async function watchedIds({ history, seen }: Pick<Store, 'history' | 'seen'>): Promise<Set<string>> {
  const ids = await Promise.all([history.ids('movie'), history.ids('series-episode'), seen.ids()]);
  // One played episode hides its whole series, because "Commencée:s1e2" becomes "Commencée". Other
  // ids stay as they are.
  return new Set(ids.flat().map((id) => seriesIdOfEpisode(id) ?? id));
}

async function fittingPicks(interest: Interest, vod: FilmCatalogue): Promise<FilmPick[]> {
  const listed = await Promise.all(VOD_KINDS.map((kind) => listCandidates(interest, kind, vod)));
  // The listing for an adult genre has no query, so whatever it returns is taken. An adult keyword
  // still has to pass matchFilm.
  const takesAll = interest.adult && interest.kind === 'genre';
  const reason = reasonFor(interest);
  return uniqueBy(listed.flat(), ({ id }) => id)
    .filter((poster) => takesAll || matchFilm(interest, poster))
    .map((poster) => ({ poster, interestId: interest.id, interestLabel: interest.label, reason }));
}

async function listCandidates(interest: Interest, kind: VodKind, vod: FilmCatalogue): Promise<Poster[]> {
  const isGenre = interest.kind === 'genre';
  if (interest.adult)
    return vod.list(kind, { ...LISTING, adult: true, query: isGenre ? undefined : interest.terms[0] });
  const searches = isGenre
    ? coveredGenres(interest, await vod.genreNames(kind)).map((genre) => ({ genre }))
    : interest.terms.map((query) => ({ query }));
  // Three listings of 24 ask for at most 72 posters per kind, however many terms or genres the
  // interest has.
  const listings = searches
    .slice(0, MAX_LISTINGS_PER_KIND)
    .map((search) => vod.list(kind, { ...LISTING, ...search, curated: true }));
  return (await Promise.all(listings)).flat();
}
