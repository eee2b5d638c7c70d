/*
 * Runs a real engine through loading, seeking, pausing, stopping and failing, and reduces what it
 * reports to plain values. Two builders make the scenarios repeated per container; the rest test
 * overlapping commands. Each run starts with watchEngine, which must subscribe before the first
 * load so that no event is missed. Positions are compared by range, since reports do not land on
 * exact milliseconds.
 */
import { systemSleep } from '@/core/base';
import type { Container } from '@/core/sources';
import { watchEngine } from './engine-watch';
import type { Scenario } from './scenario';

/** Longer than the time between two positions. */
const QUIET_MS = 1300;

/**
 * Container and clip are separate so that the ts clip can also be played as "unknown", where the
 * engine is not told the format.
 */
const playsAndSeeks = (container: Container, clip: 'mp4' | 'hls' | 'ts'): Scenario => ({
  title: `the ${clip} clip as "${container}" starts at its position, seeks, and plays to its end`,
  async run({ engine }, world) {
    const { events, load, next } = watchEngine(engine);
    load(world[clip], { container, startAtMs: 5000 });
    await next('playing');
    // The elements are awaited from left to right, so the second position is listened for only
    // after the first has arrived.
    const [first, second] = [await next('time'), await next('time')];
    const window = engine.seekWindow();
    // Both members are optional on the engine; one that lacks them yields undefined and does not
    // match the expected picture.
    const picture = [engine.hasVideo?.(), engine.stats?.()?.videoWidth];
    engine.seek(18_500);
    // The first position after the seek must already be the new one; 18,000 leaves half a second
    // of slack below the 18,500 asked for.
    const afterSeek = await next('time');
    await next('ended');
    return {
      firstEvent: events[0],
      startsAtPosition: first.positionMs >= 4900 && first.positionMs < 9000,
      movesOn: second.positionMs > first.positionMs,
      durationSec: Math.round((second.durationMs ?? 0) / 1000),
      windowSec: window && Math.round((window.endMs - window.startMs) / 1000),
      picture,
      hasSought: afterSeek.positionMs >= 18_000,
    };
  },
  expected: {
    firstEvent: { type: 'loading' },
    startsAtPosition: true,
    movesOn: true,
    durationSec: 20,
    windowSec: 20,
    picture: [true, 320],
    hasSought: true,
  },
});

const failsOnce = (container: Container, stream: 'missingMp4' | 'missingTs'): Scenario => ({
  title: `a broken stream as "${container}" gives one error, without credentials`,
  async run({ engine }, world) {
    const { events, load, next, ofType } = watchEngine(engine);
    load(world[stream], { container });
    await next('error');
    // Waits on after the first error, so that a second one or a late start would be counted.
    await systemSleep(QUIET_MS);
    return [
      ofType('error').length,
      ofType('playing').length,
      JSON.stringify(events).includes(world.password),
    ];
  },
  expected: [1, 0, false],
});

export const ENGINE_SCENARIOS: Scenario[] = [
  playsAndSeeks('mp4', 'mp4'),
  playsAndSeeks('hls', 'hls'),
  playsAndSeeks('mpegts', 'ts'),
  playsAndSeeks('unknown', 'ts'),
  failsOnce('mp4', 'missingMp4'),
  failsOnce('mpegts', 'missingTs'),
  failsOnce('unknown', 'missingTs'),
  {
    title: 'load, stop, load plays only the last, and nothing is heard after a stop',
    async run({ engine }, { missingTs, ts, mp4 }) {
      const { events, load, next, ofType } = watchEngine(engine);
      load(ts, { container: 'mpegts' });
      await next('playing');
      // Neither this load nor the next is awaited, so both are still under way when stop arrives.
      load(missingTs, { container: 'mpegts' });
      load(mp4, { startAtMs: 1000 });
      engine.stop();
      // Empties the array in place, because the subscription goes on pushing into this same one. A
      // late event from the dropped loads would then show as a rejected wait, a second start or a
      // position below 12,000.
      events.length = 0;
      load(mp4, { startAtMs: 12_000 });
      await next('playing');
      const { positionMs } = await next('time');
      const starts = ofType('playing').length;
      engine.stop();
      events.length = 0;
      // An engine still running would report a position within this time and leave afterStop
      // non-empty.
      await systemSleep(QUIET_MS);
      return { isLast: positionMs >= 12_000, starts, afterStop: events };
    },
    expected: { isLast: true, starts: 1, afterStop: [] },
  },
  {
    title: 'a film moved while it loads starts where it was moved to',
    async run({ engine }, { mp4 }) {
      const { load, next } = watchEngine(engine);
      load(mp4, { startAtMs: 3000 });
      // Sent before playing is reported, so the engine must let it override the 3000 given to
      // load.
      engine.seek(12_000);
      await next('playing');
      return (await next('time')).positionMs >= 12_000;
    },
    expected: true,
  },
  {
    title: 'a film paused while it loads stays paused, even when scrubbed, until it is played',
    async run({ engine }, { mp4 }) {
      const { events, load, next, ofType } = watchEngine(engine);
      load(mp4);
      // Cancels the play that the load helper has just requested.
      engine.pause();
      await next('paused');
      engine.seek(10_000);
      await systemSleep(QUIET_MS);
      // Positions are left out, as a seek may report one; the last remaining event must still be
      // the pause.
      const whilePaused = [ofType('playing').length, events.filter(({ type }) => type !== 'time').at(-1)];
      // Listens before calling play, so an event sent during that call is not lost.
      const resumed = next('playing');
      engine.play();
      return [...whilePaused, await resumed];
    },
    expected: [0, { type: 'paused' }, { type: 'playing' }],
  },
];
