import {
  capitalise,
  compactKey,
  dayOf,
  dottedLine,
  episodeId,
  hhmm,
  MINUTE_MS,
  spellOut,
  weekdayAndDate,
  weekdayName,
} from '@/core/base';
import { withoutMarks } from '@/core/clubs';
import type { ChannelHit, DecoratedChannel, ProgramPick, SearchGroup } from '@/core/library';
import type { EpisodeHit, Poster, VodSearchResult } from '@/core/vod';

type Catalogue = '/movies' | '/series';

export type SearchResult = { key: string } & (
  | { kind: 'channel'; hit: ChannelHit; zapList: readonly DecoratedChannel[] }
  | { kind: 'program'; pick: ProgramPick }
  | { kind: 'vod'; item: Poster; meta: string }
  | { kind: 'episode'; seriesId: string; season: number; episode: number; title: string; meta: string }
);

/** `more` is the page that lists the matches left out here. */
export type SearchHead = { kind: 'head'; key: string; title: string; count: number; more?: Catalogue };

export type SearchRow = SearchHead | SearchResult;

const CHANNELS = 'Chaînes';
// "Le foot" asks for no more than "foot".
const ONE_WORD = /^(?:(?:les?|la|une?|des?|du)\s+)?\S+$/i;

export function channelRows(groups: readonly SearchGroup[]): SearchRow[] {
  return groups.flatMap((group) => {
    if (group.kind === 'programs') return headed('En direct et ce soir', group.picks.map(programRow));
    const zapList = group.hits.map(({ channel }) => channel);
    return headed(
      CHANNELS,
      group.hits.map((hit) => channelRow(hit, zapList)),
    );
  });
}

/** `query` is the trimmed text that the rows were found for. */
export function appendVod(
  rows: readonly SearchRow[],
  found: VodSearchResult | undefined,
  query = '',
): SearchRow[] {
  if (!found) return [...rows];
  const place = placeOfVod(rows, query);
  const films = headed('Films', found.movies.map(vodRow), found.totals.movies, '/movies');
  const series = headed('Séries', found.series.map(vodRow), found.totals.series, '/series');
  const isTyped = ({ title }: Poster) => isTitled(title, query);
  // "Breaking Bad" asks for the series, not for the films about it.
  const isSeriesAsked = found.series.some(isTyped) && !found.movies.some(isTyped);
  return [
    ...rows.slice(0, place),
    ...(isSeriesAsked ? [...series, ...films] : [...films, ...series]),
    ...headed('Épisodes', found.episodes.map(episodeRow)),
    ...rows.slice(place),
  ];
}

/** "Le journal de Bridget Jones" asks for no news channel: those found by a word of it alone come last. */
function placeOfVod(rows: readonly SearchRow[], query: string): number {
  const first = rows.findIndex((row) => row.kind === 'head' && row.title === CHANNELS);
  const isNamed = rows.some((row) => row.kind === 'channel' && row.hit.reason !== 'category');
  return first < 0 || isNamed || ONE_WORD.test(query) ? rows.length : first;
}

/**
 * What Enter opens: the first result. But "Avatar" asks for the film rather than for a programme that only begins
 * with that word, unless the film itself is in the guide.
 */
export function resultForEnter(rows: readonly SearchRow[], query: string): SearchResult | undefined {
  const results = rows.filter((row) => row.kind !== 'head');
  const [first] = results;
  if (first?.kind !== 'program') return first;
  const programme = results.find((row) => row.kind === 'program' && isTitled(row.pick.program.title, query));
  const film = results.find(
    (row) => row.kind === 'vod' && row.item.kind === 'movie' && isTitled(row.item.title, query),
  );
  return film ? (programme ?? film) : first;
}

/** "Maintenant", "À 21:10", "Demain à 13:35", "Mardi à 13:35" */
export function startLabel(start: number, now: number): string {
  if (start <= now) return 'Maintenant';
  const days = dayOf(start) - dayOf(now);
  if (days === 0) return `À ${hhmm(start)}`;
  if (days === 1) return `Demain à ${hhmm(start)}`;
  return `${capitalise(days < 7 ? weekdayName(start) : weekdayAndDate(start))} à ${hhmm(start)}`;
}

function isTitled(title: string, query: string): boolean {
  return spellOut(compactKey(withoutMarks(title))) === spellOut(compactKey(query));
}

function headed(
  title: string,
  results: SearchResult[],
  count = results.length,
  page?: Catalogue,
): SearchRow[] {
  if (results.length === 0) return [];
  const more = count > results.length ? page : undefined;
  return [{ kind: 'head', key: title, title, count, more }, ...results];
}

function channelRow(hit: ChannelHit, zapList: readonly DecoratedChannel[]): SearchResult {
  return { kind: 'channel', key: `channel:${hit.channel.id}`, hit, zapList };
}

function programRow(pick: ProgramPick): SearchResult {
  return { kind: 'program', key: `program:${pick.channel.id}@${pick.program.start}`, pick };
}

function vodRow(item: Poster): SearchResult {
  return { kind: 'vod', key: `${item.kind}:${item.id}`, item, meta: vodMeta(item) };
}

function vodMeta({ meta, variantCount }: Poster): string {
  return dottedLine(meta, variantCount > 1 ? `${variantCount} versions` : null);
}

function episodeRow({ series, season, episode, title, durationMs }: EpisodeHit): SearchResult {
  const length = durationMs ? `${Math.round(durationMs / MINUTE_MS)} min` : null;
  return {
    kind: 'episode',
    key: `episode:${episodeId(series.id, season, episode)}`,
    seriesId: series.id,
    season,
    episode,
    title,
    meta: dottedLine(series.title, `S${season} É${episode}`, length),
  };
}
