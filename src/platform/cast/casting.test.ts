/*
 * Tests casting from the phone to a receiver: a test acts on the player, the TV output or the fake
 * receiver, then checks what reached the others. `setUp` builds a fresh player for each test, but
 * the fake receiver is shared by the whole file and has to be reset in between. Time moves with a
 * driven clock, so a test has to `wait` before it can see an answer.
 */
import { receiver } from '@test/platform/native/react-native-google-cast';
import { DrivenClock } from '@test/support/driven-clock';
import { ANSWER_DELAY_MS, ScriptedEngine } from '@test/support/scripted-engine';
import { requestOf } from '@test/support/test-player';
import { NativeModules } from 'react-native';
import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { type PlayRequest, silentLogger } from '@/core/base';
import { type CastEvent, CastingEngine, castBlockedCopy, PlayerController } from '@/core/playback';
import { googleCast } from './google-cast';
import { createTvOutput } from './tv-output';
import { airplayOffer, tvCardCopy } from './tv-route';

vi.mock('react-native', () => ({ NativeModules: {} }));
// Vitest lifts these mocks above the imports, so `google-cast` already gets the fakes when it
// loads. The fake is imported inside the function because the file's own imports haven't run by
// then.
vi.mock('react-native-google-cast', () => import('@test/platform/native/react-native-google-cast'));

afterEach(receiver.reset);

const FILM = requestOf('movie', 'film', 'film.mp4');

/** The real controller, casting engine and port, between a scripted phone and the fake receiver. */
function setUp() {
  const clock = new DrivenClock();
  const phone = new ScriptedEngine(clock);
  const port = googleCast.createGoogleCastPort(silentLogger);
  // The port is null when the native module is missing. The assertion also narrows the type for
  // the lines below.
  expect.assert(port);
  // Takes this port's listeners off the shared receiver, or it would go on reacting during the
  // next test.
  onTestFinished(() => port.release());
  const casting = new CastingEngine(phone, port);
  const player = new PlayerController({
    engine: casting,
    timers: clock,
    now: clock.now,
    credentials: async () => null,
  });
  const events: CastEvent[] = [];
  // Subscribed before anything is awaited, so that finding a receiver that was already connected
  // isn't missed.
  port.subscribe((event) => events.push(event));
  const wait = (durationMs = ANSWER_DELAY_MS) => clock.advance(durationMs);
  return {
    phone,
    player,
    events,
    wait,
    tv: createTvOutput({ casting }),
    start(request: PlayRequest) {
      // Not awaited, since the clock first moves in the `wait` that follows.
      void player.play(request);
      return wait();
    },
    connect(name?: string) {
      receiver.connect(name);
      return wait();
    },
  };
}

test('a film goes on at the same minute on the receiver, and comes back from where it stopped there', async () => {
  const { phone, player, tv, start, connect, wait } = setUp();
  const routes: string[] = [];
  tv.watch(() => routes.push(tv.route().kind));
  tv.describeWith(() => ({ title: 'Film', subtitle: null, artworkUrl: 'http://tv.test/film.jpg' }));
  await start(FILM);
  phone.tick(600_000);

  await connect(' Salon ');
  // The phone's 600,000 ms become a start time of 600 seconds. Strict equality also refuses a key
  // set to undefined, so the null subtitle has to be left out altogether.
  expect(receiver.loads).toStrictEqual([
    {
      autoplay: true,
      startTime: 600,
      mediaInfo: {
        contentUrl: 'http://tv.test/film.mp4',
        contentType: 'video/mp4',
        streamType: 'buffered',
        metadata: { type: 'generic', title: 'Film', images: [{ url: 'http://tv.test/film.jpg' }] },
      },
    },
  ]);
  // The phone has let go of the film, and the spaces around the receiver's name are gone from the
  // heading.
  expect([phone.source, tvCardCopy(tv.route())?.heading]).toEqual([null, 'Lecture sur Salon']);
  receiver.tick(1200);
  expect(player.getState()).toMatchObject({
    status: 'playing',
    positionMs: 1_200_000,
    seekWindow: { endMs: 7_200_000 },
  });

  tv.stopCasting();
  await wait();
  // The phone starts again at the receiver's 1200 seconds, not at the 600 where it had left off.
  expect([phone.source?.startAtMs, phone.isAudible]).toEqual([1_200_000, true]);
  // Arrays have to match in length, so going there and back must not add a second attempt.
  expect(player.getState()).toMatchObject({ status: 'playing', attempts: [{ outcome: 'ok' }] });
  // Exactly one notice for each change of route: the progress on the receiver brings none.
  expect(routes).toEqual(['cast', 'here']);
});

