/*
 * Runs the script injected into web views in a real Chromium and checks the messages it posts to
 * the app. The page under test has an image that never arrives and a frame from another origin
 * with a video, so the script must report the page as readable before it has loaded, then follow
 * the video into full screen and out again.
 */
import { startStandIns } from '@test/stand-ins';
import { tempFolder } from '@test/support/temp-folder';
import { expect, onTestFinished, test } from 'vitest';
import { LEAVE_FULL_SCREEN, REPORT_VIEW, SHOWS_PAGE, SHOWS_VIDEO } from '@/platform/web-view/page-scripts';
import { launchChromium } from './support/browser';

const PLAYER = `<!doctype html><video></video><button onclick="document.querySelector('video').requestFullscreen()">
  Plein écran</button>`;

test('a page says that it can be read before its last picture comes, and when a frame’s video fills the screen', async () => {
  using profile = tempFolder();
  const site = await startStandIns({ entries: 5 });
  onTestFinished(() => site.close());
  // Same server under another host name, so the browser treats the frame as cross-origin and the
  // outer page can't look inside it.
  const player = site.serve('/player', PLAYER, 'text/html').replace('127.0.0.1', 'localhost');
  site.serve(
    '/page',
    `<!doctype html><img src="/never"><iframe allowfullscreen src="${player}">`,
    'text/html',
  );

  const browser = await launchChromium(profile.path, {});
  onTestFinished(() => browser.close());
  // A handler that neither answers nor aborts leaves the image pending, so the load event never
  // fires.
  await browser.route('**/never', () => {});
  await browser.addInitScript(
    'window.posted = []; window.ReactNativeWebView = { postMessage: (text) => posted.push(text) };',
  );
  await browser.addInitScript(REPORT_VIEW);
  const tab = await browser.newPage();
  // Waiting for the load event, the default, would hang because of the image.
  await tab.goto(`${site.url}/page`, { waitUntil: 'commit' });
  // Reads the outer page's own list; each frame has a separate one. The whole list is compared, in
  // order.
  const expectPosted = (...messages: string[]) => expect.poll(() => tab.evaluate('posted')).toEqual(messages);

  await expectPosted(SHOWS_PAGE);
  await tab.frameLocator('iframe').getByRole('button').click();
  await expectPosted(SHOWS_PAGE, SHOWS_VIDEO);
  await tab.evaluate(LEAVE_FULL_SCREEN);
  await expectPosted(SHOWS_PAGE, SHOWS_VIDEO, SHOWS_PAGE);
  // Still "interactive" at the end proves that the page was reported without ever having finished
  // loading.
  expect(await tab.evaluate('document.readyState')).toBe('interactive');
});
