/*
 * Offers a panel account as channels, films, series, episodes, guides and details. A list is read
 * in two steps: the categories first, then the items, each of which is converted, given its group
 * and rid of account pictures as it arrives. When no categories can be had, the groups already
 * stored for the same keys are used instead. Live categories are kept for the life of the
 * provider, while the others are requested anew each time.
 */
import { IvroError } from '@/core/base';
import { dropAccountPictures } from '@/core/sources/locators/pictures';
import type {
  GuideAddress,
  OnProviderProgress,
  ProviderDeps,
  RawEntry,
  Snapshot,
} from '@/core/sources/snapshot';
import { type AccountState, accountOf } from './account';
import { xtreamGuideLocator } from './addresses';
import { itemsOf, numberOf, objectAt } from './answer-values';
import { type AudioProbe, audioProbeOf } from './audio-probe';
import { type CategoryMap, categoryMapOf, groupOf } from './categories';
import { episodeEntriesOf } from './episodes';
import { ficheOf, trailerOf, type XtreamFiche } from './fiche';
import { liveEntryOf, movieEntryFromPlaylist, movieEntryOf, seriesEntryOf } from './list-entries';
import { type CallParameters, PanelApi, type XtreamConfig } from './panel-api';

export type PanelListKind = 'live' | 'movie' | 'series';

/** What the library already holds of the source. It is only read when the panel's response is unusable. */
export interface StoredEntries {
  hasLiveEntries(): Promise<boolean>;
  /** The stored group of each entry of this kind, by entry key. */
  groupsByKey(kind: PanelListKind): Promise<ReadonlyMap<string, string | null>>;
}

export type XtreamDeps = ProviderDeps & { stored?: StoredEntries };

/**
 * Pairs the request for each kind with the function that converts its items, so that `readList`
 * needs no branches.
 */
const LISTS = {
  live: { action: 'get_live_streams', entryOf: liveEntryOf },
  movie: { action: 'get_vod_streams', entryOf: movieEntryOf },
  series: { action: 'get_series', entryOf: seriesEntryOf },
};

const CATEGORY_ATTEMPTS = 2;
const EPISODES_TIMEOUT_MS = 30_000;
const ITEM_TIMEOUT_MS = 20_000;
const SHORT_GUIDE_PROGRAMS = 24;

export class XtreamProvider {
  private readonly api: PanelApi;
  /**
   * Stays null until a request has named at least one category, so a failure is not remembered.
   */
  private knownLiveCategories: CategoryMap | null = null;

  constructor(
    private readonly config: XtreamConfig,
    private readonly deps: XtreamDeps,
  ) {
    this.api = new PanelApi(config, deps);
  }

  async authenticate(timeoutMs?: number): Promise<AccountState> {
    const answer = await this.call(null, undefined, timeoutMs);
    const userInfo = objectAt(answer, 'user_info');
    // An answer without `user_info` says nothing about the account, so it must not be reported as
    // wrong credentials. That is left to the next check, which accepts 1 as a number or as a text.
    if (!userInfo) throw new IvroError('source-unavailable', 'Unexpected Xtream answer');
    if (numberOf(userInfo.auth) !== 1) throw new IvroError('invalid-credentials', 'Xtream auth refused');
    return accountOf(userInfo, objectAt(answer, 'server_info'));
  }

  /**
   * An empty list from a panel that had channels is a panel in trouble: "live" is then reported as
   * unavailable.
   */
  async getLiveChannels(progress?: OnProviderProgress): Promise<Snapshot> {
    // The categories have to be known before the list is requested, because groups are assigned
    // while its items are read.
    const categories = await this.liveCategories();
    progress?.({ stage: 'download', done: 0, total: null });
    const entries = await this.readList('live', categories);
    // Null means that the response was no list. An empty list passes and is judged below.
    if (!entries) throw new IvroError('source-unavailable', 'Unexpected live list');
    progress?.({ stage: 'download', done: entries.length, total: entries.length });

    const snapshot = { ...this.snapshotOf(entries), epg: await this.getEPG() };
    // The stored entries are consulted only for an empty list. Without a store the empty snapshot
    // stands as it is.
    const isUnavailable = entries.length === 0 && (await this.deps.stored?.hasLiveEntries());
    return isUnavailable ? { ...snapshot, unavailableKinds: ['live'] } : snapshot;
  }

  async getMovies(): Promise<Snapshot> {
    const categories = await this.categoryMap('get_vod_categories');
    // An answer that is no list becomes an empty snapshot here, unlike for live channels, but a
    // failed request still rejects.
    return this.snapshotOf((await this.readList('movie', categories)) ?? []);
  }

  getMoviesFromPlaylist(): Promise<RawEntry[]> {
    return this.api.playlist((entry) => movieEntryFromPlaylist(entry, this.config.baseUrl));
  }

