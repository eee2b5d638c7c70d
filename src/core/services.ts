/*
 * Builds the core of the app from what the device provides. `createIvroServices` opens the store,
 * settles a restore that was cut off, and hands over to `buildServices`, which creates the
 * services in order of need, as later ones receive earlier ones. They share one store, one clock
 * and one parental lock. Where a service needs only a little of another, it gets a function
 * instead, which also reads the current state at each call.
 */
import type { Timers } from '@/core/base';
import {
  type Clock,
  type DeviceCapabilities,
  type DeviceSettings,
  type Logger,
  type Sleep,
  systemClock,
  type TimeSlicer,
} from './base';
import {
  type CloudAiServices,
  createCloudAiServices,
  createFeedServices,
  createMoodService,
  type FeedServices,
  FrenchText,
  type MoodService,
  SemanticSearch,
} from './cloud';
import {
  AdultLock,
  cloudEndpointReader,
  type NotificationPort,
  type SecretStore,
  UNSUPPORTED_NOTIFICATIONS,
  type WorkerEndpoint,
} from './device';
import { type DownloadAdapters, DownloadService } from './downloads';
import { HomeService } from './home';
import { ImportService, readFiche } from './import';
import { AlertsService, InterestsService } from './interests';
import { LibraryService, SourceHealthService } from './library';
import { AlertInbox, createNoticeServices, type NoticeServices, recordingPort } from './notices';
import { PlaybackService, ShortcutsService } from './playback';
import { RewardsService, WrappedService } from './rewards';
import type { Connectivity, HttpClient } from './sources';
import { createSportsServices, type SportsServices } from './sports';
import { type Channel, openStore, type SqlDriver, type Store } from './store';
import { reconcilePendingRestore, type Scrypt } from './sync';
import { VodService } from './vod';

/** Everything the core needs of the device. */
export type PlatformAdapters = {
  sql: SqlDriver;
  secrets: SecretStore;
  http: HttpClient;
  /** For the backups and the sync, which are built outside the services. */
  scrypt: Scrypt;
  /**
   * Must be given even where the host can't tell, as null.
   */
  connectivity: Connectivity | null;
  /**
   * A function, so that the services can ask again instead of keeping the answer from the start.
   */
  capabilities: () => DeviceCapabilities;
  slicer?: TimeSlicer;
  logger?: Logger;
  notifications?: NotificationPort;
  /**
   * Without these the download service is still built, with null adapters, and the feeds never
   * count as offline.
   */
  downloads?: DownloadAdapters | null;
  device?: () => DeviceSettings;
  aiPreset?: WorkerEndpoint | null;
  appVersion?: string;
  now?: Clock;
  sleep?: Sleep;
  /** Timers that keep running in the background, for a host whose usual timers stop there. */
  wakefulTimers?: Timers;
};

/**
 * One flat object: the groups are merged with the single services, so a name may occur only once
 * among them all.
 */
export type IvroServices = CloudAiServices &
  FeedServices &
  NoticeServices &
  SportsServices & {
    store: Store;
    secrets: SecretStore;
    importer: ImportService;
    library: LibraryService;
    sourceHealth: SourceHealthService;
    playback: PlaybackService;
    vod: VodService;
    downloads: DownloadService;
    shortcuts: ShortcutsService;
    interests: InterestsService;
    alerts: AlertsService;
    search: SemanticSearch;
    home: HomeService;
    frenchText: FrenchText;
    mood: MoodService;
    adult: AdultLock;
    rewards: RewardsService;
    wrapped: WrappedService;
  };

/** Opens the store and builds every service, once. When that fails, no connection stays open. */
export async function createIvroServices(adapters: PlatformAdapters): Promise<IvroServices> {
  try {
    const store = await openStore(adapters.sql, adapters.slicer, adapters.logger);
    // It keeps its mark, so the next start can do it.
    await reconcilePendingRestore(store, adapters.secrets).catch((error: unknown) =>
      adapters.logger?.warn('restore_not_reconciled', { error }),
    );
    // Runs only after the reconciliation has ended, so no service works while it is still removing
    // sources. An error thrown here also reaches the catch below, and closes the connection.
    return buildServices(store, adapters);
  } catch (error) {
    // Left open, the connection would hold its lock against the next attempt.
    await adapters.sql.close().catch(() => {});
    // A failure to close is swallowed above, so that the caller gets the error that stopped the
    // start, such as a migration's.
    throw error;
  }
}

