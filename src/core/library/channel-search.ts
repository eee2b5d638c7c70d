import { uniqueBy } from '@/core/base';
import { type LexicalReason, parseQuery, rankResults } from '@/core/catalogue';
import { clubNamesFor, parseMatchup, sportNamedIn } from '@/core/clubs';
import type { Program } from '@/core/store';
import { type DecoratedChannel, decorateRows } from './decorated-channel';
import type { LibraryContext } from './library-deps';
import { viewFilter } from './visibility';

export type ChannelHit = { channel: DecoratedChannel; reason: LexicalReason };

export type ProgramPick = { channel: DecoratedChannel; program: Program };

export type SearchGroup =
  { kind: 'channels'; hits: ChannelHit[] } | { kind: 'programs'; picks: ProgramPick[] };

const PLUS = / plus(?= |$)/g;
const PICTURE = / (?:hd|fhd|uhd|4k)$/;

export async function searchChannels(
  context: LibraryContext,
  text: string,
  limit: number,
): Promise<ChannelHit[]> {
  const { folded } = parseQuery(text);
  if (!folded) return [];
  const filter = await viewFilter(context);
  const found = await Promise.all(
    spellingsOf(folded).map(async (spelling) => {
      const query = parseQuery(spelling);
      const { terms, categories } = query;
      return rankResults(query, await context.store.library.searchChannels(terms, filter, categories));
    }),
  );
  const hits = found.flat().sort((a, b) => b.score - a.score);
  const best = uniqueBy(hits, ({ item }) => item.id).slice(0, limit);
  return decorateRows(
    context,
    best.map(({ item, reason }) => ({ channel: item, reason })),
  );
}

/** "canal plus foot hd" also asks for "Canal+ Foot": names are stored with their sign, and without their picture. */
function spellingsOf(folded: string): string[] {
  const signed = [folded, folded.replace(PLUS, '+')];
  return [...new Set([...signed, ...signed.map((spelling) => spelling.replace(PICTURE, ''))])];
}

/** In the order of their start, which puts what is already on air first. */
export async function searchPrograms(
  context: LibraryContext,
  text: string,
  limit: number,
): Promise<ProgramPick[]> {
  const { folded, terms } = parseQuery(text);
  if (!folded) return [];
  const filter = await viewFilter(context);
  // Guides write "Paris-SG" where people type "psg".
  const clubs = clubNamesFor(text);
  const found = await context.store.library.searchPrograms(terms, filter, context.now(), limit, clubs);
  return decorateRows(
    context,
    found.map(({ channel, program }) => ({ channel, program })),
  );
}

/** Of the channels that show a programme at the same time, a favourite stays, or else the first. */
export function listOnce(picks: readonly ProgramPick[]): ProgramPick[] {
  const favorites = picks.filter(({ channel }) => channel.favorite);
  const kept = new Set(uniqueBy([...favorites, ...picks], showingOf));
  return picks.filter((pick) => kept.has(pick));
}

/** Guides call all matches of an evening "Football : Ligue 2 BKT": each sports channel then shows its own. */
function showingOf({ channel, program: { start, title, category } }: ProgramPick): string {
  const isOneOfSeveral =
    channel.category === 'sport' && sportNamedIn(title) !== null && !parseMatchup(title, category);
  // A list may have one channel six times, which its guide has once.
  return `${start} ${title} ${isOneOfSeveral ? channel.epgChannelId : ''}`;
}

/** Channels come first, unless the query only named their category. Empty groups are left out. */
export function orderSearchGroups(hits: ChannelHit[], picks: ProgramPick[]): SearchGroup[] {
  const groups: SearchGroup[] = [];
  if (hits.length > 0) groups.push({ kind: 'channels', hits });
  if (picks.length > 0) groups.push({ kind: 'programs', picks });
  return hits.every(({ reason }) => reason === 'category') ? groups.reverse() : groups;
}
