/*
 * Finds the channels for one match in two steps. The guide is read around kick-off; if that gives
 * no channel in a preferred language and the match isn't finished, the usual broadcasters of its
 * league are searched for by name. Both lists then go to pickMatchChannels, which merges, sorts
 * and splits them.
 */
import { fold, forEachSliced, type LiveMatch, type Logger, uniqueBy } from '@/core/base';
import type { DecoratedChannel } from '@/core/library/decorated-channel';
import type { ScheduledProgram } from '@/core/store';
import type { Broadcaster } from './broadcaster-table';
import { broadcastersToFind, nameFits } from './broadcasters';
import { LATE_START_MS, PRE_SHOW_MS } from './link-match';
import { MAX_GUIDE_ROWS, type MatchLookup, MIN_MATCH_DURATION_MS } from './match-lookup';
import {
  type BroadcasterChannel,
  type MatchChannelCandidates,
  type MatchChannels,
  needsBroadcasters,
  pickMatchChannels,
} from './pick-match-channels';
import { showsMatchTest } from './programme-shows-match';

/**
 * Added behind the preferred languages, and left out when other languages are hidden.
 */
const FURTHER_LANGUAGES = ['en', 'es', 'de', 'it', 'pt'];
const CHANNELS_PER_BROADCASTER = 2;
const CHANNELS_PER_MULTIPLEX = 24;

export type MatchChannelsLookup = MatchLookup & {
  hideOtherLanguages: boolean;
  search(query: string): Promise<DecoratedChannel[]>;
  logger?: Logger;
};

type Airing = MatchChannelCandidates['airings'][number];

/** Where to watch a match: by the guide first, else by the habits of the league's broadcasters. */
export async function loadMatchChannels(
  match: LiveMatch,
  options: MatchChannelsLookup,
): Promise<MatchChannels> {
  const { preferredLanguages, now } = options;
  const showOthers = !options.hideOtherLanguages;
  const airings = await airingsOf(match, options);
  const languages = showOthers ? [...preferredLanguages, ...FURTHER_LANGUAGES] : preferredLanguages;
  const broadcasters = needsBroadcasters(match, airings, preferredLanguages)
    ? broadcastersToFind(match, languages)
    : [];
  // The searches run side by side. A rejected one becomes an empty list in channelsOf, so it can't
  // fail the whole lookup.
  const named = await Promise.all(broadcasters.map((broadcaster) => channelsOf(broadcaster, options)));
  return pickMatchChannels({ match, airings, named: named.flat(), preferredLanguages, now, showOthers });
}

async function airingsOf(
  match: LiveMatch,
  { library, slicer, filter, decorate }: MatchLookup,
): Promise<Airing[]> {
  // For a kick-off at 21:00 this asks for starts from 19:45 to 21:30, both included.
  const rows = await library.programsStarting(
    filter,
    match.startsAt - PRE_SHOW_MS,
    // The end of the window is exclusive.
    match.startsAt + LATE_START_MS + 1,
    MIN_MATCH_DURATION_MS,
    MAX_GUIDE_ROWS,
  );
  // Built once, so that the sides' names aren't folded again for each of up to 20,000 rows.
  const showsMatch = showsMatchTest(match);
  const showing: ScheduledProgram[] = [];
  await forEachSliced(rows, slicer, (row) => {
    // A pre-show may name both sides too, but a finished match isn't replayed from it.
    const endsTooSoon = row.program.end < match.startsAt + MIN_MATCH_DURATION_MS;
    // With a kick-off at 21:00, a programme from 20:00 to 21:30 ends before 21:40: it is kept
    // until the match is finished, then dropped.
    if (showsMatch(row.program) && !(match.status === 'finished' && endsTooSoon)) showing.push(row);
  });

  const firsts = uniqueBy(showing, ({ channel }) => channel.id);
  // Keyed by channel id, so that each decorated channel finds its programme again whatever order
  // decorate returns them in.
  const programs = new Map(firsts.map(({ channel, program }) => [channel.id, program]));
  const [channels, archiveDays] = await Promise.all([
    decorate(firsts.map(({ channel }) => channel)),
    library.archiveDaysOfChannels([...programs.keys()]),
  ]);
  return channels.flatMap((channel) => {
    const program = programs.get(channel.id);
    return program ? [{ channel, program, archiveDays: archiveDays.get(channel.id) ?? 0 }] : [];
  });
}

/** A failed search only drops this broadcaster. */
async function channelsOf(
  broadcaster: Broadcaster,
  { search, logger }: MatchChannelsLookup,
): Promise<BroadcasterChannel[]> {
  const found = await search(broadcaster.words.join(' ')).catch((error: unknown) => {
    logger?.warn('broadcaster_search_failed', { broadcaster: broadcaster.label, error });
    return [];
  });
  // The names are checked before the cut, so a hit that doesn't fit takes none of the 2 or 24
  // places.
  return found
    .filter(({ name }) => nameFits(fold(name), broadcaster))
    .slice(0, broadcaster.multiplex ? CHANNELS_PER_MULTIPLEX : CHANNELS_PER_BROADCASTER)
    .map((channel) => ({ channel, broadcaster }));
}
