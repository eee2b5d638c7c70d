/*
 * Runs the player inside the whole app and checks what it asks of the phone: to keep the screen
 * on, to turn, to hide the navigation bar and to float the picture. The native modules are mocks
 * whose calls tell the state, and clips become ready without any stream. A local server gives the
 * playlist that the first run adds as a source. The second test checks that a screen reader holds
 * back the hero and the hiding of the controls.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, jest, test } from '@jest/globals';
import { receiver } from '@test/platform/native/react-native-google-cast';
import { ClipPlayer } from '@test/platform/native/video-player';
import { act, screen, waitFor } from '@testing-library/react-native';
import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import { NavigationBar } from 'expo-navigation-bar';
import { lockPlatformAsync, unlockAsync } from 'expo-screen-orientation';
import { AccessibilityInfo, AppState } from 'react-native';
import { launch, open, PATIENT, passFirstRun, press, settle } from './support/phone';

jest.mock('expo-keep-awake', () => ({
  activateKeepAwakeAsync: jest.fn(async () => undefined),
  deactivateKeepAwake: jest.fn(async () => undefined),
}));
// Draws nothing, but records the props of each render, so the last call holds what the app wants
// of the bar now.
jest.mock('expo-navigation-bar', () => ({ NavigationBar: jest.fn(() => null) }));
jest.mock('expo-screen-orientation', () => ({
  lockPlatformAsync: jest.fn(async () => undefined),
  unlockAsync: jest.fn(async () => undefined),
}));

// A receiver is given no loopback address, so the stand-in provider's streams won't do.
const PLAYLIST = `#EXTM3U
#EXTINF:-1 group-title="FR | TNT",FR| TF1
http://tv.test/tf1.m3u8
#EXTINF:-1 group-title="FR | FILMS" tvg-logo="http://tv.test/1.jpg",FR - Le Phare (2020)
http://tv.test/movie/1.mp4
#EXTINF:-1 group-title="FR | FILMS" tvg-logo="http://tv.test/2.jpg",FR - La Digue (2021)
http://tv.test/movie/2.mp4
`;
const provider = createServer((_, response) => response.end(PLAYLIST));

beforeAll(async () => {
  await once(provider.listen(0, '127.0.0.1'), 'listening');
  // Port 0 lets the system choose a free port, so the address is known only once the server
  // listens. `passFirstRun` types it in later, in place of the one that `run.mts` passes on.
  process.env.IVRO_TEST_PLAYLIST = `http://127.0.0.1:${(provider.address() as AddressInfo).port}/tv.m3u`;
  // Any address plays at once, and never ends.
  jest.spyOn(ClipPlayer.prototype, 'replaceAsync').mockImplementation(async function (
    this: ClipPlayer,
    source,
  ) {
    this.take(source);
    this.duration = Number.POSITIVE_INFINITY;
    // Ready in a later turn, once `replaceAsync` has returned. A clip without a source never gets
    // ready here.
    if (source) setTimeout(() => this.getReady());
  });
});
afterAll(() => void provider.close());

const videoView = () => screen.getByTestId('video-view', { includeHiddenElements: true });
const opensPictureInPicture = () => videoView().props.startsPictureInPictureAutomatically;
const callsOf = (native: unknown) => (native as jest.Mock).mock.calls.length;
/**
 * Compares totals, as the mocks keep no state: two activations and one release mean on, two and
 * two mean off. This holds as long as the app releases once for each activation.
 */
const isScreenKeptOn = () => callsOf(activateKeepAwakeAsync) > callsOf(deactivateKeepAwake);
const turnsWithPhone = () => callsOf(lockPlatformAsync) > callsOf(unlockAsync);

/**
 * The three are compared together, so a pass means that they held at the same moment.
 */
const expectPhone = (state: { isAwake: boolean; turns: boolean; floats: boolean }) =>
  waitFor(() => {
    expect({ isAwake: isScreenKeptOn(), turns: turnsWithPhone(), floats: opensPictureInPicture() }).toEqual(
      state,
    );
  }, PATIENT);

