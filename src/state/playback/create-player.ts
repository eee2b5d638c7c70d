/*
 * Joins the player to the services around it. The playback service's own hooks form the base, and
 * several are wrapped here to add a check or a follow-up: whether a failure is the stream's fault,
 * when the screens refresh, and what the user is told about a change of source.
 */
import type { Clock, Logger, Timers } from '@/core/base';
import { PlayerController, type PlayerEngine } from '@/core/playback';
import type { IvroServices } from '@/core/services';
import type { FollowedStore } from '@/state/stores/value-store';
import { blamesStream } from './blames-stream';
import { FailoverAnnouncer } from './failover-announcer';
import type { FindDownload } from './find-download';

// Gives the history time to be written before screens read it.
const REFRESH_AFTER_START_MS = 250;

type PlayerDeps = {
  engine: PlayerEngine;
  services: IvroServices;
  online: FollowedStore<boolean>;
  now: Clock;
  timers: Timers;
  logger: Logger;
  findDownload: FindDownload;
  refresh(): void;
  announce(text: string): void;
};

/** The app's one player, with the hooks through which playback feeds the library and the screens. */
export function createPlayer(deps: PlayerDeps): PlayerController {
  const { engine, services, online, now, timers, logger, findDownload, refresh, announce } = deps;
  const { playback, importer, vod, downloads, sourceHealth } = services;
  const hooks = playback.playerHooks(refresh);
  const announcer = new FailoverAnnouncer(
    (failedIds, startedId) => sourceHealth.failoverNotice(failedIds, startedId),
    announce,
  );

  // Refreshes only when something new was stored. A failure is just logged, since playback doesn't
  // depend on it.
  function refreshIfChanged(noted: Promise<boolean>): void {
    noted.then(
      (hasChanged) => hasChanged && refresh(),
      (error: unknown) => logger.debug('languages_not_noted', { error }),
    );
  }

  // The hooks below read `player` itself, so none may run before the constructor has returned.
  // Their order matters too: what follows `...hooks` replaces the hook of the same name.
  const player: PlayerController = new PlayerController({
    ...hooks,
    engine,
    now,
    timers,
    logger,
    // Otherwise the user would wait, and then read that another device takes the account's only stream.
    async connections(sourceId) {
      // While a download counts as a stream, no count is given at all.
      if (downloads.isCountedAsStream()) return null;
      const count = await hooks.connections(sourceId);
      return count && { ...count, mayBeOwn: importer.isCountedAsStream(sourceId) };
    },
    // Downloads are asked only when the catalogue knows no next episode. Either result goes
    // through `findDownload`, which can add the local file.
    async nextEpisode(item) {
      const request = (await vod.episodeAfter(item)) ?? (await downloads.requestAfter(item.id));
      return request && findDownload(request);
    },
    // Successes always pass; a failure is dropped when offline or when the account is full.
    onAttempt(variantId, report) {
      if (report.ok || blamesStream(player.getState(), online.get())) hooks.onAttempt(variantId, report);
    },
    onStarted(item, variantId) {
      hooks.onStarted(item, variantId);
      timers.after(REFRESH_AFTER_START_MS, refresh);
      void announcer.started(item.id, variantId, player.getState().attempts);
    },
    onSoundless: () => announce('Ce téléphone ne sait pas décoder le son de cette vidéo'),
    onTrackLanguages: (variantId, { audio, subtitles }) =>
      refreshIfChanged(importer.notePlaybackTracks(variantId, audio, subtitles)),
    onAudioLanguages: (variantId, language) =>
      refreshIfChanged(importer.notePlaybackAudio(variantId, language)),
  });
  return player;
}
