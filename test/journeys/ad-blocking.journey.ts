/*
 * Loads pages full of ad requests in a real Chromium with the blocking script injected, and checks
 * what is blocked, hidden, counted and left alone. A local server gives both the article and the
 * frame within it, and each runs the same page script, which leaves its results in a promise named
 * outcome. The injected script reports to a fake app bridge, whose messages pile up in the posted
 * array of each frame. One test covers requests made by script, the other ads written as markup.
 */
import { startStandIns } from '@test/stand-ins';
import { tempFolder } from '@test/support/temp-folder';
import { expect, onTestFinished, test } from 'vitest';
import { AD_COUNT_PREFIX, buildAdBlockScript } from '@/core/cloud';
import { launchChromium } from './support/browser';

const AD = 'https://secure.doubleclick.net';
/**
 * One script, one image, one frame, three fetches, one XMLHttpRequest, one beacon and one pop-up.
 */
const WAYS_TO_ASK = 9;

/** Asks for ads in every way a page can, then does the same for its own content. */
const PAGE_SCRIPT = `
  const xhr = (method, address) => new Promise((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open(method, address);
    request.onload = () => resolve(request.responseText);
    request.onerror = reject;
    request.send();
  });
  const add = (tag) => document.body.appendChild(document.createElement(tag));
  window.outcome = (async () => {
    add('script').src = '${AD}/tag.js';
    new Image().src = '${AD}/pixel.gif';
    add('iframe').setAttribute('src', '${AD}/frame.html');
    const ads = {
      statuses: await Promise.all(
        ['${AD}/a', new Request('${AD}/b'), new URL('${AD}/c')].map(async (ad) => (await fetch(ad)).status),
      ),
      xhr: await xhr('POST', '${AD}/bid'),
      beacon: navigator.sendBeacon('${AD}/seen'),
      popUp: window.open('${AD}/win'),
    };
    const script = add('script');
    await new Promise((resolve) => {
      script.onload = resolve;
      script.src = '/own.js';
    });
    return { ads, own: [await (await fetch('/comments')).text(), await xhr('GET', '/comments'), window.ownScript] };
  })();`;

const page = (body: string) =>
  `<!doctype html><meta charset="utf-8"><h1>Article</h1>
   <div class="ad-banner">Achetez</div><aside aria-label="Publicité">Achetez</aside>
   ${body}<script>${PAGE_SCRIPT}</script>`;

async function openArticle(profile: string, path: string) {
  const site = await startStandIns({ entries: 5 });
  onTestFinished(() => site.close());
  // Another host name makes this frame cross-origin to the article, though the same server
  // answers, so the script has to work there by itself.
  const embedded = site.serve('/embedded', page(''), 'text/html').replace('127.0.0.1', 'localhost');
  site.serve('/article', page(`<iframe src="${embedded}"></iframe>`), 'text/html');
  site.serve('/markup', `<p><img src="${AD}/a.gif"><img src="/photo"></p>`, 'text/html');
  site.serve('/own.js', 'window.ownScript = "ran"', 'text/javascript');
  site.serve('/comments', 'Bravo');

  const browser = await launchChromium(profile, {});
  const adRequests: string[] = [];
  // Notes the ad requests that the browser still makes. A blocked one must not show up here.
  browser.on('request', (request) => request.url().startsWith(AD) && adRequests.push(request.url()));
  await browser.addInitScript(
    'window.posted = []; window.ReactNativeWebView = { postMessage: (text) => posted.push(text) };',
  );
  // A web view can inject its script more than once.
  await browser.addInitScript(buildAdBlockScript());
  await browser.addInitScript(buildAdBlockScript());
  const tab = await browser.newPage();
  const errors: Error[] = [];
  tab.on('pageerror', (error) => errors.push(error));
  await tab.goto(site.url + path);
  return { tab, adRequests, errors, [Symbol.asyncDispose]: () => browser.close() };
}

/**
 * The messages carry a running total: counts(2) is the prefix with 1, then with 2. A request
 * counted twice, by the second copy of the script for instance, would make the list too long.
 */
const counts = (last: number) => Array.from({ length: last }, (_, index) => `${AD_COUNT_PREFIX}${index + 1}`);

test('every frame has its ad requests blocked and its ad containers hidden, and still works', async () => {
  using profile = tempFolder();
  await using article = await openArticle(profile.path, '/article');
  const frames = article.tab.frames().filter((frame) => frame.url().startsWith('http'));
  expect(frames).toHaveLength(2);
  for (const frame of frames) {
    // Evaluating the promise waits for it. Blocked calls have to look like harmless successes,
    // except the pop-up, which gives null, so that the page's own code after them still runs.
    expect(await frame.evaluate('outcome')).toEqual({
      ads: { statuses: [204, 204, 204], xhr: '', beacon: true, popUp: null },
      own: ['Bravo', 'Bravo', 'ran'],
    });
    expect(await frame.evaluate('posted')).toEqual(counts(WAYS_TO_ASK));
    // The inner text leaves out hidden elements, so the heading alone remains once both ad
    // containers are hidden.
    expect(await frame.locator('body').innerText()).toMatch(/^Article\s*$/);
  }
  expect(article.adRequests).toEqual([]);
  expect(article.errors).toEqual([]);
});

test('ads that come as markup are removed, and counted once each', async () => {
  using profile = tempFolder();
  await using article = await openArticle(profile.path, '/markup');
  const { tab } = article;
  // The first ad is in the page from the start, this one comes later inside a wrapper. Only the
  // ads themselves may go: the wrapper and the page's own photo stay.
  await tab.evaluate(
    `document.body.insertAdjacentHTML('beforeend', '<div><iframe src="${AD}/b"></iframe></div>')`,
  );
  expect(await tab.locator('body').innerHTML()).toBe('<p><img src="/photo"></p><div></div>');
  expect(await tab.evaluate('posted')).toEqual(counts(2));
});
