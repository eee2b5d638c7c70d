/*
 * Runs a whole player against a scripted engine and a fake clock to pin down how playback recovers
 * from drops, stalls, refusals and undecodable versions. A test sets how the engine answers a
 * load, makes it fail or stall, then moves the clock and checks the loads made and the published
 * state. No real time passes, so delays are checked to the millisecond. The order of steps
 * matters: an answer must be set before the clock reaches the load that it is meant for.
 */
import type { ScriptedEngine } from '@test/support/scripted-engine';
import { createTestPlayer, requestOf } from '@test/support/test-player';
import { describe, expect, test, vi } from 'vitest';
import { HOUR_MS } from '@/core/base';

/**
 * The channel has a single version, so its recovery can only come back to the same one. The film
 * has two, so its tests can also see the move to b.mp4.
 */
const channel = requestOf('live', 'ch', 'a.ts');
const film = requestOf('movie', 'film', 'a.mp4', 'b.mp4');

describe('a stream that drops', () => {
  test('a live stream cut for 3 s comes back by itself', async () => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(channel);
    const backAt = clock.now() + 3000;
    engine.answer = () => (clock.now() < backAt ? '404' : 'plays');

    engine.fail();
    expect(player.getState().status).toBe('loading');
    // Six seconds leave room for a reconnect at 0.5 s, still inside the cut, and for the first
    // live retry 5 s later, at 5.5 s.
    await clock.advance(6000);

    expect(player.getState()).toMatchObject({ status: 'playing', failure: null, liveRetry: false });
    expect(engine.isAudible).toBe(true);
  });

  test('reconnects after 0.5, 1.5 and 4 s, and moves on at the fourth drop', async () => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(film);
    for (const delayMs of [500, 1500, 4000]) {
      engine.fail();
      // One millisecond short of the delay nothing may be loaded yet. The next millisecond must
      // bring the load, which fixes the delay exactly.
      await clock.advance(delayMs - 1);
      expect(engine.source).toBeNull();
      await clock.advance(1);
      expect(engine.source).not.toBeNull();
      // The film plays for 30 s between drops, so the fourth comes 0.5 + 30 + 1.5 + 30 + 4 + 30 =
      // 96 s after the first, and all four still count together.
      await clock.advance(30_000);
      expect(player.getState()).toMatchObject({ status: 'playing', variantId: 'a.mp4' });
    }
    // The first load and three reconnects each gave an "ok". Only the fourth drop, which gives
    // a.mp4 up, is listed as "network", and the last "ok" is b.mp4.
    engine.fail();
    expect(player.getState().status).toBe('loading');
    await clock.advance(100);
    expect(
      player
        .getState()
        .attempts.map(({ outcome }) => outcome)
        .join(),
    ).toBe('ok,ok,ok,ok,network,ok');
    expect(player.getState().variantId).toBe('b.mp4');
  });

  test('drops more than two minutes apart never add up', async () => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(film);
    // Six drops are more than the three reconnects allowed above, so a.mp4 is kept only if earlier
    // drops stop counting.
    for (let drop = 0; drop < 6; drop++) {
      engine.fail();
      await clock.advance(120_000);
    }
    expect(player.getState()).toMatchObject({ status: 'playing', variantId: 'a.mp4' });
  });

  test('a panel stream that drops twice within 10 s moves to its HLS twin', async () => {
    const { engine, clock, start } = createTestPlayer();
    const switchPlayer = vi.fn(() => true);
    Object.assign(engine, { canSwitchPlayer: () => true, switchPlayer });
    await start(requestOf('live', 'ch', 'live/{{u}}/{{p}}/7.ts'));
    // The drops come 5 s apart, inside the 10 s in which a second one makes the player leave the
    // .ts container.
    const dropAndWait = async () => {
      engine.fail();
      await clock.advance(5000);
    };

    await dropAndWait();
    await dropAndWait();
    expect(engine.source?.url).toBe('http://tv.test/live/ana/secret/7.m3u8');
    expect(switchPlayer).not.toHaveBeenCalled();

    // With no other container left, another player is tried, and only once.
    for (let drop = 0; drop < 4; drop++) await dropAndWait();
    expect(switchPlayer).toHaveBeenCalledTimes(1);
    // One load at the start, two after the first two drops and three after the last four. The drop
    // that switchPlayer handles needs no load of its own.
    expect(engine.loads).toHaveLength(6);
  });

  // A null code stands for the engine reporting the end. The session turns that into a network
  // error for a live stream, hence the same count as a transport failure.
  test.each([
    ['a transport failure', 'http', 1],
    ['a player failure', 'unknown', 0],
    ['the end of a live stream', null, 1],
  ])('after %s the player is parked only when it is sound', async (_, code, parks) => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(channel);
    if (code) engine.fail(code);
    else engine.end();
    await clock.advance(600);
    expect([engine.parks, engine.loads.length, player.getState().status]).toEqual([parks, 2, 'playing']);
  });

  // The limit depends on the media in hand for a live stream: 300 ms buffered gives 8 s, 2000 ms
  // gives 20 s. A film gets 20 s even with nothing buffered.
  test.each([
    ['live with an empty buffer', channel, 300, 8000],
    ['live with media in hand', channel, 2000, 20_000],
    ['a film', film, 0, 20_000],
  ])('a stall of %s is cut off in time', async (_, request, bufferedMs, limitMs) => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(request);
    engine.figures = { bufferedMs };
    engine.stall();
    // A first stall of 7 s stays under the shortest limit. The second must get its full limit
    // again: if the 7 s still counted, a live stream with an empty buffer would be cut off after 1
    // s.
    await clock.advance(7000);
    engine.recover();

    engine.stall();
    await clock.advance(limitMs - 1);
    expect(player.getState().status).toBe('buffering');
    expect(player.getHealth()).toMatchObject({ waitingMs: limitMs - 1, stallsTotal: 2 });
    await clock.advance(1);
    expect(player.getState().status).toBe('loading');
    expect(player.getHealth().waitingMs).toBe(0);

    // A new start clears the stall counts, even for the same request.
    await start(request);
    expect(player.getHealth()).toMatchObject({ stallsTotal: 0, stallsLastMinute: 0, playingForMs: 0 });
  });
});

