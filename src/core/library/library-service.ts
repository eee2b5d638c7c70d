import { type CategoryId, type Preferences, systemClock } from '@/core/base';
import type { Channel, ChannelFilter, Source } from '@/core/store';
import {
  type ChannelHit,
  orderSearchGroups,
  type ProgramPick,
  type SearchGroup,
  searchChannels,
  searchPrograms,
} from './channel-search';
import { type DecoratedChannel, decorate } from './decorated-channel';
import type { LibraryContext, LibraryDeps } from './library-deps';
import {
  type ChannelCategory,
  categories,
  channelById,
  countLive,
  type LiveCategory,
  type LiveChannelsQuery,
  type LiveLanguage,
  liveChannels,
  liveLanguages,
} from './live-channels';
import { type LiveSession, readSession, saveSession } from './live-session';
import { type OnAirPick, type OnAirQuery, onAirForYou } from './on-air/on-air-picks';
import { type RankedVariant, rankedVariants } from './ranked-variants';
import { adultVisible, categoryFilter, viewFilter, withoutForeign, withoutLockedAdult } from './visibility';

/** The live side of the library. It keeps nothing: a new preference, an unlock or an import shows at once. */
export class LibraryService {
  private readonly context: LibraryContext;

  constructor(deps: LibraryDeps) {
    this.context = { ...deps, now: deps.now ?? systemClock };
  }

  preferences(): Promise<Preferences> {
    return this.context.store.kv.preferences();
  }

  updatePreferences(patch: Partial<Preferences>): Promise<Preferences> {
    return this.context.store.kv.updatePreferences(patch);
  }

  /** Whoever already has channels (an older install, a restored backup) is spared the welcome. */
  async bootPreferences(): Promise<Preferences> {
    const preferences = await this.preferences();
    if (preferences.onboardingCompleted || !(await this.hasLibrary())) return preferences;
    return this.updatePreferences({ onboardingCompleted: true });
  }

  session(): Promise<LiveSession> {
    return readSession(this.context.store.kv);
  }

  saveSession(patch: Partial<LiveSession>): Promise<void> {
    return saveSession(this.context.store.kv, patch);
  }

  sources(): Promise<Source[]> {
    return this.context.store.sources.list();
  }

  async hasLibrary(): Promise<boolean> {
    return (await this.context.store.library.countChannels({ languages: null, includeAdult: true })) > 0;
  }

  liveLanguages(): Promise<LiveLanguage[]> {
    return liveLanguages(this.context);
  }

  categories(languages: readonly string[] = []): Promise<ChannelCategory[]> {
    return categories(this.context, languages);
  }

  liveChannels(query: LiveChannelsQuery = {}): Promise<DecoratedChannel[]> {
    return liveChannels(this.context, query);
  }

  countLive(category: LiveCategory = 'all', languages: readonly string[] = []): Promise<number> {
    return countLive(this.context, category, languages);
  }

  /** null also for an adult channel while the lock is closed. */
  channel(id: string): Promise<DecoratedChannel | null> {
    return channelById(this.context, id);
  }

  onAirForYou(query: OnAirQuery = {}): Promise<OnAirPick[]> {
    return onAirForYou(this.context, query);
  }

  rankedVariants(channelId: string): Promise<RankedVariant[]> {
    return rankedVariants(this.context, channelId);
  }

  search(query: string, limit = 60): Promise<ChannelHit[]> {
    return searchChannels(this.context, query, limit);
  }

  searchPrograms(query: string, limit = 8): Promise<ProgramPick[]> {
    return searchPrograms(this.context, query, limit);
  }

  async searchAll(query: string): Promise<SearchGroup[]> {
    return orderSearchGroups(...(await Promise.all([this.search(query), this.searchPrograms(query)])));
  }

  decorate(channels: readonly Channel[]): Promise<DecoratedChannel[]> {
    return decorate(this.context, channels);
  }

  /** `decorate`, under the name by which other services receive it. */
  decorateChannels(channels: readonly Channel[]): Promise<DecoratedChannel[]> {
    return this.decorate(channels);
  }

  adultVisible(): Promise<boolean> {
    return adultVisible(this.context);
  }

  viewFilter(category: CategoryId | null = null, languages: readonly string[] = []): Promise<ChannelFilter> {
    return viewFilter(this.context, { category, languages });
  }

  curatedViewFilter(
    category: CategoryId | null = null,
    languages: readonly string[] = [],
  ): Promise<ChannelFilter> {
    return viewFilter(this.context, { category, languages, curated: true });
  }

  categoryFilter(
    category: CategoryId | null = null,
    languages: readonly string[] = [],
    curated = false,
  ): Promise<ChannelFilter | null> {
    return categoryFilter(this.context, { category, languages, curated });
  }

  withoutForeign(channels: readonly DecoratedChannel[]): Promise<DecoratedChannel[]> {
    return withoutForeign(this.context, channels);
  }

  withoutLockedAdult<T extends Channel>(channels: readonly T[]): Promise<T[]> {
    return withoutLockedAdult(this.context, channels);
  }
}
