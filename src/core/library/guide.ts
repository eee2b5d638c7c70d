/*
 * Answers what the guide screens ask: a page of channels, and the strip, schedule and replays of
 * one channel. The page is filtered and ordered by the store, then decorated with current
 * programmes and favourites. The three reads for a single channel differ in the time window they
 * ask for and share one helper that goes from channel id to guide id. Each function reads the
 * clock once, so its window and its result agree on the present.
 */
import { DAY_MS, HOUR_MS } from '@/core/base';
import { groupReplayDays, type ReplayDay, replayPrograms, usableText } from '@/core/catalogue';
import type { Program } from '@/core/store';
import { type EpgStrip, epgStrip } from '@/core/time-axis';
import { type DecoratedChannel, decorate } from './decorated-channel';
import type { LibraryContext } from './library-deps';
import { categoryIdOf, type LiveCategory } from './live-channels';
import { favorites } from './personal-channels';
import { viewFilter } from './visibility';

const PAGE_SIZE = 100;
const STRIP_BEHIND_MS = 6 * HOUR_MS;
const STRIP_AHEAD_MS = 12 * HOUR_MS;
/**
 * Reaches back so that the list shows what came just before: at 15:30 it starts from 14:30.
 */
const SCHEDULE_BEHIND_MS = HOUR_MS;

export type GuideFilter = LiveCategory | 'favorites';

/** The favourites come all at once, whatever the other fields say. */
export type GuideQuery = {
  filter?: GuideFilter;
  languages?: readonly string[];
  limit?: number;
  offset?: number;
};

/** Channels that still have programmes come first, by number. */
export async function guideChannels(context: LibraryContext, query: GuideQuery): Promise<DecoratedChannel[]> {
  const { filter = 'all', languages, limit = PAGE_SIZE, offset = 0 } = query;
  // Returns before the view filter and paging are worked out, so neither can shorten the
  // favourites.
  if (filter === 'favorites') return favorites(context);
  const view = await viewFilter(context, { category: categoryIdOf(filter), languages });
  const page = await context.store.library.listChannels({ ...view, guideFrom: context.now(), limit, offset });
  return decorate(context, page);
}

/** Without the programmes that a guide only writes to fill a gap. */
export function titledPrograms(programs: ReadonlyMap<string, readonly Program[]>): Map<string, Program[]> {
  // A channel whose programmes are all fillers keeps its key, with an empty list.
  return new Map(
    [...programs].map(([id, schedule]) => [id, schedule.filter(({ title }) => usableText(title))]),
  );
}

export async function channelStrip(context: LibraryContext, channelId: string): Promise<EpgStrip> {
  const now = context.now();
  // The window has to reach both ways, since the strip also holds the programme before the current
  // one.
  return epgStrip(await programsOf(context, channelId, now - STRIP_BEHIND_MS, now + STRIP_AHEAD_MS), now);
}

export function channelSchedule(
  context: LibraryContext,
  channelId: string,
  hours: number,
): Promise<Program[]> {
  const now = context.now();
  return programsOf(context, channelId, now - SCHEDULE_BEHIND_MS, now + hours * HOUR_MS);
}

export async function channelReplays(context: LibraryContext, channelId: string): Promise<ReplayDay[]> {
  const days = (await context.store.library.archiveDaysOfChannels([channelId])).get(channelId);
  // No archive, or one of 0 days, ends here without reading the guide.
  if (!days) return [];
  const now = context.now();
  const programs = await programsOf(context, channelId, now - days * DAY_MS, now);
  // The same number of days bounds the read and the choice of what can be replayed, and programmes
  // are grouped relative to the same moment.
  return groupReplayDays(replayPrograms(programs, days, now), now);
}

async function programsOf({ store }: LibraryContext, channelId: string, from: number, to: number) {
  const channel = await store.library.getChannel(channelId);
  // An unknown channel and one without a guide id both give an empty list rather than an error.
  return channel?.epgChannelId ? store.epg.schedule(channel.epgChannelId, from, to) : [];
}