describe('a stream that stays down', () => {
  // The waits for the channel add up to 245 s, and the next try would fall at 275 s, past the 250
  // s watched. The film makes its eight retries within 161 s, so the remaining time shows that no
  // ninth follows.
  test.each([
    ['a channel', channel, [5, 10, 20, 30, 30, 30, 30, 30, 30, 30], true],
    ['a film', requestOf('movie', 'film', 'a.mp4'), [3, 6, 12, 20, 30, 30, 30, 30], false],
  ])('%s is retried on its schedule', async (_, request, seconds, liveRetry) => {
    const { player, engine, clock } = createTestPlayer();
    const triedAt: number[] = [];
    engine.answer = () => {
      triedAt.push(clock.now() / 1000);
      return 'refused';
    };
    await player.play(request);
    await clock.advance(250_000);

    // The first try is the start itself. Each later time is compared with the one before it, which
    // gives the waits.
    expect(triedAt.slice(1).map((at, index) => at - (triedAt[index] ?? 0))).toEqual(seconds);
    expect(player.getState()).toMatchObject({ status: 'error', failure: 'stream-unavailable', liveRetry });
  });

  test('a retry by hand replaces the waiting one, and a start resets the schedule', async () => {
    const { player, engine, clock } = createTestPlayer();
    engine.answer = () => 'refused';
    await player.play(channel);
    // Tries at 0, 5 and 15 s make three loads by now, with the next one due at 35 s.
    await clock.advance(16_000);

    engine.answer = () => 'plays';
    await player.retry();
    await clock.advance(60_000);
    // The retry by hand is the fourth load. A fifth would mean that the try due at 35 s was still
    // pending.
    expect(engine.loads).toHaveLength(4);

    engine.answer = () => 'refused';
    engine.fail();
    // The reconnect after 0.5 s is refused, and the next try comes 5 s later. A schedule that
    // carried on would wait at least 20 s here.
    await clock.advance(500 + 5000);
    expect(engine.loads).toHaveLength(6);
  });
});