test.each([
  ['comes back to the phone', false, 1_200_000, 'here'],
  ['stays there while the session may be resumed', true, undefined, 'cast'],
])('a film on a receiver that was lost %s', async (_, canResume, startAtMs, kind) => {
  const { phone, tv, start, connect, wait } = setUp();
  await connect('Salon');
  await start(FILM);
  receiver.tick(1200);
  // After a loss the port asks for the current session. If there still is one, it reports no
  // disconnection, so the phone gets no source and its start time is undefined.
  receiver.lose({ canResume });
  await wait();
  expect([phone.source?.startAtMs, tv.route().kind]).toEqual([startAtMs, kind]);
});

test('a film goes to the receiver from where it was just moved to, and stays muted', async () => {
  const { phone, player, start, connect } = setUp();
  await start(FILM);
  phone.tick(1000, 7_200_000);
  player.setMuted(true);
  // Made right before connecting, with no `wait` between. The receiver has to start at the 90
  // seconds asked for, not at the one second of the last tick.
  player.seek(90_000);
  await connect('Salon');
  expect([receiver.loads[0]?.startTime, receiver.isMuted]).toEqual([90, true]);
});

test('a paused film stays paused on the receiver', async () => {
  const { player, start, connect } = setUp();
  await start(FILM);
  // The load request says `autoplay: true`, so the pause has to be carried over to the receiver
  // separately. The last value checked makes sure that no muting is left behind.
  player.togglePause();
  await connect('Salon');
  expect([player.getState().status, receiver.playerState, receiver.isMuted]).toEqual([
    'paused',
    'paused',
    false,
  ]);
});

test('a pause and a jump made while the receiver opens a film hold once it plays', async () => {
  const { phone, player, start, connect, wait } = setUp();
  await start(FILM);
  phone.tick(1000, 7_200_000);
  // Keeps the film from opening until `open` is called, so the jump and the pause come before the
  // receiver can act on them.
  receiver.isSlow = true;
  await connect('Salon');
  player.seek(90_000);
  player.togglePause();
  receiver.open();
  await wait();
  expect([receiver.positionSec, receiver.playerState]).toEqual([90, 'paused']);
  expect(player.getState()).toMatchObject({ status: 'paused', positionMs: 90_000 });
  player.togglePause();
  expect(receiver.commands.at(-1)).toBe('play');
});

test('a film that was closed while the receiver opened it doesn’t play there', async () => {
  const { player, start, connect, wait } = setUp();
  receiver.isSlow = true;
  await connect('Salon');
  await start(FILM);
  // The receiver refuses to stop what it hasn't opened yet. The port remembers this in `isToStop`
  // and stops again once a status shows that the film is open.
  player.stop();
  receiver.open();
  await wait();
  expect(receiver.playerState).toBe('idle');
});

test('the controls drive the receiver, and its end is the film’s end', async () => {
  const { phone, player, start, connect, wait } = setUp();
  await connect('Salon');
  await start(FILM);
  player.seek(90_000);
  player.togglePause();
  await wait();
  // The port turns 90,000 ms into 90 seconds for the receiver.
  expect([receiver.commands.slice(-2), player.getState().status]).toEqual([['seek 90', 'pause'], 'paused']);
  receiver.report('playing');
  receiver.report('idle', 'finished');
  // A film that has ended shows as paused. The phone has loaded nothing, neither at the start, as
  // the receiver was already connected, nor after the end.
  expect([player.getState().status, phone.loads]).toEqual(['paused', []]);
});

test('a film that has ended on the receiver plays there again, from its start or from where it is moved to', async () => {
  const { player, start, connect, wait } = setUp();
  await connect('Salon');
  await start({ ...FILM, startAtMs: 60_000 });
  // The first round replays from the start, even though the film was opened at 60 seconds; the
  // second starts from the jump to 90. With the first load, that makes 60, 0 and 90.
  for (const movedToMs of [null, 90_000]) {
    receiver.report('idle', 'finished');
    if (movedToMs) player.seek(movedToMs);
    // Whatever changes on the receiver, its status still says that the film has ended.
    receiver.report('idle');
    // After the end this has to load the film anew, which is why each round adds to
    // `receiver.loads`.
    player.togglePause();
    await wait();
    expect(player.getState().status).toBe('playing');
  }
  expect(receiver.loads.map(({ startTime }) => startTime)).toEqual([60, 0, 90]);
});

test('a film that the receiver has let go of keeps its position and its length', async () => {
  const { player, start, connect } = setUp();
  await connect('Salon');
  await start(FILM);
  receiver.tick(7199);
  receiver.report('idle', 'finished');
  // Without a status, `castStatusEvents` gives an idle state at position 0. That must not replace
  // the 7199 seconds reached.
  receiver.reportNothing();
  expect(player.getState()).toMatchObject({ positionMs: 7_199_000, durationMs: 7_200_000 });
});

test('the late word that one film has stopped doesn’t move the next', async () => {
  const { player, start, connect } = setUp();
  await connect('Salon');
  await start(requestOf('movie', 'next', 'next.mp4'));
  // The figures are still those of the film before, near its end, while the next one is loading.
  receiver.positionSec = 7199;
  receiver.report('idle', 'cancelled');
  // A status without a named state counts as loading. The port ignores progress in that state, so
  // the tick below moves nothing.
  receiver.report(null);
  receiver.tick(7199);
  expect(player.getState().positionMs).toBe(0);
});

