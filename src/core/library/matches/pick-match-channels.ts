/*
 * Turns the channels found for a match into sorted rows, split by whether they speak the user's
 * languages. Rows backed by a programme come first into play; those resting on a broadcaster's
 * habit join them only while needsBroadcasters finds no preferred language among the former. The
 * same question, asked again of the final list, decides whether to name the usual broadcasters
 * instead. Once the match is over, channelsAfterMatch narrows an earlier result without a new
 * lookup.
 */
import { compareFrenchNumbered, isOnAir, type LiveMatch, uniqueBy } from '@/core/base';
import { isReplayable } from '@/core/catalogue';
import type { DecoratedChannel } from '@/core/library/decorated-channel';
import { isPreferredLanguage, languagePosition } from '@/core/library/language-preference';
import type { Program } from '@/core/store';
import type { Broadcaster } from './broadcaster-table';
import { broadcasterList, joinNames, usualBroadcasters } from './broadcasters';
import { showsMatchTest } from './programme-shows-match';

/** The channels offered on a broadcaster's habit alone; multiplex ones don't count. */
const MAX_BY_HABIT = 4;

/**
 * The two row builders keep a rule: a "programme" row has a programme and no broadcaster, a
 * "broadcaster" row has a broadcaster and no programme.
 */
export type MatchChannelRow = {
  channel: DecoratedChannel;
  /** "programme": its guide shows the match. "broadcaster": it usually shows the league. */
  via: 'programme' | 'broadcaster';
  language: string;
  inLanguage: boolean;
  programme: Pick<Program, 'title' | 'start' | 'end'> | null;
  /** The programme is on now. */
  airing: boolean;
  /** The match is finished, and plays from the channel's archive. */
  replay: boolean;
  /**
   * Kept on the row so that channelsAfterMatch can work out later whether the programme is
   * replayable; 0 on broadcaster rows.
   */
  archiveDays: number;
  broadcaster: string | null;
  multiplex: boolean;
};

export type MatchChannels = {
  /** In the user's languages. */
  mine: readonly MatchChannelRow[];
  /**
   * Also empty when the user hides other languages, so an empty list doesn't prove that there were
   * none.
   */
  others: readonly MatchChannelRow[];
  /** Names the league's usual broadcasters when the user has no channel for the match. */
  usual: string | null;
};

export const NO_CHANNELS: MatchChannels = { mine: [], others: [], usual: null };

/**
 * One channel can come up under several broadcasters; broadcasterRows reduces it to one row.
 */
export type BroadcasterChannel = { channel: DecoratedChannel; broadcaster: Broadcaster };

export type MatchChannelCandidates = {
  match: LiveMatch;
  airings: readonly { channel: DecoratedChannel; program: Program; archiveDays: number }[];
  named: readonly BroadcasterChannel[];
  /**
   * Best first: the position in this list is the first sorting criterion.
   */
  preferredLanguages: readonly string[];
  now: number;
  showOthers: boolean;
};

export function pickMatchChannels(candidates: MatchChannelCandidates): MatchChannels {
  const { match, preferredLanguages, showOthers } = candidates;
  const announced = programmeRows(candidates);
  const rows = needsBroadcasters(match, announced, preferredLanguages)
    ? [...announced, ...broadcasterRows(candidates, announced)]
    : announced;
  // Sorts in place, which touches no input: both branches above give an array built during this
  // call. The filters below keep this order.
  rows.sort((a, b) => compareRows(a, b, preferredLanguages));
  const mine = rows.filter(({ inLanguage }) => inLanguage);
  // Rows in "mine" are all in a preferred language, so for "usual" the test comes down to an
  // unfinished match and an empty "mine".
  return {
    mine,
    others: showOthers ? rows.filter(({ inLanguage }) => !inLanguage) : [],
    usual: needsBroadcasters(match, mine, preferredLanguages) ? usualPhrase(match, preferredLanguages) : null,
  };
}

/** The channels that still show a finished match at that time, or can replay it. */
export function channelsAfterMatch({ mine, others, usual }: MatchChannels, now: number): MatchChannels {
  // Broadcaster rows have no programme, so they all drop out here. The others get fresh airing and
  // replay flags on a copy, and keep their order even if a flag changed.
  const offering = (rows: readonly MatchChannelRow[]) =>
    rows.flatMap((row) => {
      const { programme, archiveDays } = row;
      const airing = programme !== null && isOnAir(programme, now);
      const replay = programme !== null && isReplayable(programme, archiveDays, now);
      return airing || replay ? [{ ...row, airing, replay }] : [];
    });
  return { mine: offering(mine), others: offering(others), usual };
}

