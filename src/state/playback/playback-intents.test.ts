/*
 * Drives the intents with a real player, zap service and adult lock on a clock that the tests move
 * by hand, while requests, downloads and lists are stubs that answer after a set delay. Most tests
 * start one intent, let some time pass, slip in another and then compare what the player was asked
 * to play. The groups cover intents that overtake each other, the zap list and its steps, the
 * adult lock, and the messages shown when a start fails.
 */
import { settle } from '@test/support/driven-clock';
import { channelRow } from '@test/support/store-rows';
import { createTestPlayer, requestOf, variantAt } from '@test/support/test-player';
import { describe, expect, test, vi } from 'vitest';
import { LOCAL_SOURCE_ID, MINUTE_MS, type PlayRequest, silentLogger } from '@/core/base';
import { AdultLock, memorySecretStore } from '@/core/device';
import type { DecoratedChannel, OnAirPick } from '@/core/library';
import { ZapService } from '@/core/playback';
import { PlaybackIntents } from './playback-intents';
import { type ZapPreviewEvent, zapPreviewBus } from './zap-preview';

const NOT_STARTED = 'La lecture n’a pas pu démarrer. Réessayez.';
const STEP_MS = 50;
/**
 * Must outlast a whole start with its 50 ms steps, and the pause before a zap opens. The films
 * that take 5000 ms are meant to stay unanswered within it.
 */
const LONG_ENOUGH_MS = 1000;
const [A, B, C, D] = [channel('a'), channel('b'), channel('c'), channel('d')];
const FILM = requestOf('movie', 'film', 'film.mp4');

/**
 * A channel with an empty guide that is neither a favourite nor adult; the adult tests override
 * that flag.
 */
function channel(id: string): DecoratedChannel {
  const guide = { epgChannelId: null, epgMatch: null, now: null, next: null };
  return { ...channelRow(id), ...guide, name: id, firstSeenAt: null, favorite: false };
}

/** Every step of a start takes `STEP_MS`, so that a test can slip another intent in after each. */
function setUp({ onAir = [B, C], onAirMs = 10, unreliable = '', downloaded = '' } = {}) {
  // The player, the stubs, the adult lock and the intents share this one clock, so nothing moves
  // until a test advances it.
  const { clock, player, engine } = createTestPlayer();
  const later = <T>(value: T, ms = STEP_MS) => new Promise<T>((give) => clock.after(ms, () => give(value)));
  const play = vi.spyOn(player, 'play');
  const picks: OnAirPick[] = onAir.map((channel) => ({ channel, program: null, reason: '' }));
  const requestFor = vi.fn(({ id }: { id: string }) => later(requestOf('live', id, `${id}.m3u8`)));
  const yieldToPlayback = vi.fn(() => later(undefined));
  const findDownload = (request: PlayRequest) =>
    later(
      request.item.id === downloaded
        ? { ...request, variants: [variantAt('f.mp4', LOCAL_SOURCE_ID)] }
        : request,
    );
  // Collects each text, so a test can tell one message from the same message shown twice.
  const errors: string[] = [];
  const onZapped = vi.fn();
  const adult = new AdultLock({ secrets: memorySecretStore(), now: clock.now });
  const intents = new PlaybackIntents({
    player,
    playback: { requestFor },
    downloads: { yieldToPlayback },
    findDownload,
    adult,
    online: { get: () => true },
    library: { liveChannels: () => later([D, A]) },
    zapService: new ZapService({
      library: { onAirForYou: () => later(picks, onAirMs) },
      // Scores one channel 0 and gives the others no score.
      reliability: async () => new Map([[unreliable, 0]]),
    }),
    now: clock.now,
    timers: clock,
    logger: silentLogger,
    showError: (text) => errors.push(text),
    onZapped,
  });
  return {
    ...{ intents, adult, clock, player, engine, later, requestFor, yieldToPlayback, errors, onZapped },
    wait: () => clock.advance(LONG_ENOUGH_MS),
    // Lists what the player was asked to play, so a channel whose stream then fails is in it too.
    started: () => play.mock.calls.map(([{ item }]) => item.id),
    // Reads the list at the moment of the call, which lets a test look before and after the lock
    // closes.
    zapIds: () => intents.zapList.get().map(({ id }) => id),
  };
}