test('the screen stays on, turns and floats only for a picture that plays on the phone', async () => {
  await launch();
  await passFirstRun();
  // Kept for the last line, which checks that opening, casting, reducing and closing all leave
  // this very view in place.
  const mounted = videoView();
  await expectPhone({ isAwake: false, turns: false, floats: false });
  expect(jest.mocked(NavigationBar).mock.lastCall?.[0]).toEqual({ style: 'light' });

  await open('/ouvrir?chaine=TF1');
  await expectPhone({ isAwake: true, turns: true, floats: true });
  expect(jest.mocked(NavigationBar).mock.lastCall?.[0]).toEqual({ hidden: true });
  expect(screen.getByLabelText('Diffuser sur Chromecast')).toBeTruthy();

  // The picture now plays elsewhere: the phone may sleep and has nothing to float, but the
  // player's page still turns.
  await act(async () => receiver.connect('Salon'));
  await screen.findByText('Lecture sur Salon', {}, PATIENT);
  expect(receiver.loads[0]?.mediaInfo?.metadata).toMatchObject({ title: 'TF1' });
  await expectPhone({ isAwake: false, turns: true, floats: false });
  await press('Reprendre ici');
  await expectPhone({ isAwake: true, turns: true, floats: true });

  // The same event ends picture-in-picture in two ways. With the app active, playback goes on; in
  // the background, it stops. The state is therefore set before the event is sent.
  for (const [appState, isPlaying] of [
    ['active', true],
    ['background', false],
  ] as const) {
    Object.assign(AppState, { currentState: appState });
    await act(async () => videoView().props.onPictureInPictureStop());
    // `expectPhone` passes at the first match, and with the app active the expected state already
    // holds. Without this wait, a pause that comes a little late would go unseen.
    await act(() => new Promise((resolve) => setTimeout(resolve, 1500)));
    await expectPhone({ isAwake: isPlaying, turns: true, floats: isPlaying });
  }
  await press('Lecture');
  await expectPhone({ isAwake: true, turns: true, floats: true });

  // The reduced player still plays, so only the turning ends. Closing it ends the rest.
  await press('Réduire (Échap)');
  await expectPhone({ isAwake: true, turns: false, floats: true });
  await press('Fermer la lecture');
  await expectPhone({ isAwake: false, turns: false, floats: false });
  expect(videoView()).toBe(mounted);
});

test('with a screen reader on, neither the hero moves on nor do the controls hide', async () => {
  jest.spyOn(AccessibilityInfo, 'isScreenReaderEnabled').mockResolvedValue(true);
  // Only watches: the listeners are still added, and the test can call them later.
  const follow = jest.spyOn(AccessibilityInfo, 'addEventListener');
  // In short turns, as what comes due in one is only drawn at its end.
  async function wait(ms: number): Promise<void> {
    // A turn of `settle` takes about 300 ms, so 9000 ms makes some 30 turns. The last one may run
    // past the end.
    for (const end = Date.now() + ms; Date.now() < end; ) await settle();
  }
  await launch();
  await passFirstRun();
  await screen.findByRole('tab', { name: 'Titre 1 sur 2', selected: true }, PATIENT);
  await wait(9000);
  expect(screen.getByRole('tab', { name: 'Titre 1 sur 2' })).toBeSelected();

  await open('/ouvrir?chaine=TF1');
  await screen.findByLabelText('Réduire (Échap)', {}, PATIENT);
  await wait(6000);
  expect(screen.queryByLabelText('Réduire (Échap)')).not.toBeNull();
  await act(async () => {
    for (const [event, listener] of follow.mock.calls) {
      if (event === 'screenReaderChanged') (listener as (isOn: boolean) => void)(false);
    }
  });
  // The same 6 seconds now hide the controls, which shows that the wait above was long enough to
  // mean something.
  await wait(6000);
  expect(screen.queryByLabelText('Réduire (Échap)')).toBeNull();
});
