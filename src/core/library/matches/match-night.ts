import { forEachSliced, HOUR_MS } from '@/core/base';
import { findSportEvents, guideChannelCount, isRerun, MATCHUP_MARKS, type SportEvent } from '@/core/clubs';
import type { DecoratedChannel } from '@/core/library/decorated-channel';
import type { Listing } from '@/core/store';
import { channelRanker, firstInUserLanguages } from './event-channels';
import { MAX_GUIDE_ROWS, type MatchLookup, MIN_MATCH_DURATION_MS } from './match-lookup';

const MATCH_NIGHT_DEFAULT_LIMIT = 8;

const BEHIND_MS = 3 * HOUR_MS;
const AHEAD_MS = 36 * HOUR_MS;
const EVENING_HOUR = 21;
const NIGHT_MS = 5 * HOUR_MS;

/** A match that the user's channels show, with those channels, best first. */
export type MatchNightEvent = Omit<SportEvent, 'members' | 'homeKey' | 'awayKey'> & {
  channels: DecoratedChannel[];
};

/** The matches that most channels show, in the order of their start. */
export async function loadMatchNight(options: MatchLookup & { limit?: number }): Promise<MatchNightEvent[]> {
  const { library, slicer, now, filter, limit = MATCH_NIGHT_DEFAULT_LIMIT } = options;
  const window = {
    from: now - BEHIND_MS,
    to: now + AHEAD_MS,
    minDurationMs: MIN_MATCH_DURATION_MS,
    limit: MAX_GUIDE_ROWS,
  };
  const [listings, channelsWithMarks] = await Promise.all([
    library.listingsStarting(filter, window, MATCHUP_MARKS),
    library.channelsWithLiveMarks(now),
  ]);
  const current: Listing[] = [];
  await forEachSliced(listings, slicer, (listing) => {
    if (!isRerun(listing, channelsWithMarks)) current.push(listing);
  });
  // After midnight, it is still the same evening.
  const evening = Math.max(now, new Date(now - NIGHT_MS).setHours(EVENING_HOUR, 0, 0, 0));
  // Most matches are on one channel: by start alone, the old ones that are shown by day would hide tonight's.
  const mostShownFirst = (await findSportEvents(current, slicer))
    .filter(({ end }) => end > now)
    .map((event) => ({ event, channelCount: guideChannelCount(event) }))
    .sort(
      (a, b) =>
        b.channelCount - a.channelCount ||
        Number(a.event.start > now) - Number(b.event.start > now) ||
        Math.abs(a.event.start - evening) - Math.abs(b.event.start - evening),
    )
    .map(({ event }) => event);
  const events = await firstInUserLanguages(options, mostShownFirst, limit);
  if (events.length === 0) return [];

  const rank = await channelRanker(
    options,
    events.flatMap(({ members }) => members),
  );
  return events
    .sort((a, b) => a.start - b.start)
    .map(({ key, title, home, away, competition, sport, start, end, members }) => {
      const channels = rank(members).map(({ channel }) => channel);
      return { key, title, home, away, competition, sport, start, end, channels };
    });
}