describe('only the newest intent goes on', () => {
  // The gaps fall into the first, second and third step of 50 ms, so the film is overtaken at a
  // different point each time. It must then answer false, show no error and leave the channel's
  // list alone.
  test.each([10, 60, 110])(
    'a film tapped %i ms before a channel neither plays nor clears its list',
    async (gapMs) => {
      const { intents, clock, later, wait, started, zapIds, errors } = setUp();
      const film = intents.playVod(later(FILM));
      await clock.advance(gapMs);
      void intents.playChannel(A, [A, B]);
      await wait();
      expect([await film, started(), zapIds(), errors]).toEqual([false, ['a'], ['a', 'b'], []]);
    },
  );

  // The film plays first, so that there is a player to close. The channel is still being prepared
  // at 10 and at 60 ms, and the stop must end that too.
  test.each([10, 60])(
    'a channel being prepared for %i ms doesn’t start once the player is closed',
    async (gapMs) => {
      const { intents, clock, player, wait, started } = setUp();
      void intents.playRequest(FILM);
      await wait();
      void intents.playChannel(A);
      await clock.advance(gapMs);
      player.stop();
      await wait();
      expect([started(), player.getState().status]).toEqual([['film'], 'idle']);
    },
  );

  // Closing has to cancel the zap whether it is still pausing or already preparing its channel, so
  // only the first channel was ever played.
  test.each([100, 230, 280])('a zap made %i ms before closing opens nothing', async (gapMs) => {
    const { intents, clock, player, wait, started } = setUp();
    void intents.playChannel(A, [A, B]);
    await wait();
    intents.zap(1);
    await clock.advance(gapMs);
    player.stop();
    await wait();
    expect(started()).toEqual(['a']);
  });

  // The film needs 500 ms for its request alone, longer than a zap takes to open. That b never
  // starts shows that the tap itself cancels the zap, not the film's arrival.
  test('a zap gives way to a film tapped after it', async () => {
    const { intents, later, wait, started } = setUp();
    void intents.playChannel(A, [A, B]);
    await wait();
    intents.zap(1);
    void intents.playVod(later(FILM, 500));
    await wait();
    expect(started()).toEqual(['a', 'film']);
  });

  // The film stays unanswered for 5000 ms, so it never starts here. The steps go from b to c and
  // back to b, which must open although its first zap was cancelled.
  test('a channel whose zap a film overtook opens when the user zaps back to it before the film', async () => {
    const { intents, clock, later, wait, started } = setUp();
    void intents.playChannel(A, [A, B, C]);
    await wait();
    intents.zap(1);
    void intents.playVod(later(FILM, 5000));
    await clock.advance(300);
    intents.zap(1);
    intents.zap(-1);
    await wait();
    expect(started()).toEqual(['a', 'b']);
  });

  // The list is due at 400 ms, but the film is tapped at 200. The film isn't ready by the end, so
  // a is still the channel playing when the list arrives, and yet the list stays empty.
  test('a zap list that comes late is dropped, even when its channel is still the one playing', async () => {
    const { intents, clock, later, wait, zapIds } = setUp({ onAirMs: 400 });
    void intents.playChannel(A);
    await clock.advance(200);
    void intents.playVod(later(FILM, 5000));
    await wait();
    expect(zapIds()).toEqual([]);
  });

  // Both steps come before a has started, and together they lead back to it. The return must not
  // cancel the preparation that is under way.
  test('zapping away and back while the first channel is being prepared still starts it', async () => {
    const { intents, wait, started } = setUp();
    void intents.playChannel(A, [A, B]);
    intents.zap(1);
    intents.zap(-1);
    await wait();
    expect(started()).toEqual(['a']);
  });

  // The request for b takes 500 ms, so it is still open when the user returns at 300 ms. By then a
  // has had its 100 ms request, and must not be played a second time.
  test('and starts it once when the channel in between had begun to open', async () => {
    const { intents, clock, later, wait, started, requestFor } = setUp();
    requestFor.mockImplementation(({ id }) =>
      later(requestOf('live', id, `${id}.m3u8`), id === 'a' ? 100 : 500),
    );
    void intents.playChannel(A, [A, B]);
    intents.zap(1);
    await clock.advance(300);
    intents.zap(-1);
    await wait();
    expect(started()).toEqual(['a']);
  });
});

describe('zapping', () => {
  // In the first case the playing channel goes in front of b and c. In the second it is the only
  // one on air, so the stub's category, d and a, takes over. The early zap finds no list yet and
  // must do no harm.
  test.each([
    ['what is on air, though it answers before the channel starts', [B, C], ['a', 'b', 'c']],
    ['the channel’s category when nothing else is on air', [A], ['d', 'a']],
  ])('without a list, goes through %s', async (_, onAir, expected) => {
    const { intents, wait, zapIds } = setUp({ onAir });
    void intents.playChannel(A);
    intents.zap(1);
    expect(zapIds()).toEqual([]);
    await wait();
    expect(zapIds()).toEqual(expected);
  });

  // The second call brings no list of its own, but d is in the one held, so that one stays.
  test('keeps its list for another channel of that list', async () => {
    const { intents, zapIds } = setUp();
    void intents.playChannel(A, [A, D]);
    void intents.playChannel(D);
    expect(zapIds()).toEqual(['a', 'd']);
  });

  // From a, the first step passes over b, which has a score of 0, and lands on c with one skipped.
  // The second comes 219 ms later, before c was requested, so a and d are the only channels ever
  // asked for.
  test('previews each step, skips an unreliable channel and opens only the last, in the mini bar', async () => {
    const { intents, clock, player, wait, requestFor, onZapped } = setUp({ unreliable: 'b' });
    const previews: ZapPreviewEvent[] = [];
    const stopListening = zapPreviewBus.subscribe((preview) => previews.push(preview));
    void intents.playChannel(A, [A, B, C, D]);
    await wait();
    player.setPresentation('mini');
    intents.zap(1);
    await clock.advance(219);
    intents.zap(1);
    await wait();
    // The bus is shared by the whole module, so the listener has to be removed.
    stopListening();

    expect(previews).toMatchObject([
      { id: 1, name: 'c', skipped: 1 },
      { id: 2, name: 'd', skipped: 0 },
    ]);
    expect(onZapped).toHaveBeenCalledTimes(2);
    expect(requestFor.mock.calls.map(([{ id }]) => id)).toEqual(['a', 'd']);
    expect(player.getState()).toMatchObject({ item: { id: 'd' }, presentation: 'mini' });
  });

  // The stream of b answers 404. One step forward leads to c, and the step back then passes over b
  // to a.
  test('steps over a channel that has just failed', async () => {
    const { intents, engine, wait, started } = setUp();
    engine.answer = ({ url }) => (url.includes('b.') ? '404' : 'plays');
    void intents.playChannel(B, [A, B, C]);
    await wait();
    for (const step of [1, -1] as const) {
      intents.zap(step);
      await wait();
    }
    expect(started()).toEqual(['b', 'c', 'a']);
  });
});

