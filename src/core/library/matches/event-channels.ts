import { chunk } from '@/core/base';
import type { SportEvent } from '@/core/clubs';
import type { DecoratedChannel } from '@/core/library/decorated-channel';
import { isPreferredLanguage } from '@/core/library/language-preference';
import type { Listing } from '@/core/store';
import type { MatchLookup } from './match-lookup';
import { rankMatchChannels } from './rank-match-channels';

export type ChannelListing = { channel: DecoratedChannel; listing: Listing };

/** The first events that a channel in one of the user's languages shows. One read is usually enough. */
export async function firstInUserLanguages(
  { library, preferredLanguages }: MatchLookup,
  events: readonly SportEvent[],
  limit: number,
): Promise<SportEvent[]> {
  const kept: SportEvent[] = [];
  for (const batch of chunk(events, Math.max(1, limit))) {
    if (kept.length >= limit) break;
    const channels = await library.getChannels(channelIdsOf(batch.flatMap(({ members }) => members)));
    const understood = new Set(
      channels
        .filter(({ language }) => isPreferredLanguage(language, preferredLanguages))
        .map(({ id }) => id),
    );
    kept.push(...batch.filter(({ members }) => members.some(({ channelId }) => understood.has(channelId))));
  }
  return kept.slice(0, limit);
}

/**
 * Reads the channels of all these listings once. The function it returns pairs listings with their channel,
 * best channel first; a channel has at most one listing in each call.
 */
export async function channelRanker(
  { library, decorate, preferredLanguages }: MatchLookup,
  all: readonly Listing[],
): Promise<(listings: readonly Listing[]) => ChannelListing[]> {
  const ids = channelIdsOf(all);
  const [reliability, channels] = await Promise.all([
    library.channelReliability(ids),
    library.getChannels(ids).then(decorate),
  ]);
  const ranked = rankMatchChannels(channels, reliability, preferredLanguages);
  return (listings) => {
    const byChannel = new Map(listings.map((listing) => [listing.channelId, listing]));
    return ranked.flatMap((channel) => {
      const listing = byChannel.get(channel.id);
      return listing ? [{ channel, listing }] : [];
    });
  };
}

export function channelIdsOf(listings: readonly Listing[]): string[] {
  return [...new Set(listings.map(({ channelId }) => channelId))];
}
