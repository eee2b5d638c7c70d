import type { CategoryId } from '@/core/base';
import type { Program } from '@/core/store/guide/program';

type EpgMatchMethod = 'tvg-id' | 'tvg-id-loose' | 'name' | 'stream';

/** Every live variant with one canonical key, merged. */
export type Channel = {
  id: string;
  canonicalKey: string;
  name: string;
  logoUrl: string | null;
  category: CategoryId;
  language: string;
  country: string | null;
  number: number | null;
  epgChannelId: string | null;
  variantCount: number;
  /** A rank: lower sorts first. */
  popularity: number;
  adult: boolean;
  tvgIds: string[];
  epgMatch: EpgMatchMethod | null;
  firstSeenAt: number | null;
};

export type SearchedChannel = Channel & { searchText: string };

/** What the import writes for one canonical key; the guide link and first-seen time outlive it. */
export type ChannelRow = Omit<SearchedChannel, 'epgChannelId' | 'epgMatch' | 'firstSeenAt'>;

/** Channels that the user hid as dead are always excluded, whatever the fields say. */
export type ChannelFilter = {
  /** null: any language. An empty list matches no channel. */
  languages: readonly string[] | null;
  /** A further choice made on screen; ignored when empty. */
  pickLanguages?: readonly string[];
  includeAdult: boolean;
  /** Only counts together with `includeAdult`. */
  adultOnly?: boolean;
  category?: string | null;
};

export type ChannelListOptions = ChannelFilter & {
  /** Asks for the guide's order, where channels with a programme ending after this time come first. */
  guideFrom?: number;
  limit?: number;
  offset?: number;
};

export type CategoryCount = { category: CategoryId; count: number };

export type LanguageCount = { language: string; count: number };

export type ChannelForEpg = Pick<Channel, 'id' | 'name' | 'canonicalKey' | 'country' | 'language' | 'tvgIds'>;

export type StreamGuideLink = { channelId: string; epgChannelId: string };

export type EpgLink = StreamGuideLink & { method: EpgMatchMethod };

export type ScheduledProgram = { channel: Channel; program: Program; textLanguage: string | null };

/** The few fields of a programme needed to parse its title, and the library channel that airs it. */
export type Listing = Pick<Program, 'title' | 'start' | 'end' | 'category'> &
  Partial<Pick<Program, 'epgChannelId'>> & { channelId: string };

export type ProgramLanguageNote = { epgChannelId: string; start: number; language: string };
