import { MINUTE_MS, type TimeSlicer } from '@/core/base';
import type { DecoratedChannel } from '@/core/library/decorated-channel';
import type { Channel, ChannelFilter, LibraryRepository } from '@/core/store';

/** A shorter programme is a trailer or a summary, whatever its title says. */
export const MIN_MATCH_DURATION_MS = 40 * MINUTE_MS;

export const MAX_GUIDE_ROWS = 20_000;

/** The inputs shared by every search of the guide for matches. */
export type MatchLookup = {
  library: LibraryRepository;
  slicer: TimeSlicer;
  now: number;
  filter: ChannelFilter;
  /** Best first. */
  preferredLanguages: readonly string[];
  decorate(channels: readonly Channel[]): Promise<DecoratedChannel[]>;
};