function buildServices(store: Store, adapters: PlatformAdapters): IvroServices {
  // Only the clock gets a default here; the other optional adapters are passed on as they came,
  // possibly undefined.
  const { secrets, http, connectivity, capabilities, slicer, logger, sleep, now = systemClock } = adapters;
  const importer = new ImportService({
    store,
    secrets,
    http,
    connectivity,
    now,
    slicer,
    logger,
    sleep,
    appVersion: adapters.appVersion,
  });
  const adult = new AdultLock({ secrets, now });
  // Passed as a function because the lock opens and closes while the services live. A boolean
  // would keep the state of the start, and adult channels would stay hidden after the PIN was
  // entered.
  const adultUnlocked = () => adult.isUnlocked();
  const library = new LibraryService({ store, capabilities, now, slicer, logger, adultUnlocked });
  const sourceHealth = new SourceHealthService({ store, secrets, now });
  const playback = new PlaybackService({ store, secrets, library, now, adultUnlocked, http, logger });
  const vod = new VodService({
    store,
    now,
    adultUnlocked,
    // Episodes and details are fetched through the import side on request. These two functions
    // spare the VOD service from knowing the importer or the secrets.
    loadEpisodes: (seriesId) => importer.loadSeriesEpisodes(seriesId),
    readFiche: (kind, id) => readFiche({ store, secrets, http, connectivity, now }, kind, id),
  });
  const decorate = (channels: readonly Channel[]) => library.decorateChannels(channels);
  const interests = new InterestsService({
    store,
    vod,
    decorate,
    adultUnlocked,
    now,
    slicer,
    logger,
    appVersion: adapters.appVersion,
  });
  const search = new SemanticSearch({ store, vod, library, adultUnlocked, now, slicer, logger, sleep });
  // This one inbox goes both to the port for news and to the notice services below. With two
  // instances, each would work on its own.
  const inbox = new AlertInbox({ kv: store.kv, now });
  const rewards = new RewardsService({ store, now, logger: logger?.child('rewards') });
  const wrapped = new WrappedService({ store, now, logger: logger?.child('wrapped') });
  const port = adapters.notifications ?? UNSUPPORTED_NOTIFICATIONS;
  // Null stands for a channel that the library doesn't find.
  const channelName = async (id: string) => (await library.channel(id))?.name ?? null;
  const alerts = new AlertsService({ port, kv: store.kv, source: interests, channelName, now, logger });
  const endpoint = cloudEndpointReader(adapters.aiPreset ?? null, secrets);
  const { sports, matchFollow } = createSportsServices({
    http,
    endpoint,
    library,
    now,
    logger: logger?.child('sports'),
  });
  const feeds = createFeedServices({
    http,
    endpoint,
    // Only a definite `offline` counts: without download adapters the comparison is with
    // undefined, and the feeds go on as if online.
    isOffline: async () => (await adapters.downloads?.network.current()) === 'offline',
    kv: store.kv,
    now,
    logger: logger?.child('feeds'),
    device: adapters.device,
    // Wrapped in arrow functions, since a bare method would lose its `this`.
    preferences: () => library.preferences(),
    updatePreferences: (patch) => library.updatePreferences(patch),
    interests: () => interests.list(),
    port,
    newsPort: recordingPort(port, inbox, 'news', logger),
  });
  // Receives the lock itself, where the other services only get to ask whether it is open.
  const downloads = new DownloadService({
    store,
    secrets,
    vod,
    adult,
    adapters: adapters.downloads ?? null,
    timers: adapters.wakefulTimers,
    notifications: port,
    now,
    logger,
  });
  const shortcuts = new ShortcutsService({ library, vod, store, now });
  const home = new HomeService(library, vod, interests, sports, feeds.news, { logger });
  const aiLogger = logger?.child('ai');
  // The search is handed to the cloud AI, not the reverse, so it has to exist by now.
  const ai = createCloudAiServices({
    http,
    secrets,
    kv: store.kv,
    translations: store.translations,
    search,
    preset: adapters.aiPreset,
    now,
    sleep,
    logger: aiLogger,
  });
  // Whether the AI is active is asked anew through `isActive`, so it need not be settled at the
  // start.
  const frenchText = new FrenchText({
    translate: (texts, options) => ai.cloudAi.translateFr(texts, options),
    isActive: () => ai.cloudAi.isActive(),
    logger: aiLogger,
  });
  const mood = createMoodService({ vod, library, ai: ai.cloudAi, now, logger: aiLogger });
  // The notice services are created in the middle of this literal, when everything they take
  // already exists. A later entry replaces an earlier one of the same name, so a new service must
  // not reuse a name from the groups spread here.
  return {
    ...ai,
    frenchText,
    mood,
    ...feeds,
    sports,
    matchFollow,
    ...createNoticeServices({ store, inbox, port, sports, interests, vod, library, now, slicer, logger }),
    rewards,
    wrapped,
    store,
    secrets,
    importer,
    library,
    sourceHealth,
    playback,
    vod,
    interests,
    alerts,
    search,
    home,
    downloads,
    shortcuts,
    adult,
  };
}
