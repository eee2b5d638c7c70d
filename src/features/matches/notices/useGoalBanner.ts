import { useEffect, useState, useSyncExternalStore } from 'react';
import { type Logger, orNull, systemClock, systemTimers } from '@/core/base';
import { filmEnding } from '@/core/notices';
import type { PlayerStatus } from '@/core/playback';
import {
  type AppContext,
  channelsForMatch,
  door,
  foreground,
  isWatching,
  MATCH_LOOKUP_LIMIT,
  navigate,
  useApp,
  useLogger,
} from '@/state';
import { BannerPresenter } from './banner-presenter';
import { LiveAlertsLoop } from './live-alerts-loop';
import { useOnVersionChange } from './useOnVersionChange';

const PLAYING_STATUSES: readonly PlayerStatus[] = ['playing', 'buffering', 'loading'];

export function useGoalBanner() {
  const app = useApp();
  const logger = useLogger();
  const [{ presenter, loop }] = useState(() => createGoalBanners(app, logger));
  const banner = useSyncExternalStore(presenter.subscribe, presenter.getSnapshot);

  useEffect(() => loop.start(), [loop]);
  useEffect(() => () => presenter.stop(), [presenter]);
  // Envies also change through sync and backups; each such change ends in a refresh.
  useOnVersionChange(() => loop.pollNow());

  function watch(): void {
    if (!banner) return;
    const [best] = banner.channels;
    presenter.dismiss();
    // The banner also shows over sheets and the partner browser, which would hide what it leads to.
    void door.enter().then(() => {
      if (best) void app.playChannel(best, banner.channels);
      else showScores(app);
    });
  }

  return { banner, watch, dismiss: () => presenter.dismiss() };
}

function showScores({ player }: AppContext): void {
  // The full player would hide them.
  if (player.getState().presentation === 'full') player.setPresentation('mini');
  navigate('/scores');
}

function createGoalBanners(
  { services: { liveAlerts, library }, player, platform }: AppContext,
  logger: Logger,
) {
  const presenter = new BannerPresenter({
    channelsOf: async (match) =>
      channelsForMatch(
        match,
        (await orNull(() => library.matchNight(MATCH_LOOKUP_LIMIT), logger, 'channels_failed')) ?? [],
      ),
    copyOf: (event) => liveAlerts.copyOf(event),
    isWatching: (channels) => isWatching(player.getState().item, channels),
    isFilmEnding() {
      const { item, status, positionMs, durationMs } = player.getState();
      return item !== null && filmEnding({ kind: item.kind, status, positionMs, durationMs });
    },
    now: systemClock,
    timers: systemTimers,
  });
  const loop = new LiveAlertsLoop({
    liveAlerts,
    foreground,
    isPlaying: () => PLAYING_STATUSES.includes(player.getState().status),
    onEvents: (events) => presenter.enqueue(events),
    // Goals are still notified while a stream plays in the background, where ordinary timers stop.
    timers: platform.playerTimers ?? systemTimers,
    logger,
  });
  return { presenter, loop };
}
