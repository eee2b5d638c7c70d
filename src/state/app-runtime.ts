/*
 * Builds the player, its intents, the import tracker and the stores once, and joins them in one
 * context value that the UI can follow without owning any of it. State changes take one path: a
 * store or callback fires, `publish` replaces the context with a changed copy, and subscribers
 * read the new one. Data changes arrive as a higher `version`, which `refresh` raises. Creating
 * the runtime starts no background job; `start` does, and its returned function takes everything
 * down again.
 */
import {
  type Preferences,
  silentLogger,
  systemClock,
  systemTimers,
  TimerSlot,
  type Timers,
} from '@/core/base';
import type { IvroServices } from '@/core/services';
import type { HostPlatform } from '@/platform';
import type { HapticMoment, Toast } from '@/ui';
import { askForAlertPermission, type PermissionDialogue } from './alerts/alert-permission';
import type { AppContext } from './app-context';
import { startBackgroundWork } from './background/background-work';
import { ImportTracker } from './import-tracker';
import { door } from './navigation/door';
import { createPlayer } from './playback/create-player';
import { findDownloadWith } from './playback/find-download';
import { PlaybackIntents } from './playback/playback-intents';
import { zapServiceFor } from './playback/zap-service-for';
import { logListenerFaultsTo } from './stores/bus';
import { type Schedule, trailingThrottle } from './stores/trailing-throttle';
import { createValueStore, type FollowedStore } from './stores/value-store';
import { createVersionStore } from './stores/version-store';
import { createVisibleReporter, VISIBLE_REPORT_DELAY_MS } from './stores/visible-reporter';

// Long enough to gather the writes of one gesture, too short to be seen.
const REFRESH_MERGE_MS = 40;
const VOD_LANGUAGES_THROTTLE_MS = 30_000;

export type AppRuntimeDeps = Pick<PermissionDialogue, 'confirm' | 'openSettings'> & {
  platform: HostPlatform;
  services: IvroServices;
  initialPrefs: Preferences;
  online: FollowedStore<boolean>;
  foreground: FollowedStore<boolean>;
  /** The path of the page in front. */
  place: FollowedStore<string>;
  isUserBusy(): boolean;
  toast: Toast;
  haptic(moment: HapticMoment): void;
  navigate(route: string): void;
  timers?: Timers;
};

export type AppRuntime = {
  context: FollowedStore<AppContext>;
  /** Starts the background work. The returned function ends that work and the player, for good. */
  start(): () => void;
};

/** The app's running state, outside React. */
export function createAppRuntime(deps: AppRuntimeDeps): AppRuntime {
  const {
    platform,
    services,
    online,
    foreground,
    toast,
    haptic,
    confirm,
    openSettings,
    timers = systemTimers,
  } = deps;
  // Falls back to the ordinary timers on a platform that brings none of its own. The player and
  // the background jobs get these, while the intents and the throttles stay on `timers`.
  const playerTimers = platform.playerTimers ?? timers;
  const { library, importer, playback, downloads, alerts } = services;
  const now = platform.adapters.now ?? systemClock;
  const logger = platform.adapters.logger?.child('app') ?? silentLogger;
  // Swaps the arguments: a `Schedule` takes the task first, `Timers.after` the delay.
  const schedule: Schedule = (task, delayMs) => timers.after(delayMs, task);

  // Makes a new object each time and leaves the old one as it was. `context` is declared further
  // down, so nothing may call this before that store exists.
  const publish = (change: Partial<AppContext>) => context.set({ ...context.get(), ...change });
  const version = createVersionStore();
  version.subscribe(() => publish({ version: version.get() }));
  // A burst of calls ends in a bump of `version`, which the subscription above copies into the
  // context. Callers can therefore call it after each write.
  const refresh = trailingThrottle(version.bump, REFRESH_MERGE_MS, schedule);
  // Kept apart from `version`: a bump here publishes no new context, so it reaches only those who
  // follow this store.
  const vodLanguages = createVersionStore();

  const { engine, tv } = platform;
  const findDownload = findDownloadWith({ downloads, tv });
  const player = createPlayer({
    engine,
    services,
    online,
    now,
    timers: playerTimers,
    logger,
    findDownload,
    refresh,
    announce: toast,
  });
  const intents = new PlaybackIntents({
    player,
    playback,
    library,
    downloads,
    findDownload,
    adult: services.adult,
    online,
    zapService: zapServiceFor(services),
    now,
    timers,
    logger,
    showError: (text) => toast(text, 'error'),
    onZapped: () => haptic('select'),
  });
  intents.zapList.subscribe(() => {
    const zapList = intents.zapList.get();
    // Both go out in one change, so no reader sees a new list with an old `canZap`. One channel
    // gives false, as there is nothing to zap to; two give true.
    publish({ zapList, canZap: zapList.length > 1 });
  });

  const imports = new ImportTracker(() => {
    refresh();
    void alerts.reconcile();
  });

  const context = createValueStore<AppContext>({
    platform,
    services,
    player,
    prefs: deps.initialPrefs,
    // The store merges the changes one by one in its write queue, so the results arrive in order.
    async updatePreferences(patch) {
      // Publishes what the library returns, not the patch. If the write fails, neither the context
      // nor `version` changes and the caller gets the error.
      publish({ prefs: await library.updatePreferences(patch) });
      refresh();
    },
    version: 0,
    refresh,
    vodLanguages,
    playChannel: intents.playChannel,
    playRequest: intents.playRequest,
    playVod: intents.playVod,
    zap: intents.zap,
    canZap: false,
    zapList: intents.zapList.get(),
    importActivity: imports.activity,
    runImport: imports.run,
    addSource: (draft, label) => imports.run(label, (onProgress) => importer.addSource(draft, onProgress)),
    updateSource: (sourceId, edit, label) =>
      imports.run(label, (onProgress) => importer.updateSource(sourceId, edit, onProgress)),
    reportVisible: createVisibleReporter(
      (items) => importer.prioritizeVod(items),
      VISIBLE_REPORT_DELAY_MS,
      schedule,
    ),
    ensureAlertPermission: (explain) =>
      askForAlertPermission({ alerts, confirm, toast, openSettings, explain }),
  });

  function start(): () => void {
    logListenerFaultsTo(logger);
    // Holds the pending language bump, which may be up to 30 seconds away, so that stopping can
    // cancel it.
    const vodLanguagesTimer = new TimerSlot(timers);
    const stopBackgroundWork = startBackgroundWork({
      platform,
      version,
      now,
      playerTimers,
      toast,
      play: intents.playChannel,
      navigate(route) {
        door.announce(route);
        deps.navigate(route);
      },
      // Changes only the preferences; a job that also needs the data read again has to call
      // `refresh` itself.
      reloadPreferences: async () => publish({ prefs: await library.preferences() }),
      services,
      player,
      online,
      foreground,
      timers,
      logger,
      runImport: imports.run,
      importActivity: imports.activity,
      place: deps.place,
      isUserBusy: deps.isUserBusy,
      refresh,
      onVodAudio: trailingThrottle(vodLanguages.bump, VOD_LANGUAGES_THROTTLE_MS, (task, delayMs) =>
        vodLanguagesTimer.arm(task, delayMs),
      ),
    });
    // The jobs end first because they use the player and the intents, and the intents end before
    // the player they were built on. The context still holds the disposed player afterwards, so
    // going on takes a new runtime.
    return () => {
      stopBackgroundWork();
      vodLanguagesTimer.cancel();
      intents.dispose();
      player.dispose();
    };
  }

  return { context, start };
}
