/*
 * Drives the real `PlayerController` over the host's engine through failover, reconnection,
 * seeking and pausing. `requestOf` builds what to play, and `watchPlayer` supplies the controller,
 * a log of its statuses and a way to wait for a state. Each scenario alternates between acting and
 * waiting, then disposes of the player.
 */
import { type PlayRequest, systemSleep } from '@/core/base';
import { PlayerController, type PlayerState } from '@/core/playback';
import type { HostPlatform } from '@/platform';
import type { Scenario } from './scenario';

/** The real controller over the host's own engine. */
export const PLAYER_SCENARIOS: Scenario[] = [
  {
    title: 'the player fails over from a 404 to a channel that plays, and reconnects it when it ends',
    async run(platform, { missingTs, ts }) {
      const { player, statuses, until } = watchPlayer(platform);
      void player.play(requestOf('live', missingTs, ts));
      await until(({ positionMs }) => positionMs > 500);
      // Repeated statuses are logged once, so `loading` followed by `playing` shows that the
      // failover raised no other status in between.
      const firstStatuses = statuses.slice(0, 2);
      // This goes to the engine directly, so the controller isn't told of a seek and just meets
      // the end of the stream.
      platform.engine.seek(19_000);
      // The attempts are the 404, the channel, and the channel again. A third attempt may still be
      // loading, hence the check for `playing`.
      const { attempts } = await until((state) => state.attempts.length === 3 && state.status === 'playing');
      player.dispose();
      return { firstStatuses, outcomes: attempts.map(({ outcome }) => outcome) };
    },
    expected: {
      firstStatuses: ['loading', 'playing'],
      outcomes: ['unknown', 'ok', 'ok'],
    },
  },
  {
    title:
      'the player fails over to a film at its saved place, and keeps a pause through a seek and a reload',
    async run(platform, { missingMp4, mp4 }) {
      const { player, until } = watchPlayer(platform);
      void player.play({ ...requestOf('movie', missingMp4, mp4), startAtMs: 5000 });
      const started = await until(({ status, positionMs }) => status === 'playing' && positionMs > 0);
      player.togglePause();
      await until(({ status }) => status === 'paused');
      player.seek(17_000);
      // Had the pause been lost, 1.3 seconds of playback would move the position off the exact
      // 17,000 expected.
      await systemSleep(1300);
      const scrubbed = player.getState();
      await player.retry({ keepPause: true });
      await until(({ status }) => status === 'paused');
      await systemSleep(1300);
      const reopened = player.getState();
      player.togglePause();
      await until(({ status }) => status === 'playing');
      // Nothing toggles the pause here, so the player must reach it by itself as the film runs on.
      await until(({ status }) => status === 'paused');
      player.dispose();
      return {
        startsAtPlace: started.positionMs >= 4900,
        scrubbed: [scrubbed.status, scrubbed.positionMs],
        reopened: [reopened.status, reopened.positionMs >= 17_000],
        outcomes: started.attempts.map(({ outcome }) => outcome),
      };
    },
    expected: {
      startsAtPlace: true,
      scrubbed: ['paused', 17_000],
      reopened: ['paused', true],
      outcomes: ['unknown', 'ok'],
    },
  },
];

/**
 * The variants keep the order of the locators, so a broken one goes first to force a failover.
 */
function requestOf(kind: 'live' | 'movie', ...locators: string[]): PlayRequest {
  return {
    item: { kind, id: 'clip', title: 'Clip', subtitle: null, artworkUrl: null },
    variants: locators.map((locator) => ({
      id: locator,
      sourceId: 'main',
      locator,
      headers: null,
      label: '',
    })),
  };
}

export function watchPlayer({ engine, playerTimers }: HostPlatform) {
  const player = new PlayerController({ engine, timers: playerTimers, credentials: async () => null });
  const statuses: string[] = [];
  player.subscribe(() => {
    const { status } = player.getState();
    if (status !== statuses.at(-1)) statuses.push(status);
  });
  /** The next state that passes; a failure that comes first rejects. */
  const until = (passes: (state: PlayerState) => boolean) =>
    new Promise<PlayerState>((resolve, reject) => {
      const check = () => {
        // `passes` is asked before the error check, so a caller can also wait for a state whose
        // status is `error`.
        const state = player.getState();
        if (passes(state)) resolve(state);
        else if (state.status === 'error') reject(new Error(JSON.stringify(state.attempts)));
      };
      player.subscribe(check);
      // The state may already pass, and then no further change need come to trigger the check.
      check();
    });
  return { player, statuses, until };
}
