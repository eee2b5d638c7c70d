/*
 * Gives the rest of the app one entry to live television: channels, guide, matches, favourites,
 * history and search. Most calls pass straight to a function of a neighbouring module together
 * with the shared `context`, which holds the store, the clock and the other dependencies; the
 * module does the work and reads the store afresh. The service's own logic lies in the
 * preferences, the favourites and the combined search. Its one piece of changing state is
 * `unsaved`, which lies over the stored preferences until a write succeeds.
 */
import { type CategoryId, type LiveMatch, noYield, type Preferences, systemClock } from '@/core/base';
import type { ReplayDay } from '@/core/catalogue';
import type { Channel, ChannelFilter, Program, Source } from '@/core/store';
import type { EpgStrip } from '@/core/time-axis';
import {
  type ChannelHit,
  listOnce,
  orderSearchGroups,
  type ProgramPick,
  type SearchGroup,
  searchChannels,
  searchPrograms,
} from './channel-search';
import { type DecoratedChannel, decorate } from './decorated-channel';
import {
  channelReplays,
  channelSchedule,
  channelStrip,
  type GuideQuery,
  guideChannels,
  titledPrograms,
} from './guide';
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
import { matchChannels, matchNight, replayMatches } from './matches/library-matches';
import type { MatchNightEvent } from './matches/match-night';
import type { MatchChannels } from './matches/pick-match-channels';
import type { ReplayMatch } from './matches/replay-matches';
import { type OnAirPick, type OnAirQuery, onAirForYou } from './on-air/on-air-picks';
import {
  type ChannelHistoryEntry,
  type Curation,
  channelHistory,
  favorites,
  recentChannels,
} from './personal-channels';
import { type ExplainedVariant, explainChannel, type RankedVariant, rankedVariants } from './ranked-variants';
import { tonight } from './tonight';
import { adultVisible, categoryFilter, viewFilter, withoutForeign, withoutLockedAdult } from './visibility';

/**
 * The number of programmes a search shows. The larger number below is how many are fetched before
 * repeats are merged.
 */
const LISTED_PROGRAMS = 8;
/** Enough for a programme that some twenty regional channels show at the same time, and those after it. */
const SEARCHED_PROGRAMS = 32;

/** The live side of the library. It caches nothing: a new preference, an unlock or an import shows at once. */
export class LibraryService {
  private readonly context: LibraryContext;
  /** What the start decided and could not save. It holds for this run, or until a change is saved with it. */
  private unsaved: Partial<Preferences> = {};

  constructor(deps: LibraryDeps) {
    // The defaults come after the spread, so that a clock or slicer passed as undefined is
    // replaced too.
    this.context = { ...deps, now: deps.now ?? systemClock, slicer: deps.slicer ?? noYield };
  }

  async preferences(): Promise<Preferences> {
    // `unsaved` comes last and wins over the store, so a decision that couldn't be written still
    // counts.
    return { ...(await this.context.store.kv.preferences()), ...this.unsaved };
  }

  async updatePreferences(patch: Partial<Preferences>): Promise<Preferences> {
    // The patch comes after `unsaved`, so what the user changes now wins over what the start
    // decided. If the write fails, the error leaves this method before the next line, and
    // `unsaved` is kept for the next attempt.
    const saved = await this.context.store.kv.updatePreferences({ ...this.unsaved, ...patch });
    this.unsaved = {};
    return saved;
  }

