/*
 * Finds where a match can be watched by merging guide searches with the channels the follow
 * service knows. The merged list loses its duplicates, is arranged by language, and then decides
 * whether a usual broadcaster needs naming.
 */
import { type LiveMatch, uniqueBy } from '@/core/base';
import { habitsPhrase, type LibraryService } from '@/core/library';
import {
  arrangeByLanguage,
  channelsForEvening,
  type EveningChannel,
  type MatchFollowService,
} from '@/core/sports';

const EVENTS_LIMIT = 40;
const GUIDE_CHANNELS_LIMIT = 300;

export type EveningChannels = {
  channels: readonly EveningChannel[];
  /** Who usually shows the competition, when no listed channel is in the user's language. */
  usual: string | null;
};

export const NO_EVENING_CHANNELS: EveningChannels = { channels: [], usual: null };

type Sources = {
  library: Pick<LibraryService, 'matchNight' | 'guideChannels'>;
  matchFollow: Pick<MatchFollowService, 'channels'>;
};

type Wanted = { match: LiveMatch; preferredLanguages: readonly string[]; showOthers: boolean; now: number };

/** Every channel whose guide announces the match. A usual broadcaster is only named, never listed. */
export async function findEveningChannels(
  { library, matchFollow }: Sources,
  { match, preferredLanguages, showOthers, now }: Wanted,
): Promise<EveningChannels> {
  // The three requests don't depend on each other and run together. If one fails the whole search
  // rejects, which `useEveningChannels` turns into an empty result.
  const [events, guideChannels, { mine, usual }] = await Promise.all([
    library.matchNight(EVENTS_LIMIT),
    library.guideChannels({ limit: GUIDE_CHANNELS_LIMIT }),
    matchFollow.channels(match),
  ]);
  // Rows that come from a broadcaster's habits are left out here, but `mine` stays whole for
  // `habitsPhrase` below.
  const announced = [
    ...channelsForEvening(match, { now, events, channels: guideChannels }),
    ...mine.flatMap(({ channel, via, airing }) => (via === 'programme' ? { channel, via, airing } : [])),
  ];
  const channels = arrangeByLanguage(
    uniqueBy(announced, ({ channel }) => channel.id),
    preferredLanguages,
    showOthers,
  );
  // This tests the arranged list, so a channel in another language, listed or hidden, still leaves
  // the broadcaster to be named.
  const hasOwnLanguage = channels.some(({ inLanguage }) => inLanguage);
  return { channels, usual: hasOwnLanguage ? null : (habitsPhrase(mine) ?? usual) };
}
