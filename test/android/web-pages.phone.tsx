// Gives lists a size, without which they draw no row.
import '@shopify/flash-list/jestSetup';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { expect, jest, test } from '@jest/globals';
import { type WebView, webViews } from '@test/platform/native/react-native-webview';
import { storage } from '@test/platform/native/storage';
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { setItemAsync } from 'expo-secure-store';
import { Alert, AppState, BackHandler } from 'react-native';
import { AI_ENDPOINT_SECRET_KEY } from '@/core/device';
import { door } from '@/state';
import { launch, open, PATIENT, passFirstRun, press } from './support/phone';

const STORE_LINK = 'market://details?id=app';
const SERVICE_FAILED = 'Ce service n’a pas pu s’afficher.';

/**
 * Throws unless exactly one web view is mounted, so a step can't act on a page that should have
 * closed.
 */
function view(): WebView {
  const [only, ...others] = webViews;
  if (!only || others.length > 0) throw new Error(`${webViews.length} web views`);
  return only;
}

const inPage = (action: (page: WebView) => void) => act(async () => action(view()));
const expectClosed = () => waitFor(() => expect(webViews.length).toBe(0), PATIENT);

/** Returns how to press Android's back button, which goes to the newest listener. */
function takeBackButton(): () => Promise<void> {
  // A set keeps the order of insertion, so its last listener is the newest one still there. Each
  // call wraps the handler anew, so a handler added twice counts twice and is removed one at a
  // time.
  const listeners = new Set<() => unknown>();
  jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_name, handler) => {
    const listener = () => handler({ type: 'hardwareBackPress', timeStamp: 0 });
    listeners.add(listener);
    return { remove: () => void listeners.delete(listener) };
  });
  return () => act(async () => void [...listeners].at(-1)?.());
}

async function openLeadStory(): Promise<void> {
  await open('/actus');
  await fireEvent.press(await screen.findByRole('link', { name: /^En direct, / }, PATIENT));
}

function storedAds(): unknown {
  // Reads the app's database file itself, to see what was saved rather than what the screen shows.
  // Before the first save there is no row and the result is undefined, so the caller has to wait
  // for the value.
  const database = new DatabaseSync(join(storage.root, 'ivro.db'), { readOnly: true });
  const row = database.prepare(`SELECT value ->> 'total' AS total FROM kv WHERE key = 'rewards.ads'`).get();
  database.close();
  return row?.total;
}

// Makes three visits to the same service, each with another end: the back button, a message from
// the page, and `door.enter`. Each must leave no web view behind, as `view` accepts only one.
test('a partner service stays inside the app, whatever its pages do', async () => {
  const pressBack = takeBackButton();
  await launch();
  await passFirstRun();
  await open('/service/netflix');
  await press('Ouvrir dans Ivro');
  // The first page is shown as soon as it can be read: its last picture may never come.
  expect(screen.getByLabelText('Chargement')).toBeTruthy();
  await inPage((page) => page.post('ivro-shows-page'));
  expect(screen.queryByLabelText('Chargement')).toBeNull();
  await inPage((page) => page.load());
  // The address that going back and trying again must both lead to.
  const start = view().url;

  await inPage((page) => page.follow('https://help.netflix.com/fr'));
  expect(screen.getByText('help.netflix.com')).toBeTruthy();
  // The store's link is no web page, so the view stays where it was.
  await inPage((page) => page.follow(STORE_LINK));
  expect(view().url).toBe('https://help.netflix.com/fr');
  // The same link, when Android didn't wait for the refusal.
  await inPage((page) => page.fail(STORE_LINK));
  expect([view().url, screen.queryByText(SERVICE_FAILED)]).toEqual(['https://help.netflix.com/fr', null]);
  await press('Actualiser la page');
  expect(view().reloads).toBe(1);

  await inPage((page) => page.post('ivro-shows-video'));
  await pressBack();
  // While a video fills the screen, the first press runs one script in the page and leaves the
  // address alone.
  expect([view().url, view().ran.length]).toEqual(['https://help.netflix.com/fr', 1]);
  // A page that fills the screen again at once can't hold the user.
  await inPage((page) => page.post('ivro-shows-video'));
  await pressBack();
  // The second press goes back a page although the video was announced again. The third finds no
  // earlier page and closes the service.
  expect(view().url).toBe(start);
  await pressBack();
  await expectClosed();

  await press('Ouvrir dans Ivro');
  await inPage((page) => page.load());
  // An address of the service itself that fails does show the error, unlike the store's link
  // above.
  await inPage((page) => page.fail('https://www.netflix.com/panne'));
  expect(screen.getByText(SERVICE_FAILED)).toBeTruthy();
  await press('Réessayer');
  await inPage((page) => page.load());
  expect(view().url).toBe(start);
  await inPage((page) => page.post('ivro-close'));
  await expectClosed();

  await press('Ouvrir dans Ivro');
  expect(webViews).toHaveLength(1);
  await act(() => door.enter());
  await expectClosed();
});

