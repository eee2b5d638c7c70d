/*
 * Gathers a channel, its ranked variants and its guide strip into one value that screens can read
 * without handling a loading state.
 */
import { MINUTE_MS } from '@/core/base';
import type { DecoratedChannel, LibraryService, RankedVariant } from '@/core/library';
import type { EpgStrip } from '@/core/time-axis';
import { useNow, useScreenData } from '@/state';

export type ChannelInfo = {
  channel: DecoratedChannel | null;
  /** Best first. */
  variants: readonly RankedVariant[];
  strip: EpgStrip;
};

const NO_INFO: ChannelInfo = { channel: null, variants: [], strip: { before: null, now: null, next: null } };

/** Reloaded every minute. Empty until this channel has loaded, and for an unknown id. */
export function useChannelInfo(channelId: string | null): ChannelInfo {
  const minute = Math.floor(useNow(MINUTE_MS) / MINUTE_MS);
  const { data, isStale } = useScreenData(({ library }) => readInfo(library, channelId), [channelId], {
    reloadOn: [minute],
    // The strict comparison means a missing channel doesn't count as one that may be kept.
    keepWhenLocked: ({ channel }) => channel?.adult === false,
  });
  // Data read for an earlier id is stale and gives way to the empty value, while a reload of the
  // same id keeps what is shown.
  return data && !isStale ? data : NO_INFO;
}

async function readInfo(library: LibraryService, channelId: string | null): Promise<ChannelInfo> {
  if (channelId === null) return NO_INFO;
  // The three reads run together, and if one fails the whole read fails, so no half-filled value
  // is returned.
  const [channel, variants, strip] = await Promise.all([
    library.channel(channelId),
    library.rankedVariants(channelId),
    library.epgStrip(channelId),
  ]);
  return { channel, variants, strip };
}
