/*
 * Entry points for the evening's matches, the replays and the channels of one match. Each gathers
 * what its loader needs from the library context through one shared helper, then leaves the work
 * to that loader. The two lists use the curated view, while the search for a single match's
 * channels doesn't ask for it.
 */
import type { LiveMatch } from '@/core/base';
import { searchChannels } from '@/core/library/channel-search';
import { decorate } from '@/core/library/decorated-channel';
import type { LibraryContext } from '@/core/library/library-deps';
import { type View, viewFilter } from '@/core/library/visibility';
import type { Channel } from '@/core/store';
import { loadMatchChannels } from './match-channels';
import { loadMatchNight, type MatchNightEvent } from './match-night';
import type { MatchChannels } from './pick-match-channels';
import { loadReplayMatches, type ReplayMatch } from './replay-matches';

const BROADCASTER_SEARCH_LIMIT = 40;

export async function matchNight(context: LibraryContext, limit?: number): Promise<MatchNightEvent[]> {
  return loadMatchNight({ ...(await lookupFor(context, { curated: true })), limit });
}

export async function replayMatches(context: LibraryContext, limit?: number): Promise<ReplayMatch[]> {
  return loadReplayMatches({ ...(await lookupFor(context, { curated: true })), limit });
}

export async function matchChannels(context: LibraryContext, match: LiveMatch): Promise<MatchChannels> {
  // The loader wants bare channels, so the search result is reduced to them, at most 40 per query.
  const search = async (query: string) =>
    (await searchChannels(context, query, BROADCASTER_SEARCH_LIMIT)).map(({ channel }) => channel);
  return loadMatchChannels(match, { ...(await lookupFor(context, {})), search, logger: context.logger });
}

async function lookupFor(context: LibraryContext, view: View) {
  const { store, slicer } = context;
  const [filter, { preferredLanguages, hideOtherLanguages }] = await Promise.all([
    viewFilter(context, view),
    store.kv.preferences(),
  ]);
  // The time is read once here, so a whole lookup judges what is on, over or archived at the same
  // instant.
  return {
    library: store.library,
    slicer,
    now: context.now(),
    filter,
    preferredLanguages,
    hideOtherLanguages,
    decorate: (channels: readonly Channel[]) => decorate(context, channels),
  };
}