describe('the place in a film', () => {
  test.each(['a.mp4', 'a.ts', 'a.m3u8'])(
    '%s starts at its saved place and reconnects where it stood',
    async (path) => {
      const { engine, clock, start } = createTestPlayer();
      await start({ ...requestOf('movie', 'film', path), startAtMs: HOUR_MS });
      engine.tick(HOUR_MS + 9000);
      engine.fail();
      await clock.advance(500);
      expect(engine.loads.map(({ startAtMs }) => startAtMs)).toEqual([HOUR_MS, HOUR_MS + 9000]);
    },
  );

  test('resumed at 1:00:00 and rewound to 0:05:00, it reconnects at 0:05:00', async () => {
    const { player, engine, clock, start } = createTestPlayer();
    await start({ ...film, startAtMs: HOUR_MS });
    // The duration lets the session build a seek window when the engine offers none. Without a
    // window, seek does nothing.
    engine.tick(HOUR_MS, 2 * HOUR_MS);
    player.seek(300_000);
    engine.fail();
    await clock.advance(500);
    // The place to resume from is the larger of the start position and the place reached. Seeking
    // clears the start position, which would otherwise win with 1:00:00.
    expect(engine.source?.startAtMs).toBe(300_000);
  });

  test('is where a skip counts from while the film is still opening', async () => {
    const { player, engine } = createTestPlayer();
    await player.play({ ...film, startAtMs: HOUR_MS });
    engine.window = { startMs: 0, endMs: 2 * HOUR_MS, live: false };
    // A position of 0 before playback has started must not replace the saved place. The first skip
    // counts from 1:00:00, and the second from where the first one went.
    engine.tick(0);
    player.seekBy(10_000);
    player.seekBy(10_000);
    expect(engine.seeks).toEqual([HOUR_MS + 10_000, HOUR_MS + 20_000]);
  });

  test('is where the notification rewound it to, whatever place it was resumed from', async () => {
    const { player, engine, clock, start } = createTestPlayer();
    await start({ ...film, startAtMs: HOUR_MS });
    // Passing the start position clears it, so the later report of 0:05:00 is taken as a rewind
    // and not as a stream still opening.
    engine.tick(HOUR_MS + 1000);
    engine.tick(300_000);
    engine.fail();
    await clock.advance(500);
    await player.playVariant(film, 'b.mp4');
    expect(engine.loads.map(({ startAtMs }) => startAtMs)).toEqual([HOUR_MS, 300_000, 300_000]);
  });

  test('survives a reconnect that reports position 0 and then fails', async () => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(film);
    engine.tick(HOUR_MS);
    engine.fail();
    await clock.advance(500);
    // The reconnect has loaded but not yet played, so this 0 is ignored and b.mp4 opens at
    // 1:00:00.
    engine.tick(0);
    engine.fail();
    await clock.advance(0);
    expect(engine.source).toMatchObject({ url: 'http://tv.test/b.mp4', startAtMs: HOUR_MS });

    await player.playVariant(film, 'a.mp4');
    expect(engine.source?.startAtMs).toBe(HOUR_MS);
  });
});

test('a version that this device can’t decode whole is left at once, unless no other one plays', async () => {
  const { player, engine, clock, start } = createTestPlayer();
  await start(film);
  const freeAt = clock.now() + 1000;
  // For the first second a.mp4 is refused as well, so its single reload in the list below must
  // come after that second.
  engine.answer = ({ url }) => (url.endsWith('b.mp4') || clock.now() < freeAt ? '404' : 'plays');
  engine.fail('undecodable');
  await clock.advance(0);
  expect(engine.source?.url).toBe('http://tv.test/b.mp4');

  await clock.advance(2000);
  // The fifth character from the end is the letter before ".mp4". The reload of a.mp4 is marked as
  // a last resort, because b.mp4 has failed by then.
  expect(engine.loads.map(({ url, isLastResort }) => [url.at(-5), isLastResort])).toEqual([
    ['a', false],
    ['b', true],
    ['a', true],
  ]);
  engine.fail();
  await clock.advance(1000);
  expect(player.getState()).toMatchObject({ status: 'playing', variantId: 'a.mp4', candidateIndex: 0 });
  expect(engine.loads).toHaveLength(4);
});