// The list is read twice without a new channel in between, so it has to follow the lock by itself:
// x and y go, while a and b keep their order.
test('zapping leaves the adult channels out once the lock closes', async () => {
  const { intents, adult, wait, zapIds } = setUp();
  const [x, y] = [
    { ...channel('x'), adult: true },
    { ...channel('y'), adult: true },
  ];
  adult.openFor(5);
  void intents.playChannel(x, [x, A, y, B]);
  await wait();
  expect(zapIds()).toEqual(['x', 'a', 'y', 'b']);
  adult.lock();
  expect(zapIds()).toEqual(['a', 'b']);
});

// The unlock runs out after a minute while x goes on playing. The list that came with x gives way
// to what is on air, and one step forward leads to b.
test('a locked channel that outlives its unlock can be left for what is on air', async () => {
  const { intents, adult, clock, wait, zapIds, started } = setUp();
  const x = { ...channel('x'), adult: true };
  adult.openFor(1);
  void intents.playChannel(x, [x, { ...channel('y'), adult: true }, A]);
  await clock.advance(MINUTE_MS);
  adult.consumeExpired();
  await wait();
  expect(zapIds()).toEqual(['b', 'c']);
  intents.zap(1);
  await wait();
  expect(started()).toEqual(['x', 'b']);
});

test('a downloaded film plays without pausing the downloads, and ends the zapping', async () => {
  const { intents, wait, zapIds, yieldToPlayback } = setUp({ downloaded: 'film' });
  void intents.playChannel(A, [A, B]);
  await wait();
  // Forgets the calls made for the channel, so that the empty list at the end speaks for the film
  // alone.
  yieldToPlayback.mockClear();
  const film = intents.playRequest(FILM);
  await wait();
  expect([await film, zapIds(), yieldToPlayback.mock.calls]).toEqual([true, [], []]);
});

describe('a start that fails says so, once', () => {
  // A missing request and one without variants share a message, as there is nothing to play in
  // either case; a rejected request gets the general one. The promise resolves to false each time
  // instead of rejecting.
  test.each([
    ['no request', async () => null, 'Aucune source ne propose ce titre pour le moment.'],
    ['no variant', async () => requestOf('movie', 'x'), 'Aucune source ne propose ce titre pour le moment.'],
    ['a request that fails', () => Promise.reject(new Error('locked')), NOT_STARTED],
  ])('for a film with %s', async (_, request, text) => {
    const { intents, wait, errors, started } = setUp();
    const film = intents.playVod(request());
    await wait();
    expect([await film, errors, started()]).toEqual([false, [text], []]);
  });

  // The caller's text replaces both messages, whether the request is empty or fails.
  test.each([
    ['gone', async () => null],
    ['unreadable', () => Promise.reject(new Error('locked'))],
  ])('for a replay that is %s, in its own words', async (_, request) => {
    const { intents, wait, errors } = setUp();
    void intents.playVod(request(), 'Trop tard.');
    await wait();
    expect(errors).toEqual(['Trop tard.']);
  });

  // A failed channel shows its message and also rejects towards the caller. The zap has no caller
  // to tell, so it only adds the second message.
  test('for a channel, whose caller hears of it too, and for a zap', async () => {
    const { intents, wait, errors, requestFor } = setUp();
    requestFor.mockRejectedValue(new Error('locked'));
    await expect(intents.playChannel(A, [A, B])).rejects.toThrow('locked');
    intents.zap(1);
    await wait();
    expect(errors).toEqual([NOT_STARTED, NOT_STARTED]);
  });

  // The channel is tapped before the film's rejection is handled, so that failure belongs to an
  // intent that no longer counts.
  test('but not once the user has moved on', async () => {
    const { intents, errors } = setUp();
    void intents.playVod(Promise.reject(new Error('locked')));
    void intents.playChannel(A, [A, B]);
    await settle();
    expect(errors).toEqual([]);
  });
});