test.each(['finished', 'error'])(
  'how one film ended (%s) isn’t taken for the end of the next, which is still loading',
  async (idleReason) => {
    const { player, start, connect } = setUp();
    await connect('Salon');
    await start(FILM);
    // The port holds back an end or an error until the receiver has opened the latest media, so
    // this one can't be pinned on the next film.
    receiver.report('idle', idleReason);
    const statuses = new Set<string>();
    player.subscribe(() => statuses.add(player.getState().status));
    await start(requestOf('movie', 'next', 'next.mp4'));
    // A set keeps the order in which values first came, so this also shows that no other status
    // slipped in between.
    expect([...statuses]).toEqual(['loading', 'playing']);
  },
);

test('an MKV stays on the phone with its sentence, and the next channel goes to the receiver, live', async () => {
  const { phone, tv, start, connect } = setUp();
  await start(requestOf('movie', 'film', 'film.mkv'));
  await connect();
  // The receiver is connected but gets no load: the film goes on aloud on the phone, and the route
  // gives the reason.
  expect([receiver.loads, phone.isAudible, tv.route()]).toEqual([[], true, { kind: 'here', blocked: 'mkv' }]);
  expect(castBlockedCopy('mkv')).toBe('Ce film est au format MKV, que Chromecast ne sait pas lire');

  // The address asked for ends in .ts, but the receiver has to get the channel's .m3u8 playlist.
  await start(requestOf('live', 'channel', 'live/ana/secret/7.ts'));
  const mediaInfo = {
    contentUrl: 'http://tv.test/live/ana/secret/7.m3u8',
    contentType: 'application/x-mpegURL',
    streamType: 'live',
  };
  // Strict equality proves that a live load has no `startTime` key at all, not even an undefined
  // one.
  expect(receiver.loads).toStrictEqual([{ autoplay: true, mediaInfo }]);
  expect(tvCardCopy(tv.route())?.heading).toBe('Lecture sur Chromecast');

  await start(requestOf('movie', 'other', 'other.avi'));
  // A film that can't be cast must also end the channel that is still playing on the receiver.
  expect([receiver.commands.at(-1), phone.isAudible, tv.route()]).toEqual([
    'stop',
    true,
    { kind: 'here', blocked: 'stream' },
  ]);
});

test('a refused load is a network failure, told without the password', async () => {
  const { player, events, start, connect } = setUp();
  await connect('Salon');
  receiver.refusal = 'Cannot load http://tv.test/movie/ana/secret/1.mp4';
  await start(FILM);
  expect(player.getState().attempts).toMatchObject([{ outcome: 'network' }]);
  // The port redacts the message before it emits it, so both the user name and the password are
  // masked.
  expect(events).toContainEqual({ type: 'error', detail: 'Cannot load http://tv.test/movie/•••/•••/1.mp4' });
});

test('a receiver that was connected before the app started is found, and says nothing while idle', async () => {
  // Connected before the port exists, so no session event will announce it; the port has to ask
  // for the current session itself.
  receiver.connect('Salon');
  const { events, wait } = setUp();
  await wait();
  // Dropped, as the port's state is still idle. The 3 seconds first show in the buffering status
  // below, and the later -1 is raised to 0.
  receiver.tick(3);
  receiver.report('buffering');
  receiver.tick(-1);
  expect(events).toEqual([
    { type: 'connected', deviceName: 'Salon' },
    { type: 'status', state: 'buffering', positionMs: 3000, durationMs: 7_200_000 },
    { type: 'status', state: 'buffering', positionMs: 0, durationMs: 7_200_000 },
  ]);
});

test('without the native module there is no port, and no button', () => {
  const { RNGCSessionManager } = NativeModules;
  NativeModules.RNGCSessionManager = undefined;
  // `NativeModules` is one object for the whole file, so the module has to be put back even if the
  // test fails.
  onTestFinished(() => void Object.assign(NativeModules, { RNGCSessionManager }));
  expect(googleCast.createGoogleCastPort(silentLogger)).toBeNull();
  expect(createTvOutput({ casting: null, CastButton: googleCast.GoogleCastButton }).CastButton).toBeNull();
});

// The picker goes with "avplayer", as long as nothing is being cast. With "vlc", the offer is to
// change players, where that is possible.
test.each([
  [null, true, false, null],
  ['avplayer', false, true, null],
  ['avplayer', false, false, 'picker'],
  ['vlc', true, false, 'apple-player'],
  ['vlc', false, false, null],
])(
  'player %s, able to switch %s, casting %s: AirPlay offers %s',
  (player, canSwitchPlayer, casting, offer) => {
    expect(airplayOffer({ player, canSwitchPlayer, casting })).toBe(offer);
  },
);
