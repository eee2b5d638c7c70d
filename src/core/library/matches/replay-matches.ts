/*
 * Builds the list of recent matches that can still be replayed, each with its channels and, if
 * there is one, a highlights programme. One read of the guide supplies both: long listings are
 * grouped into events, then the same listings are searched for highlights that start no earlier
 * than the oldest event kept. A single ranker, made from all the listings involved, orders the
 * channels.
 */
import { DAY_MS, fold, forEachSliced, type TimeSlicer, wholeWords } from '@/core/base';
import { isReplayable } from '@/core/catalogue';
import { findSportEvents, MATCHUP_MARKS, type SportEvent } from '@/core/clubs';
import type { DecoratedChannel } from '@/core/library/decorated-channel';
import type { Listing, Program } from '@/core/store';
import { type ChannelListing, channelIdsOf, channelRanker, firstInUserLanguages } from './event-channels';
import { MAX_GUIDE_ROWS, type MatchLookup, MIN_MATCH_DURATION_MS } from './match-lookup';

const REPLAY_MATCHES_DEFAULT_LIMIT = 6;

const BEHIND_MS = 2 * DAY_MS;
/**
 * Written without accents, so a title must be folded before it is tested.
 */
const HIGHLIGHT_WORDS = wholeWords('resume|resumes|highlights|temps forts|tous les buts|les buts|best of');
/** A piece of each of those words that has no accent, for the database to look for. */
const HIGHLIGHT_MARKS = ['sum', 'highlights', 'forts', 'buts', 'best'];

export type ReplayAiring = { channel: DecoratedChannel; program: Pick<Program, 'title' | 'start' | 'end'> };

/** A finished match that is still in the catch-up of some channels, the best of them first. */
export type ReplayMatch = Omit<SportEvent, 'members'> & {
  airings: ReplayAiring[];
  highlights: ReplayAiring | null;
};

/** The most recent first. */
export async function loadReplayMatches(options: MatchLookup & { limit?: number }): Promise<ReplayMatch[]> {
  const { slicer, limit = REPLAY_MATCHES_DEFAULT_LIMIT } = options;
  const archived = await archivedListings(options);
  // Only the matches need the 40 minutes. The archived list itself keeps its short programmes,
  // because highlights are looked for there.
  const fullLength = archived.filter(({ start, end }) => end - start >= MIN_MATCH_DURATION_MS);
  const latestFirst = (await findSportEvents(fullLength, slicer)).sort((a, b) => b.start - a.start);
  const events = await firstInUserLanguages(options, latestFirst, limit);
  // Relies on the events still being latest first. Highlights that start before this one can't
  // belong to any event in the list.
  const oldest = events.at(-1);
  if (!oldest) return [];

  const summaries = await summariesFrom(oldest.start, archived, slicer);
  // The summaries are sorted by start, so find gives each match the earliest one that names either
  // side and doesn't start before it.
  const matches = events.map((event) => ({
    event,
    summary: summaries.find(({ start, title }) => start >= event.start && isHighlightsOf(title, event)),
  }));
  // The ranker must be given the summaries as well as the members, since it is used on both below.
  const rank = await channelRanker(
    options,
    matches.flatMap(({ event, summary }) => event.members.concat(summary ?? [])),
  );
  return matches.map(({ event: { members, ...event }, summary }) => ({
    ...event,
    airings: rank(members).map(toAiring),
    highlights: (summary && rank([summary]).map(toAiring)[0]) ?? null,
  }));
}

function isHighlightsOf(title: string, { home, away }: Pick<SportEvent, 'home' | 'away'>): boolean {
  // The added spaces let a label match at either end of the title, and as whole words: "Pau" isn't
  // found in "Paul".
  const text = ` ${fold(title)} `;
  const labels = [fold(home), fold(away)];
  // One side is enough. An empty label is refused, as it would search for two bare spaces rather
  // than a name.
  return HIGHLIGHT_WORDS.test(text) && labels.some((label) => label !== '' && text.includes(` ${label} `));
}

/** The possible matches and highlights that have ended and that their channel can still replay. */
async function archivedListings({ library, filter, now }: MatchLookup): Promise<Listing[]> {
  // No minimum length here, or short highlights would be lost before they could be matched.
  const window = { from: now - BEHIND_MS, to: now, minDurationMs: 0, limit: MAX_GUIDE_ROWS };
  const listings = await library.listingsStarting(filter, window, [...MATCHUP_MARKS, ...HIGHLIGHT_MARKS]);
  const days = await library.archiveDaysOfChannels(channelIdsOf(listings));
  // A channel without a known archive counts as 0 days.
  return listings.filter((listing) => isReplayable(listing, days.get(listing.channelId) ?? 0, now));
}

/** The highlights programmes of any match, the earliest first. */
async function summariesFrom(time: number, listings: readonly Listing[], slicer: TimeSlicer) {
  const summaries: Listing[] = [];
  await forEachSliced(listings, slicer, (listing) => {
    if (listing.start >= time && HIGHLIGHT_WORDS.test(fold(listing.title))) summaries.push(listing);
  });
  return summaries.sort((a, b) => a.start - b.start);
}

function toAiring({ channel, listing: { title, start, end } }: ChannelListing): ReplayAiring {
  return { channel, program: { title, start, end } };
}
