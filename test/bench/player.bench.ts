import { openSample, PHONE_VIEWPORT, TURNED } from '@test/journeys/support';
import { appOf } from '@test/journeys/support/app-context';
import { playChannel, tapControl, waitUntilPlaying } from '@test/journeys/support/player';
import { report } from './harness';

const STARTS = 5;
const WARM_UP_ZAPS = 30;
const ZAPS = 200;
const WATCHED_MS = 3500;
const HLS_CHANNEL =
  '#EXTM3U\n#EXTINF:-1 tvg-language="French" group-title="FR | GÉNÉRALISTES",FR| Antenne Essai\n';

/** The little that is read of React's tree. The first flag marks a component that has just rendered. */
type Fiber = {
  tag: number;
  flags: number;
  child: Fiber | null;
  sibling: Fiber | null;
  alternate: Fiber | null;
};

const phone = await openSample();
const { page, world } = phone;
const devtools = await page.context().newCDPSession(page);
try {
  await benchStart();
  await benchZaps();
  await benchRedraws();
} finally {
  await phone.close();
}

async function benchStart(): Promise<void> {
  const { url, username, password } = world.provider;
  const stream = `${url}/live/${username}/${password}/4.m3u8`;
  const app = await appOf(page);
  const playlistUrl = world.provider.serve('/hls.m3u', `${HLS_CHANNEL}${stream}\n`);
  const channel = await app.evaluateHandle(async ({ addSource, services }, address) => {
    await addSource({ type: 'm3u-url', name: 'HLS', url: address }, 'HLS');
    const [hit] = await services.library.search('Antenne Essai');
    if (!hit) throw new Error('The HLS channel was not imported');
    return hit.channel;
  }, playlistUrl);

  let [appMs, bareMs] = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY];
  for (let start = 0; start < STARTS; start++) {
    await page.waitForTimeout(1000);
    const throughApp = await app.evaluate(async ({ playChannel, player }, wanted) => {
      const shown = new Promise((resolve) =>
        document.querySelector('video')?.requestVideoFrameCallback(resolve),
      );
      const askedAt = performance.now();
      await Promise.all([playChannel(wanted), shown]);
      const elapsedMs = performance.now() - askedAt;
      player.stop();
      return elapsedMs;
    }, channel);
    await page.waitForTimeout(1000);
    const bare = await page.evaluate(async (src) => {
      const askedAt = performance.now();
      const video = Object.assign(document.createElement('video'), { src, autoplay: true });
      document.body.prepend(video);
      await new Promise((resolve) => video.requestVideoFrameCallback(resolve));
      const elapsedMs = performance.now() - askedAt;
      video.removeAttribute('src');
      video.load();
      video.remove();
      return elapsedMs;
    }, stream);
    [appMs, bareMs] = [Math.min(appMs, throughApp), Math.min(bareMs, bare)];
  }
  report({ what: 'Chromium: first frame of a bare <video>, HLS', figure: bareMs, unit: 'ms' });
  report({
    what: 'Chromium: playChannel to first frame, on top of that',
    figure: appMs - bareMs,
    unit: 'ms',
    atMost: 250,
  });
}

async function benchZaps(): Promise<void> {
  await playChannel(page, 'France 2');
  await waitUntilPlaying(page);
  await zapBackAndForth(WARM_UP_ZAPS);
  const before = await holdings();
  await zapBackAndForth(ZAPS);
  const after = await holdings();
  const what = `Chromium: gained over ${ZAPS} zaps`;
  report({ what: `${what}, memory`, figure: after.memoryMb - before.memoryMb, unit: 'MB', atMost: 3 });
  report({
    what: `${what}, listeners`,
    figure: after.listeners - before.listeners,
    unit: 'listeners',
    atMost: 0,
  });
  report({
    what: `${what}, open streams`,
    figure: after.streams - before.streams,
    unit: 'streams',
    atMost: 0,
  });
}

/** Each zap is left to play, so that each opens a stream. */
async function zapBackAndForth(count: number): Promise<void> {
  await (await appOf(page)).evaluate(async ({ zap, player }, zaps) => {
    for (let done = 0; done < zaps; done++) {
      const leftId = player.getState().item?.id;
      zap(done % 2 === 0 ? 1 : -1);
      while (player.getState().item?.id === leftId || player.getState().status !== 'playing') {
        await new Promise((resolve) => setTimeout(resolve, 10));
      }
    }
  }, count);
}

/** Taken once the controls and the preview have left. */
async function holdings() {
  await page.getByLabel('Réduire (Échap)').waitFor({ state: 'detached' });
  await measureOtherViews();
  await devtools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devtools.send('Runtime.getHeapUsage');
  const { jsEventListeners } = await devtools.send('Memory.getDOMCounters');
  return { memoryMb: usedSize / 2 ** 20, listeners: jsEventListeners, streams: world.provider.openAnswers };
}

/**
 * In a browser, the views that were measured last stay in memory until others are, even once they have left. Here
 * those are one set of controls: turning the phone has the lasting views measured after them.
 */
async function measureOtherViews(): Promise<void> {
  await page.setViewportSize(TURNED);
  await page.setViewportSize(PHONE_VIEWPORT);
  await phone.settle();
}

async function benchRedraws(): Promise<void> {
  await page.addInitScript(countRenders);
  await phone.goto('/');
  await (await appOf(page)).evaluate(async ({ services: { vod }, playVod }) => {
    const [film] = (await vod.search('Angle aveugle')).movies;
    await playVod(vod.movieRequest(film?.id ?? ''));
  });
  await waitUntilPlaying(page);
  // By the time the controls hide, the reloads that follow a start are over.
  await page.getByLabel('Réduire (Échap)').waitFor({ state: 'detached' });
  await reportRedraws('picture alone', 0);
  await page.getByLabel('Afficher les commandes').tap();
  // The scrub row is a row, two texts, the bar and its three shapes; each is one to three components.
  await reportRedraws('full controls', 20);
  await tapControl(page, 'Réduire (Échap)');
  await reportRedraws('mini bar', 8);
}

async function reportRedraws(where: string, atMost: number): Promise<void> {
  const counts = await (await appOf(page)).evaluate(async ({ player }, watchedMs) => {
    const perReport: number[] = [];
    const unsubscribe = player.subscribe(() => {
      const before = Reflect.get(window, 'renders');
      setTimeout(() => perReport.push(Reflect.get(window, 'renders') - before), 100);
    });
    await new Promise((resolve) => setTimeout(resolve, watchedMs));
    unsubscribe();
    return perReport;
  }, WATCHED_MS);
  // The median: one report may coincide with a clock tick or a reload, another come after the controls hid.
  report({
    what: `Chromium: redrawn by a position report, ${where}`,
    figure: counts.sort((a, b) => a - b)[Math.floor(counts.length / 2)] ?? Number.NaN,
    unit: 'components',
    atMost,
  });
}

/** Runs in the page, where React reports each commit to its developer tools' hook. */
function countRenders(): void {
  const COMPONENT_TAGS = [0, 1, 11, 15];
  const counter = Object.assign(window, { renders: 0 });
  const hook = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot(_: number, root: { current: Fiber }) {
      const pending = [root.current];
      for (let fiber = pending.pop(); fiber; fiber = pending.pop()) {
        if (COMPONENT_TAGS.includes(fiber.tag) && fiber.flags & 1) counter.renders++;
        if (fiber.child === fiber.alternate?.child) continue;
        for (let child = fiber.child; child; child = child.sibling) pending.push(child);
      }
    },
  };
  Object.assign(window, { __REACT_DEVTOOLS_GLOBAL_HOOK__: hook });
}