// The columns give the answer of b.mp4, the answer of a.mp4 when it is loaded again, and the
// reports expected. Failures are held back until some version plays: in the third row both
// versions were tried, yet nothing is reported.
test.each([
  ['once another one plays in its place', 'plays', 'plays', ['a.mp4 failed', 'b.mp4 played']],
  ['not while the user may still zap on', 'silence', 'plays', []],
  ['nor does the next one then, which the panel may refuse because of it', '404', 'silence', []],
  ['not when it plays all the same, as the last resort', '404', 'plays', ['b.mp4 failed', 'a.mp4 played']],
] as const)(
  'a version that can’t be decoded counts as a failure %s',
  async (_, next, lastResort, expected) => {
    const reports: string[] = [];
    const { engine, clock, start } = createTestPlayer({
      onAttempt: (variantId, { ok }) => reports.push(`${variantId} ${ok ? 'played' : 'failed'}`),
    });
    engine.answer = ({ url }) => {
      if (url.endsWith('b.mp4')) return next;
      // The first load of a.mp4 must not play, or it would add a "played" report of its own.
      return engine.loads.length > 1 ? lastResort : 'silence';
    };
    await start(film);
    engine.fail('undecodable');
    await clock.advance(3000);
    expect(reports).toEqual(expected);
  },
);

test('a last resort that can’t be decoded either ends in an error', async () => {
  const { player, engine, clock, start } = createTestPlayer();
  await start(film);
  for (let load = 0; load < 6; load++) {
    engine.fail('undecodable');
    await clock.advance(1100);
  }
  // The start makes one load and the six failures only five more, so repeated failures end in an
  // error and not in a load each time.
  expect([player.getState().status, engine.loads.length]).toEqual(['error', 6]);
});

describe('a pause', () => {
  test.each(['the button', 'the notification'])(
    'made with %s outlasts a reconnect, without a sound',
    async (origin) => {
      const { player, engine, clock, start } = createTestPlayer();
      await start(film);
      if (origin === 'the button') player.togglePause();
      else engine.pause();
      // The set keeps each distinct moment in the order first seen. A short "playing", or any
      // sound while the stream reopens, would show up as an extra entry.
      const moments = new Set<string>();
      player.subscribe(() => moments.add(`${player.getState().status}${engine.isAudible ? ' aloud' : ''}`));

      engine.fail();
      await clock.advance(500);
      // Changing the volume in the middle of the silent reopening must not bring the sound back.
      player.setVolume(0.8);
      await clock.advance(60_000);
      expect([...moments]).toEqual(['loading', 'paused']);
      // The silence is kept apart from the user's own mute, so muted stays false.
      expect([engine.loads.length, engine.isPlaying, player.getState().muted]).toEqual([2, false, false]);

      player.togglePause();
      expect(engine.isAudible).toBe(true);
    },
  );

  // A plain retry forgets the pause before it loads. With keepPause the stream reopens in silence
  // and is paused again once it plays.
  test.each([
    ['ends with a retry by hand', undefined, 'playing'],
    ['outlasts the retry that the network’s return brings', { keepPause: true }, 'paused'],
  ])('%s', async (_, options, status) => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(channel);
    player.togglePause();
    engine.answer = () => '404';
    engine.fail();
    await clock.advance(1000);

    engine.answer = () => 'plays';
    await player.retry(options);
    await clock.advance(100);
    expect([player.getState().status, engine.isAudible]).toEqual([status, status === 'playing']);
  });

  test.each<[string, (engine: ScriptedEngine) => void]>([
    ['plays', () => undefined],
    ['is paused', (engine) => engine.pause()],
    ['stalls', (engine) => engine.stall()],
    ['reconnects', (engine) => engine.fail()],
  ])('asked for while a channel %s silences it until it is resumed', async (_, befall) => {
    const { player, engine, clock, start } = createTestPlayer();
    await start(channel);
    befall(engine);
    // What a pause does depends on the status: a running stream is paused at once, a paused one is
    // left as it is, and one that is opening is silenced until it can be paused.
    player.pause();
    expect(engine.isAudible).toBe(false);
    let wasHeard = false;
    player.subscribe(() => {
      // Once true it stays true, so even a brief sound during the minute is caught.
      wasHeard ||= engine.isAudible;
    });
    await clock.advance(60_000);
    expect([player.getState().status, wasHeard]).toEqual(['paused', false]);

    player.togglePause();
    engine.recover();
    expect(engine.isAudible).toBe(true);
  });

  test('that a starved player reports by itself is still a stall', async () => {
    const { engine, clock, start } = createTestPlayer();
    await start(channel);
    engine.stall();
    engine.emit({ type: 'paused' });
    // The live stall limit of 8 s, then 0.6 s for the reconnect after 0.5 s to start playing. If
    // the "paused" event were believed, the stream would come back paused and this would fail.
    await clock.advance(8000 + 600);
    expect(engine.isAudible).toBe(true);
  });
});