  /** A user who already has channels (an older install, a restored backup) skips the onboarding. */
  async bootPreferences(): Promise<Preferences> {
    // Stops early when the onboarding is done or there are no channels, and then writes nothing.
    const preferences = await this.preferences();
    if (preferences.onboardingCompleted || !(await this.hasLibrary())) return preferences;
    // Has to be set before the call below, whose empty patch saves just this. When that write
    // fails, the start goes on: the error is logged, and `preferences` still answers with the
    // onboarding completed.
    this.unsaved = { onboardingCompleted: true };
    return this.updatePreferences({}).catch((error: unknown) => {
      this.context.logger?.warn('first_preferences_not_saved', { error });
      return this.preferences();
    });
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
    // Counts without regard to language or lock, so a user whose channels are all hidden at the
    // moment isn't sent through the onboarding again.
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

  /**
   * An empty `languages` leaves the choice to the preferences. A language named here is counted by
   * itself, as `['de']` is in the tests.
   */
  countLive(category: LiveCategory = 'all', languages: readonly string[] = []): Promise<number> {
    return countLive(this.context, category, languages);
  }

  /** null also for an adult channel while the lock is closed. */
  channel(id: string): Promise<DecoratedChannel | null> {
    return channelById(this.context, id);
  }

  guideChannels(query: GuideQuery = {}): Promise<DecoratedChannel[]> {
    return guideChannels(this.context, query);
  }

  /** By guide channel id, the programmes that overlap [from, to). */
  async guidePrograms(
    epgChannelIds: readonly string[],
    from: number,
    to: number,
  ): Promise<Map<string, Program[]>> {
    // Takes guide channel ids, not channel ids; several channels can be linked to the same guide
    // channel.
    return titledPrograms(await this.context.store.epg.window(epgChannelIds, from, to));
  }

  epgStrip(channelId: string): Promise<EpgStrip> {
    return channelStrip(this.context, channelId);
  }

  schedule(channelId: string, hours = 12): Promise<Program[]> {
    return channelSchedule(this.context, channelId, hours);
  }

  tonight(count = 10): Promise<ProgramPick[]> {
    return tonight(this.context, count);
  }

  onAirForYou(query: OnAirQuery = {}): Promise<OnAirPick[]> {
    return onAirForYou(this.context, query);
  }

  /**
   * Has no default of its own for `limit`: left out, it is passed on as undefined, as in
   * `replayMatches`.
   */
  matchNight(limit?: number): Promise<MatchNightEvent[]> {
    return matchNight(this.context, limit);
  }

  matchChannels(match: LiveMatch): Promise<MatchChannels> {
    return matchChannels(this.context, match);
  }

  replayMatches(limit?: number): Promise<ReplayMatch[]> {
    return replayMatches(this.context, limit);
  }

  /** Channels without catch-up are absent. */
  archiveDays(channelIds: readonly string[]): Promise<Map<string, number>> {
    return this.context.store.library.archiveDaysOfChannels(channelIds);
  }

  channelReplays(channelId: string): Promise<ReplayDay[]> {
    return channelReplays(this.context, channelId);
  }

  favorites(curation: Curation = {}): Promise<DecoratedChannel[]> {
    return favorites(this.context, curation);
  }

  /** Returns whether the channel is a favourite now. */
  async toggleFavorite(channelId: string): Promise<boolean> {
    const { store, now } = this.context;
    // The favourite is stored under the id of the channel that the store finds. If it finds none,
    // the given id is used, so the toggle still takes effect.
    const channel = await store.library.getChannel(channelId);
    return store.favorites.toggle('live', channel?.id ?? channelId, now());
  }

  recent(count = 12, curation: Curation = {}): Promise<DecoratedChannel[]> {
    return recentChannels(this.context, count, curation);
  }

  history(count = 50): Promise<ChannelHistoryEntry[]> {
    return channelHistory(this.context, count);
  }

  /** Clears the history of films and episodes too. Resume points are kept. */
  clearHistory(): Promise<void> {
    // The present time goes along with the clearing, from the same clock that `toggleFavorite`
    // uses.
    return this.context.store.history.clear(this.context.now());
  }

  rankedVariants(channelId: string): Promise<RankedVariant[]> {
    return rankedVariants(this.context, channelId);
  }

  /** null lets the ranking choose again. */
  setPreferredVariant(channelId: string, variantId: string | null): Promise<void> {
    // The choice is stored and not applied here; `rankedVariants` and `explainChannel` put the
    // chosen version first at their next call.
    return this.context.store.variants.setOverride(channelId, variantId);
  }

  explainChannel(channelId: string): Promise<ExplainedVariant[]> {
    return explainChannel(this.context, channelId);
  }

  search(query: string, limit = 60): Promise<ChannelHit[]> {
    return searchChannels(this.context, query, limit);
  }

  searchPrograms(query: string, limit = LISTED_PROGRAMS): Promise<ProgramPick[]> {
    return searchPrograms(this.context, query, limit);
  }

  async searchAll(query: string): Promise<SearchGroup[]> {
    // Both searches run side by side, and a failure of either fails the whole. Here the programme
    // search gets the larger limit: a programme shown on twenty regional channels would otherwise
    // use up all eight places with one showing.
    const [hits, picks] = await Promise.all([
      this.search(query),
      this.searchPrograms(query, SEARCHED_PROGRAMS),
    ]);
    // Merge first, cut second. In the tests, 29 matching showings become nine once the 21
    // simultaneous ones are merged, and the first eight are kept.
    return orderSearchGroups(hits, listOnce(picks).slice(0, LISTED_PROGRAMS));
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

  /**
   * The same filter as `viewFilter` with `curated` set. Curated lists keep to the preferred
   * languages even when the user has the others shown.
   */
  curatedViewFilter(
    category: CategoryId | null = null,
    languages: readonly string[] = [],
  ): Promise<ChannelFilter> {
    return viewFilter(this.context, { category, languages, curated: true });
  }

  /**
   * Unlike `viewFilter`, this can answer null, so a caller has to handle that before it queries
   * with the result.
   */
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

  /**
   * Generic, so that decorated channels come back with their decoration and plain ones stay plain.
   */
  withoutLockedAdult<T extends Channel>(channels: readonly T[]): Promise<T[]> {
    return withoutLockedAdult(this.context, channels);
  }
}