/** The match is still to be seen, and none of the channels found so far speaks the user's languages. */
export function needsBroadcasters(
  { status }: LiveMatch,
  found: readonly { channel: DecoratedChannel }[],
  preferredLanguages: readonly string[],
): boolean {
  // An empty list counts as a need, and a finished match never does, since a habit says nothing
  // about a replay.
  return (
    status !== 'finished' &&
    !found.some(({ channel }) => isPreferredLanguage(channel.language, preferredLanguages))
  );
}

/** Names the broadcasters because of which the rows in the user's languages are listed. */
export function habitsPhrase(rows: readonly MatchChannelRow[]): string | null {
  // flatMap flattens the empty array to nothing, which removes both foreign rows and programme
  // rows. The Set then merges the channels that share a broadcaster.
  const labels = rows.flatMap(({ inLanguage, broadcaster }) => (inLanguage && broadcaster) || []);
  return joinNames([...new Set(labels)]) || null;
}

function programmeRows({
  match,
  airings,
  preferredLanguages,
  now,
}: MatchChannelCandidates): MatchChannelRow[] {
  // The airings are tested here too, so the caller may pass some that don't show the match.
  const showsMatch = showsMatchTest(match);
  return uniqueBy(
    airings.filter(({ program }) => showsMatch(program)),
    ({ channel }) => channel.id,
  ).map(({ channel, program: { title, start, end }, archiveDays }) => ({
    ...channelFields(channel, preferredLanguages),
    via: 'programme',
    programme: { title, start, end },
    airing: isOnAir({ start, end }, now),
    replay: false,
    archiveDays,
    broadcaster: null,
    multiplex: false,
  }));
}

function broadcasterRows(
  { named, preferredLanguages, showOthers }: MatchChannelCandidates,
  announced: readonly MatchChannelRow[],
): MatchChannelRow[] {
  const position = ({ channel }: BroadcasterChannel) =>
    languagePosition(channel.language, preferredLanguages);
  // Hidden languages and channels already announced go before the cut below; otherwise they would
  // use up places among the four. A lower popularity number comes first.
  const bestFirst = named
    .filter(({ channel }) => showOthers || isPreferredLanguage(channel.language, preferredLanguages))
    .filter(({ channel }) => !announced.some((row) => row.channel.id === channel.id))
    .sort((a, b) => position(a) - position(b) || a.channel.popularity - b.channel.popularity);
  const pairs = uniqueBy(bestFirst, ({ channel }) => channel.id);
  // With 6 ordinary channels and 10 multiplex ones, this gives 4 + 10 = 14 rows.
  return [
    ...pairs.filter(({ broadcaster }) => !broadcaster.multiplex).slice(0, MAX_BY_HABIT),
    ...pairs.filter(({ broadcaster }) => broadcaster.multiplex),
  ].map(({ channel, broadcaster: { label, multiplex } }) => ({
    ...channelFields(channel, preferredLanguages),
    via: 'broadcaster',
    programme: null,
    airing: false,
    replay: false,
    archiveDays: 0,
    broadcaster: label,
    multiplex,
  }));
}

/**
 * Shared by both row builders, so that inLanguage means the same on every row.
 */
function channelFields(channel: DecoratedChannel, preferredLanguages: readonly string[]) {
  const { language } = channel;
  return { channel, language, inLanguage: isPreferredLanguage(language, preferredLanguages) };
}

/** Multiplex channels are sorted by their number alone. */
function compareRows(a: MatchChannelRow, b: MatchChannelRow, preferredLanguages: readonly string[]): number {
  // A criterion counts only when those above it are equal, as a difference of 0 falls through to
  // the next. Language therefore beats being on air: a row in the first preferred language stays
  // ahead of one in the second that is airing now.
  return (
    languagePosition(a.language, preferredLanguages) - languagePosition(b.language, preferredLanguages) ||
    Number(a.via === 'broadcaster') - Number(b.via === 'broadcaster') ||
    Number(a.multiplex) - Number(b.multiplex) ||
    Number(b.airing) - Number(a.airing) ||
    (a.multiplex ? 0 : a.channel.popularity - b.channel.popularity) ||
    compareFrenchNumbered(a.channel.name, b.channel.name)
  );
}

function usualPhrase({ league }: LiveMatch, preferredLanguages: readonly string[]): string | null {
  // Takes the first preferred language that has broadcasters for the league: with "fr" then "en"
  // and none for "fr", those for "en" are named.
  const broadcasters = preferredLanguages
    .map((language) => usualBroadcasters(language, league))
    .find(({ length }) => length > 0);
  return broadcasters ? broadcasterList(broadcasters) : null;
}
