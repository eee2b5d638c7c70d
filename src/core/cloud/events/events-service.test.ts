import type { CloudFault } from '@test/stand-ins/cloud';
import { startCloudApp } from '@test/support/cloud-app';
import { nearbyEvent } from '@test/support/feed-items';
import { expect, test, vi } from 'vitest';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/core/base';
import { searchCities } from './search-cities';

async function inLyon() {
  const app = await startCloudApp();
  const [place = null] = searchCities('lyon');
  await app.services.events.setSettings({ place, useDevice: false, radiusKm: 50 });
  const { events } = app.services;
  // Another latitude gives another request path, and so a place with no feed of its own yet.
  const moveTo = (lat: number) =>
    events.setSettings({ place: { name: 'Ailleurs', sub: '', lat, lng: 2 }, useDevice: false, radiusKm: 50 });
  return { ...app, events, moveTo };
}

test('around Lyon: the events within the radius, a followed artist first', async () => {
  const { services, events, cloud } = await inLyon();
  await services.interests.add({ kind: 'keyword', label: 'Kaïro' });
  const { feed, ranked = [] } = (await events.nearby()) ?? {};
  expect(cloud.requests.map(({ target }) => target)).toEqual(['/v1/events?lat=45.8&lng=4.8&radiusKm=50']);
  const [first, ...others] = ranked;
  expect(first).toMatchObject({ followed: 'Kaïro', event: { performers: ['Kaïro'] } });
  const starts = others.map(({ event }) => event.startsAt);
  expect(starts).toEqual(starts.toSorted((a, b) => a - b));
  // The followed event starts later than the next one, so it leads because it is followed and not
  // by date.
  expect(starts[0]).toBeLessThan(first?.event.startsAt ?? 0);
  expect(Math.max(...ranked.map(({ distanceKm }) => distanceKm))).toBeLessThanOrEqual(50);
  // The feed holds more events than the ranking, so some were indeed left out.
  expect(feed?.events.length).toBeGreaterThan(ranked.length);
  expect((await events.cached())?.ranked).toEqual(ranked);
});

test('only one decimal of the position is stored or leaves the phone', async () => {
  const { services, events, cloud } = await inLyon();
  await events.setDevicePosition({ lat: 44.96431, lng: -0.04127 });
  await events.nearby();
  // 44.96431 becomes 45.0, and -0.04127 becomes 0.0 without a minus sign.
  expect(cloud.requests).toMatchObject([{ target: '/v1/events?lat=45.0&lng=0.0&radiusKm=50', text: '' }]);
  expect(await services.store.kv.get('events.settings')).toEqual({
    place: { name: 'Autour de moi', sub: 'Position approximative', lat: 45, lng: 0 },
    useDevice: true,
    radiusKm: 50,
  });
});

test('a feed serves for an hour, and forcing waits for a minute', async () => {
  const { events, cloud } = await inLyon();
  // Two calls at once share a single request. The user's call right after it is within the minute,
  // so it gets the feed already there.
  await Promise.all([events.nearby(), events.nearby()]);
  await events.nearby({ isByUser: true });
  cloud.advance(HOUR_MS - 1);
  await events.nearby();
  expect(cloud.requests).toHaveLength(1);
  await events.nearby({ isByUser: true });
  expect(cloud.requests).toHaveLength(2);

  // The clock ran ahead, and is set right.
  cloud.advance(-DAY_MS);
  // The feed now seems to have been fetched in the future. It must not count as fresh, or it would
  // be served for a whole extra day.
  await events.nearby();
  expect(cloud.requests).toHaveLength(3);
});

test.each<[CloudFault, number]>([
  ['401', 1],
  ['500', 3],
  ['cut', 3],
  ['html', 3],
  [{ json: [] }, 4],
])('on %j the last feed stays, marked stale, and %i of four places are asked for', async (fault, asked) => {
  const { events, cloud, moveTo } = await inLyon();
  const good = await events.nearby();
  cloud.advance(HOUR_MS);
  cloud.misbehave('/', fault);
  expect((await events.nearby())?.feed).toEqual({ ...good?.feed, stale: true });
  for (const lat of [46, 47, 48]) {
    await moveTo(lat);
    // These places have no earlier feed to fall back on, so they give null and not a stale copy.
    expect(await events.nearby()).toBeNull();
  }
  // The extra one is the good request. A refused key stops the rest after one answer, and other
  // failures after three. An answer with unusable JSON shows that the service is up, so all four
  // places are asked for.
  expect(cloud.requests).toHaveLength(1 + asked);
});

test.each<[CloudFault, boolean]>([
  ['401', false],
  ['429', false],
  ['500', true],
  ['cut', true],
])('after %j at three places, whether the user’s own request goes out at once: %s', async (fault, isSent) => {
  const { events, cloud, moveTo } = await inLyon();
  cloud.misbehave('/', fault);
  for (const lat of [46, 47, 48]) {
    await moveTo(lat);
    await events.nearby();
  }
  cloud.behave();
  // The cloud works again and this place has no feed, so null can only mean that nothing was sent.
  expect((await events.nearby({ isByUser: true })) !== null).toBe(isSent);
});

test('reminders are kept until they are forgotten, or for two days after the start', async () => {
  const { services, events, cloud, notices } = await inLyon();
  const startsAt = new Date(2026, 2, 11, 9, 5).getTime();
  const [kept, dropped] = [nearbyEvent('Gala', { startsAt }), nearbyEvent('Bal', { startsAt })];
  // Both are recorded at the same time, and neither entry may overwrite the other.
  expect(await Promise.all([events.remind(kept), events.remind(dropped)])).toEqual([
    'scheduled',
    'scheduled',
  ]);
  await events.forget('Bal');
  const target = { channelId: 'event:Gala', key: kept.url };
  expect(notices).toEqual([
    {
      id: 'ivro.event.Gala.veille',
      at: startsAt - DAY_MS,
      title: 'Demain : Gala',
      body: 'Zénith, Paris · 9 h 05',
      target,
    },
    {
      id: 'ivro.event.Gala.2h',
      at: startsAt - 2 * HOUR_MS,
      title: 'Dans 2 h : Gala',
      body: 'Zénith, Paris',
      target,
    },
  ]);
  // Event reminders stay out of the inbox, unlike news alerts.
  expect(await services.inbox.list()).toEqual([]);
  expect(await events.ledger()).toEqual({ Gala: startsAt });
  // Moves the clock to exactly two days after the start, when the entry no longer counts.
  cloud.advance(startsAt + 2 * DAY_MS - cloud.now());
  expect(await events.isReminded('Gala')).toBe(false);
});

test('an event is not marked as reminded when no reminder could be set', async () => {
  const { events, cloud, port } = await inLyon();
  // A plain object inherits a property called "constructor", so a careless lookup in the ledger
  // would report this event as reminded.
  const inMinutes = (minutes: number) =>
    nearbyEvent('constructor', { startsAt: cloud.now() + minutes * MINUTE_MS });
  // At 120 minutes the last reminder would be due right now, which is too late. At 121 one is
  // left.
  expect(await events.remind(inMinutes(120))).toBe('past');
  vi.spyOn(port, 'schedule').mockRejectedValue(new Error('refused'));
  await expect(events.remind(inMinutes(121))).rejects.toThrow('refused');
  vi.spyOn(port, 'permission').mockResolvedValue('denied');
  // Scheduling still rejects here, so this result shows that the permission is checked first.
  expect(await events.remind(inMinutes(121))).toBe('no-permission');
  expect(await events.isReminded('constructor')).toBe(false);
});
