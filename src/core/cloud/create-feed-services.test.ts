import { CLOUD_WEB_HOSTS } from '@test/stand-ins/cloud';
import { startCloudApp } from '@test/support/cloud-app';
import { expect, test, vi } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import type { NetworkKind } from '@/core/downloads';
import { NO_DOWNLOAD_ADAPTERS } from '@/core/downloads/download-adapters';
import type { IvroServices } from '@/core/services';
import { createFetchHttpClient } from '@/core/sources';

/**
 * The place is set first because events are read around one. The events feed comes wrapped with
 * its ranking, so it is unwrapped here and is undefined when there is no result.
 */
async function readEveryFeed({ news, verticals, markets, events }: IvroServices) {
  const place = { name: 'Paris', sub: 'Paris', lat: 48.9, lng: 2.3 };
  await events.setSettings({ place, useDevice: false, radiusKm: 50 });
  return {
    news: await news.refresh(),
    verticals: await verticals.refresh(),
    markets: await markets.refresh(),
    events: (await events.nearby())?.feed,
  };
}

test('malformed items are dropped one by one, in every feed', async () => {
  // Two separate apps, so the feeds read from the sound one can serve as the expected value for
  // the spoilt one.
  const [sound, spoilt] = [await startCloudApp(), await startCloudApp()];
  spoilt.cloud.misbehave('/', 'malformed');
  const feeds = await readEveryFeed(spoilt.services);
  expect(feeds).toEqual(await readEveryFeed(sound.services));
  // Equality alone would also hold between empty feeds. Eight lists with more than one item show
  // that the good items survived.
  const lists = Object.values(feeds).flatMap((feed) => Object.values(feed ?? {}).filter(Array.isArray));
  expect(lists.filter((list) => list.length > 1)).toHaveLength(8);
});

test('every link and picture of the feeds leads somewhere', async () => {
  const { services, cloud } = await startCloudApp();
  const links = new Set(JSON.stringify(await readEveryFeed(services)).match(/https:[^"]+/g));
  expect(links.size).toBeGreaterThan(100);
  for (const link of links) {
    const { hostname, pathname } = new URL(link);
    expect(CLOUD_WEB_HOSTS).toContain(hostname);
    expect((await fetch(cloud.url + pathname, { method: 'HEAD' })).status, link).toBe(200);
  }
}, 20_000);

test('news and deals follow the region, and in Canada the language', async () => {
  const { services, cloud } = await startCloudApp();
  const { regions, news, verticals, library } = services;
  await verticals.refresh();
  await regions.choose('CA');
  await news.refresh();
  await library.updatePreferences({ uiLanguage: 'fr' });
  await news.refresh();
  await verticals.refresh();
  // The clock isn't moved, so it is the changed edition that makes news and verticals ask again so
  // soon.
  expect(cloud.requests.map(({ target }) => target)).toEqual([
    '/v1/news?topics=tech,deals',
    '/v1/news?edition=ca-en',
    '/v1/news?edition=na',
    '/v1/news?topics=tech,deals&edition=na',
  ]);
  expect(verticals.currency()).toBe('CAD');
});

test('listeners hear of a new feed and of a failed attempt, not of a refresh that changes nothing', async () => {
  const { services, cloud } = await startCloudApp();
  const listener = vi.fn();
  services.news.subscribe(listener);
  await services.news.refresh();
  await services.news.refresh();
  cloud.advance(5 * MINUTE_MS);
  cloud.key = 'another';
  await services.news.refresh();
  await services.news.refresh();
  // Four refreshes give two calls: the second finds nothing new, and the fourth repeats a failure
  // already reported.
  expect(listener.mock.calls).toMatchObject([[{ stale: false }], [{ stale: true }]]);
});

test('without the cloud service there is nothing to show, and nothing fails', async () => {
  const { services } = await startCloudApp({ aiPreset: null });
  expect(await services.news.available()).toBe(false);
  // toEqual ignores undefined properties, which is why events can be left out here.
  expect(await readEveryFeed(services)).toEqual({ news: null, verticals: null, markets: null });
});

test.each([
  ['there was no service', null],
  ['its key was wrong', 'typo'],
])('every feed arrives as soon as the service is set, though %s just before', async (_, formerKey) => {
  const { services, cloud } = await startCloudApp({ aiPreset: undefined });
  const { baseUrl, key } = cloud.endpoint;
  // Only the wrong-key case sets an endpoint before the first read. Its failures must not delay
  // the reads made with the right key.
  if (formerKey) await services.cloudAi.setEndpoint(baseUrl, formerKey);
  expect(Object.values(await readEveryFeed(services)).filter(Boolean)).toEqual([]);
  await services.cloudAi.setEndpoint(baseUrl, key);
  expect(Object.values(await readEveryFeed(services)).filter(Boolean)).toHaveLength(4);
});

test('news, deals and markets arrive as soon as the network is back', async () => {
  let network: NetworkKind = 'offline';
  // Both the client and the monitor read the variable at call time, so one assignment brings the
  // network back for both.
  const http = createFetchHttpClient(async (...request) => {
    if (network === 'offline') throw new TypeError('Network request failed');
    return fetch(...request);
  });
  // watch reports nothing, so the services get no signal that the network has returned.
  const monitor = { current: async () => network, watch: () => () => {} };
  const downloads = { ...NO_DOWNLOAD_ADAPTERS, network: monitor };
  const { services } = await startCloudApp({ http, downloads });
  const readFeeds = () =>
    Promise.all([services.news, services.verticals, services.markets].map((feed) => feed.refresh()));

  expect(await readFeeds()).toEqual([null, null, null]);
  network = 'cellular';
  expect(await readFeeds()).toMatchObject([{ stale: false }, { stale: false }, { stale: false }]);
});
