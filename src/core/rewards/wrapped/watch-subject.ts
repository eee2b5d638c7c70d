/*
 * Looks up what is being watched and describes it in the terms the monthly totals use. A live
 * channel is joined with the programme the guide gives for that time, which may turn out to be a
 * match; films and episodes come from the video library and never carry one. Whatever can't be
 * found ends as null.
 */
import { fold, type PlayItem, seriesIdOfEpisode, wholeWords } from '@/core/base';
import { isAroundTheMatch } from '@/core/clubs';
import { watchCategory } from '@/core/library';
import type { Store, VodKind } from '@/core/store';
import type { Match } from './counted-matches';

/**
 * White space is required on both sides, so the hyphen in "Saint-Étienne - Lyon" doesn't split the
 * name.
 */
const SIDE_SEPARATOR = /\s+(?:[-–/]|vs\.?|v|contre)\s+/i;

const MATCH_SPORT_WORDS = wholeWords(
  'sport',
  'sports',
  'football',
  'foot',
  'rugby',
  'basket',
  'basketball',
  'handball',
  'hand',
  'tennis',
  'hockey',
  'volley',
  'volleyball',
  'ligue',
  'championnat',
  'coupe',
);

export type WatchedItem = Pick<PlayItem, 'kind' | 'id'>;

/** What a viewing is counted under. */
export type WatchSubject = {
  kind: 'live' | 'movie' | 'episode';
  /** For an episode, the id of its series. */
  itemId: string;
  label: string;
  genre: string | null;
  /** What is on, when it looks like a match. */
  match: Match | null;
  adult: boolean;
};

/** Null for what the library doesn't hold, such as a catch-up replay. */
export async function describeItem(
  store: Store,
  { kind, id }: WatchedItem,
  time: number,
): Promise<WatchSubject | null> {
  if (kind === 'live') return describeChannel(store, id, time);
  if (kind === 'movie') return describeVod(store, 'movie', id);
  // Episodes are counted under their series, so the episode id itself is not kept.
  const seriesId = seriesIdOfEpisode(id);
  return seriesId === null ? null : describeVod(store, 'series', seriesId);
}

/** A sport programme whose title, after its last colon, sets two sides against each other. */
export function looksLikeMatch(title: string | null, genre: string | null): boolean {
  if (!title || !genre || !MATCH_SPORT_WORDS.test(fold(genre))) return false;
  // "Ligue 1 : Lyon - Nantes" leaves "Lyon" and "Nantes". Without a colon lastIndexOf gives -1, so
  // the slice starts at 0 and keeps the whole title. Three parts, or an empty side, are no match.
  const sides = title.slice(title.lastIndexOf(':') + 1).split(SIDE_SEPARATOR);
  return sides.length === 2 && sides.every((side) => side.trim() !== '');
}

async function describeChannel(
  { library, epg }: Store,
  id: string,
  time: number,
): Promise<WatchSubject | null> {
  const channel = await library.getChannel(id);
  if (!channel) return null;
  const guideId = channel.epgChannelId;
  // A channel without a guide id has no programme, and so no match, but is still described.
  const program = guideId ? (await epg.nowNext([guideId], time)).get(guideId)?.now : null;
  const genre = watchCategory(program?.category ?? null, channel.category);
  const isMatch = program && looksLikeMatch(program.title, genre) && !isAroundTheMatch(program.title);
  const match = isMatch ? program : null;
  return { kind: 'live', itemId: id, label: channel.name, genre, match, adult: channel.adult };
}

async function describeVod({ vod }: Store, kind: VodKind, id: string): Promise<WatchSubject | null> {
  // Both lookups start together; the adult answer is dropped when the item doesn't exist.
  const [item, adultIds] = await Promise.all([vod.get(kind, id), vod.adultIds(kind, [id])]);
  if (!item) return null;
  const { title, genres } = item.movie ?? item.series;
  // A series goes back to the kind "episode", with the series id as its item. Only the first genre
  // counts, so the time isn't added to several.
  return {
    kind: kind === 'movie' ? 'movie' : 'episode',
    itemId: id,
    label: title,
    genre: genres[0] ?? null,
    match: null,
    adult: adultIds.has(id),
  };
}