  async getSeries(): Promise<Snapshot> {
    const categories = await this.categoryMap('get_series_categories');
    return this.snapshotOf((await this.readList('series', categories)) ?? []);
  }

  /**
   * Does not reject: a failed request becomes "backoff", and an answer without a recognised
   * language becomes "empty", so a caller can tell a fault from a lasting lack.
   */
  async probeVodAudio(movieId: number): Promise<AudioProbe | 'empty' | 'backoff'> {
    try {
      return audioProbeOf(await this.info('movie', movieId)) ?? 'empty';
    } catch {
      return 'backoff';
    }
  }

  async trailer(kind: 'movie' | 'series', id: number): Promise<string | null> {
    return trailerOf(await this.info(kind, id));
  }

  async fiche(kind: 'movie' | 'series', id: number): Promise<XtreamFiche | null> {
    return ficheOf(await this.info(kind, id));
  }

  async getSeriesEpisodes(seriesId: number, seriesName: string): Promise<RawEntry[]> {
    const answer = await this.call('get_series_info', { series_id: seriesId }, EPISODES_TIMEOUT_MS);
    const episodes = episodeEntriesOf(answer, {
      baseUrl: this.config.baseUrl,
      id: seriesId,
      name: seriesName,
    });
    // Works on the entries in place, with the same treatment that `readList` gives to list items.
    for (const episode of episodes) dropAccountPictures(episode, this.config.credentials);
    return episodes;
  }

  async getEPG(): Promise<GuideAddress> {
    // Makes the address without a request; the guide itself is not loaded here.
    return { url: xtreamGuideLocator(this.config.baseUrl) };
  }

  async liveCategories(): Promise<CategoryMap | null> {
    // A null result is not kept, so the next call asks again. Calls that overlap before the first
    // result each send their own request.
    this.knownLiveCategories ??= await this.categoryMap('get_live_categories');
    return this.knownLiveCategories;
  }

  /** Null when the panel twice names no category: one in trouble also sends empty lists. */
  async categoryMap(action: string): Promise<CategoryMap | null> {
    for (let attempt = 0; attempt < CATEGORY_ATTEMPTS; attempt++) {
      // A failed request is turned into null, which yields no items, so it uses up an attempt just
      // as an empty list does.
      const answer = await this.call(action).catch(() => null);
      const categories = categoryMapOf(itemsOf(answer));
      if (categories.size > 0) return categories;
    }
    return null;
  }

  /**
   * `limit` has an effect on the short guide only.
   */
  getStreamGuide(streamId: number, wantsFullTable = false, limit = SHORT_GUIDE_PROGRAMS): Promise<unknown> {
    return wantsFullTable
      ? this.call('get_simple_data_table', { stream_id: streamId }, ITEM_TIMEOUT_MS)
      : this.call('get_short_epg', { stream_id: streamId, limit }, ITEM_TIMEOUT_MS);
  }

  call(action: string | null, parameters?: CallParameters, timeoutMs?: number): Promise<unknown> {
    return this.api.call(action, parameters, timeoutMs);
  }

  // Languages, ids and so favourites follow from the groups: without categories, known entries keep theirs.
  private async readList(kind: PanelListKind, categories: CategoryMap | null): Promise<RawEntry[] | null> {
    const { action, entryOf } = LISTS[kind];
    // Loaded before the list is requested, as the callback below cannot wait for it. With
    // categories at hand the stored groups are not needed.
    const storedGroups = categories ? null : await this.deps.stored?.groupsByKey(kind);
    return this.api.list(action, (item) => {
      const entry = entryOf(item, this.config.baseUrl);
      if (!entry) return null;
      // With categories, an item in none of them gets null even if a group is stored for it.
      // Without them, the stored group is found by the key that `entryOf` has just made, and an
      // unknown entry gets null.
      entry.group = categories ? groupOf(item, categories) : (storedGroups?.get(entry.key) ?? null);
      dropAccountPictures(entry, this.config.credentials);
      return entry;
    });
  }

  /**
   * Series details use the same request as the episode list, but with 20 seconds instead of 30.
   */
  private info(kind: 'movie' | 'series', id: number): Promise<unknown> {
    return kind === 'movie'
      ? this.call('get_vod_info', { vod_id: id }, ITEM_TIMEOUT_MS)
      : this.call('get_series_info', { series_id: id }, ITEM_TIMEOUT_MS);
  }

  private snapshotOf(entries: RawEntry[]): Snapshot {
    // The credentials travel beside the entries, whose locators hold placeholders in their place.
    // `getLiveChannels` replaces the null guide with an address.
    return { entries, credentials: this.config.credentials, epg: null, warnings: 0 };
  }
}