test('the reader counts ads, asks before another site and survives a crash', async () => {
  const pressBack = takeBackButton();
  const dialog = jest.spyOn(Alert, 'alert');
  // The buttons are the third argument of `Alert.alert`. If none has this label nothing is
  // pressed, and it is a later check that fails.
  const answer = (label: string) =>
    act(async () => dialog.mock.lastCall?.[2]?.find(({ text }) => text === label)?.onPress?.());
  // All counts are sent within one `act`, so the screen is read only after the last.
  const post = (...counts: number[]) =>
    inPage((page) => counts.map((count) => page.post(`ivro-ads:${count}`)));
  AppState.currentState = 'active';
  await setItemAsync(AI_ENDPOINT_SECRET_KEY, process.env.IVRO_TEST_CLOUD);
  await launch();
  await passFirstRun();
  await openLeadStory();
  const { source, incognito, injectedJavaScriptBeforeContentLoaded: script } = view().props;
  // The module's private mode would sign the user out of the partner services.
  expect([incognito, script]).toEqual([undefined, expect.stringContaining('ivro-ads:')]);

  await inPage((page) => page.load('https://www.relais.example/a'));
  // The three messages come to 3 ads, however large the last number is.
  await post(1, 2, 5000);
  expect(screen.getByText('relais.example  ·  3 pubs')).toBeTruthy();
  await inPage((page) => page.follow('https://relais.example/b'));
  // The label starts again with each page, but the saved total goes on: 3 and 1 make 4.
  await post(1);
  expect(screen.getByText('relais.example  ·  1 pub')).toBeTruthy();
  await waitFor(() => expect(storedAds()).toBe(4), PATIENT);
  expect(dialog).not.toHaveBeenCalled();

  await inPage((page) => page.follow('https://www.ailleurs.example/'));
  expect(dialog.mock.lastCall?.slice(0, 2)).toEqual([
    'Ouvrir ce lien ?',
    'Il mène vers ailleurs.example, un autre site.',
  ]);
  await answer('Annuler');
  expect(view().url).toBe('https://relais.example/b');
  // After a redirect and a refusal, the label still shows the article's site and its count.
  await inPage((page) => page.redirect('https://www.ailleurs.example/'));
  await answer('Annuler');
  expect(screen.getByText('relais.example  ·  1 pub')).toBeTruthy();
  await inPage((page) => page.follow('https://www.ailleurs.example/'));
  await answer('Ouvrir');
  // Only the answer `Ouvrir` lets the view move on to the other site.
  await inPage((page) => page.load());
  expect(view().url).toBe('https://www.ailleurs.example/');
  expect(screen.getByText('ailleurs.example')).toBeTruthy();

  await inPage((page) => page.crash());
  expect(screen.getByText('L’article n’a pas pu s’afficher.')).toBeTruthy();
  await press('Réessayer');
  // Trying again starts from the article's first source, not from the site that was open at the
  // crash.
  expect(view().props.source).toEqual(source);
  // A page that can be read may wait for its last picture for ever.
  await inPage((page) => page.post('ivro-shows-page'));
  // This page has not reported that it finished loading. Being readable and touched is enough for
  // its links to bring up the question.
  await fireEvent(screen.getByLabelText(view().props.accessibilityLabel ?? ''), 'touchStart');
  await inPage((page) => page.follow('https://www.encore-ailleurs.example/'));
  expect(dialog.mock.lastCall?.[1]).toBe('Il mène vers encore-ailleurs.example, un autre site.');
  await answer('Annuler');
  await pressBack();
  await expectClosed();

  await open('/settings');
  // Ads were counted until now, so this press turns the blocking off.
  await fireEvent.press(await screen.findByRole('switch', { name: 'Bloquer les publicités' }, PATIENT));
  await openLeadStory();
  // Without blocking, the script put into the page no longer holds the part that reports ads.
  expect(view().props.injectedJavaScriptBeforeContentLoaded).not.toContain('ivro-ads:');
  await inPage((page) => page.load('https://relais.example/a'));
  // A count that arrives all the same is ignored: the label shows the site alone.
  await post(1);
  expect(screen.getByText('relais.example')).toBeTruthy();
});
