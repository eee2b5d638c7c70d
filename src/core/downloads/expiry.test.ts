/*
 * Checks when a downloaded film's file is deleted, which warnings ring before that, and what the
 * view shows meanwhile. Time is driven by hand: `wait` moves the clock, and `sweepAfter` then
 * sweeps, which is what applies the expiry rules. Successive waits add up, so the margins of a
 * single millisecond in these tests pin down on which side of a limit a film falls.
 */
import { createTestDownloads, FILM_BYTES } from '@test/support/test-downloads';
import { expect, test, vi } from 'vitest';
import { DAY_MS, HOUR_MS, localMidnight, MINUTE_MS } from '@/core/base';
import { DownloadService } from './download-service';
import { downloadTargetOf } from './warning-plan';

/** The film "a" has just been downloaded. */
async function setUp() {
  const world = await createTestDownloads();
  await world.download('a');
  const { store, clock, downloads, wait } = world;
  return {
    ...world,
    async sweepAfter(durationMs: number) {
      await wait(durationMs);
      return downloads.sweep();
    },
    // With a duration of 100, the position reads as a percentage. The default date is taken at
    // each call, so it follows the driven clock.
    watch: (positionMs: number, updatedAt = clock.now(), itemId = 'a') =>
      store.history.saveProgress({ itemType: 'movie', itemId, positionMs, durationMs: 100, updatedAt }),
  };
}

test('a film goes after fourteen days, is told once, and stays listed for thirty more', async () => {
  const { downloads, device, sweepAfter } = await setUp();
  await sweepAfter(13 * DAY_MS);
  expect(downloads.getView()).toMatchObject({
    banner: { itemIds: ['a'] },
    items: [{ expiryLine: 'Supprimé demain' }],
  });
  // Day 13 plus one day makes exactly fourteen, and the film is already due at that instant.
  expect(await sweepAfter(DAY_MS)).toEqual({ expired: 1, freedBytes: FILM_BYTES });
  expect(device.sizes.size).toBe(0);
  const line = '1 téléchargement supprimé, 400\u202fKo libéré.';
  expect(downloads.getView()).toMatchObject({ banner: null, usedBytes: 0, summary: { line, count: 1 } });

  // Acknowledging clears the summary only; the expired row stays listed on its own term.
  await downloads.acknowledgeSummary();
  // Exactly thirty days after the deletion the row is still there; the extra millisecond below
  // removes it.
  await sweepAfter(30 * DAY_MS);
  expect(downloads.getView()).toMatchObject({ summary: null, items: [{ row: { status: 'expired' } }] });
  await sweepAfter(1);
  expect(downloads.getView().items).toEqual([]);
});

test('seeing a film to its end starts a day’s countdown; not before its download, and not once begun again', async () => {
  const { downloads, clock, watch, wait, sweepAfter } = await setUp();
  // A sweep's result is an object, hence truthy, so `&&` merely puts the sweep before the reading
  // of the view. Each call also moves the clock on by an hour.
  const expiry = async () => (await sweepAfter(HOUR_MS)) && downloads.getView().items[0]?.expiry;
  // This viewing is dated thirty days back, before the download, so it must not start the
  // countdown.
  await watch(100, clock.now() - 30 * DAY_MS);
  expect(await expiry()).toMatchObject({ reason: 'age' });
  // 97 of 100 already counts as seen to the end.
  await watch(97);
  // Learnt an hour late, it still leaves a whole day.
  expect(await expiry()).toEqual({ reason: 'watched', at: clock.now() + DAY_MS });
  // Going back to the middle cancels the countdown, and the film's age decides again.
  await watch(50);
  expect(await expiry()).toMatchObject({ reason: 'age' });
  await watch(100);
  await downloads.sweep();
  await wait(DAY_MS);
  expect(await downloads.sweep()).toMatchObject({ expired: 1 });
});

test('the banner says “demain” on the eve, and “aujourd’hui” from midnight', async () => {
  const { downloads, clock, sweepAfter } = await setUp();
  // The midnight that opens the day of deletion. The wording follows calendar days, not hours
  // left: one millisecond before it the banner says "demain", and at midnight itself
  // "aujourd’hui".
  const lastMidnight = localMidnight(clock.now() + 14 * DAY_MS);
  await sweepAfter(lastMidnight - 1 - clock.now());
  expect(downloads.getView().banner?.line).toContain('sera supprimé demain');
  await sweepAfter(1);
  expect(downloads.getView().banner?.line).toContain('sera supprimé aujourd’hui');
});

type World = Awaited<ReturnType<typeof setUp>>;

// Each case names what holds the file, the time it has left once the hold ends, and how to switch
// the hold on or off. A film that was kept or playing gets a whole day more, with its banner,
// although it is past its fourteen days; one that merely couldn't be deleted goes at the next
// sweep.
test.each<[string, number, (world: World, isOn: boolean) => unknown]>([
  ['is kept', DAY_MS, ({ downloads }, isOn) => downloads.keep('a', isOn)],
  [
    'is playing',
    DAY_MS,
    ({ downloads }, isOn) =>
      downloads.onPlayerState({
        status: isOn ? 'paused' : 'idle',
        liveRetry: false,
        variantId: 'dl:a',
        itemId: 'a',
      }),
  ],
  ['can’t be deleted', 0, ({ device }, isOn) => Object.assign(device, { canDelete: !isOn })],
])('a file stays, and frees nothing, while it %s and for %i ms more', async (_, leftMs, set) => {
  const world = await setUp();
  await set(world, true);
  expect(await world.sweepAfter(15 * DAY_MS)).toEqual({ expired: 0, freedBytes: 0 });
  expect(world.downloads.hasLocal('a')).toBe(true);
  await set(world, false);
  // A sweep right after the hold ends must delete nothing yet, and must show the banner.
  if (leftMs > 0) {
    expect(await world.sweepAfter(0)).toEqual({ expired: 0, freedBytes: 0 });
    expect(world.downloads.getView().banner).not.toBeNull();
  }
  expect(await world.sweepAfter(leftMs)).toEqual({ expired: 1, freedBytes: FILM_BYTES });
});

test('a film whose deletion the phone cuts short is listed as expired, not as lost', async () => {
  const { adapters, device, downloads, launch, wait, row } = await setUp();
  await wait(15 * DAY_MS);
  // The file disappears but the promise never settles, as if the app had died between the deletion
  // and whatever follows it.
  vi.spyOn(adapters.files, 'remove').mockImplementationOnce((name) => {
    device.sizes.delete(name);
    return new Promise(() => {});
  });
  // Not awaited, since this sweep can never finish; `wait(0)` lets it get as far as the removal.
  void downloads.sweep();
  await wait(0);
  await launch();
  expect(await row('a')).toMatchObject({ status: 'expired', freedBytes: FILM_BYTES });
});

test('a warning that rang while the app was closed doesn’t ring again at its opening', async () => {
  const { notifications, launch, wait } = await setUp();
  // No sweep runs during this wait, so the warning rings from what was scheduled at the download.
  // The launch and the hour after it must add no second one.
  await wait(13.5 * DAY_MS);
  await launch();
  await wait(HOUR_MS);
  expect(notifications.rung).toMatchObject([
    {
      title: 'Téléchargement bientôt supprimé',
      body: 'Votre film «\u202fa\u202f» sera supprimé demain pour libérer de l’espace. Touchez pour le garder.',
      channel: 'downloads',
    },
  ]);
  expect(notifications.rung.map(({ target }) => downloadTargetOf(target))).toEqual([{ itemId: 'a' }]);
});

test('a film whose warning the phone swallowed stays until the day after the next one', async () => {
  const { notifications, launch, sweepAfter, wait } = await setUp();
  notifications.loseAlarms();
  // The film is a day past its term here, but no warning has rung. The launch must therefore warn
  // first and leave a full day: a sweep one millisecond short of it deletes nothing.
  await wait(15 * DAY_MS);
  await launch();
  expect(await sweepAfter(DAY_MS - 1)).toEqual({ expired: 0, freedBytes: 0 });
  expect(notifications.rung).toHaveLength(1);
  expect(await sweepAfter(1)).toMatchObject({ expired: 1 });
});

test.each([
  ['at once', 0],
  ['an hour later', HOUR_MS],
])('the warning for a watched film, learnt %s, rings once however often sweeps come', async (_, delayMs) => {
  const { notifications, watch, wait, sweepAfter, row } = await setUp();
  // Dates the viewing after the download, as an earlier one wouldn't count.
  await wait(1);
  await watch(100);
  // The pauses add up to six sweeps within about two and a half minutes of the first, around the
  // moment when the warning rings.
  for (const pauseMs of [delayMs, 1000, 10_000, 10_000, MINUTE_MS, MINUTE_MS]) await sweepAfter(pauseMs);
  expect(notifications.rung).toHaveLength(1);
  expect((await row('a'))?.warnedAt).not.toBeNull();
});

test('a warning about to ring isn’t replaced by the next one, which rings after it', async () => {
  const { notifications, clock, download, watch, wait, sweepAfter } = await setUp();
  await download('b');
  await wait(1);
  await watch(100);
  await sweepAfter(HOUR_MS);
  // The film `b` is finished an hour after `a`, just as the warning for `a` has been planned. The
  // sweep a second later learns of `b` and must leave that first warning in place.
  await watch(100, clock.now(), 'b');
  for (const pauseMs of [1000, MINUTE_MS, MINUTE_MS]) await sweepAfter(pauseMs);
  expect(notifications.rung.map(({ target }) => target.channelId)).toEqual(['dl:a', 'dl:b']);
});

test('warnings of one half day share a notification; keeping a film withdraws its own', async () => {
  const { downloads, notifications, download, wait, sweepAfter } = await setUp();
  await wait(HOUR_MS);
  await download('b');
  // The driven clock started at 22:13 UTC.
  await wait(HOUR_MS);
  // `a` and `b` came at about 22:13 and 23:13, and `c` at about 00:13, past midnight UTC. That
  // puts `c` in another half day, hence two pending notifications.
  await download('c');
  expect(await notifications.pending()).toHaveLength(2);
  await downloads.keep('c', true);
  // The hourly sweeps end about thirteen and a half days after `a` was downloaded, past the
  // warning but before any deletion.
  for (let hour = 0; hour < 24; hour++) await sweepAfter(hour === 0 ? 12.5 * DAY_MS : HOUR_MS);
  const body = '2 téléchargements seront supprimés demain pour libérer de l’espace. Touchez pour les garder.';
  expect(notifications.rung).toMatchObject([{ body, target: { channelId: 'dl:' } }]);
});

test.each([
  ['rings once', false, ['dl:a', 'dl:b']],
  ['is withdrawn when its film is kept', true, ['dl:a']],
])('a warning that follows another in its half day %s', async (_, isKeptAgain, rung) => {
  const { downloads, notifications, download, wait, sweepAfter } = await setUp();
  await wait(HOUR_MS);
  await download('b');
  await downloads.keep('b', true);
  // Brings the clock to thirteen days and one minute after `a`, 59 minutes before `b` reaches the
  // same age.
  await sweepAfter(13 * DAY_MS - HOUR_MS + MINUTE_MS);
  await downloads.keep('b', false);
  await sweepAfter(MINUTE_MS);
  if (isKeptAgain) await downloads.keep('b', true);
  for (const pauseMs of [HOUR_MS, MINUTE_MS, MINUTE_MS]) await sweepAfter(pauseMs);
  expect(notifications.rung.map(({ target }) => target.channelId)).toEqual(rung);
});

test('nothing is scheduled without the permission, and everything once it is given', async () => {
  const { downloads, notifications, download } = await createTestDownloads();
  notifications.isAllowed = false;
  await download('a');
  expect([await downloads.askNotifications(), await notifications.pending()]).toEqual(['denied', []]);
  notifications.isAllowed = true;
  // Granting the permission plans the warnings by itself; no sweep is needed in between.
  expect(await downloads.askNotifications()).toBe('granted');
  expect(await notifications.pending()).toHaveLength(1);
});

test('an adult title is named nowhere while the lock is closed, even once its source is gone', async () => {
  const { downloads, store, adult, events, notifications, download, wait } = await createTestDownloads();
  // Only the first call names `x` as adult, so the title must stay hidden later without the
  // library's help.
  vi.spyOn(store.vod, 'adultIds').mockResolvedValueOnce(new Set(['x']));
  await download('x');
  await wait(13.5 * DAY_MS);
  await downloads.sweep();
  // The space used still counts the hidden film.
  const hidden = { items: [], banner: null, usedBytes: FILM_BYTES };
  expect(downloads.getView()).toMatchObject(hidden);

  adult.openFor(5);
  expect(downloads.getView()).toMatchObject({ items: [{ row: { title: 'x' } }], banner: { itemIds: ['x'] } });
  // Even a sweep made while the lock is open must not lead to a notification that names the title
  // after it closes.
  await downloads.sweep();
  await wait(5 * MINUTE_MS);
  adult.consumeExpired();
  expect(downloads.getView()).toMatchObject(hidden);
  expect([events, notifications.rung]).toEqual([[], []]);
});

test('a sweep after a failed start still follows the stored settings', async () => {
  const world = await setUp();
  await world.downloads.setSettings({ afterDays: null });
  await world.wait(20 * DAY_MS);
  const reopened = new DownloadService(world);
  // The folder comes before the settings in `start`, so this failure leaves the service with its
  // defaults. Those would delete a film of twenty days, whereas the stored `afterDays: null` keeps
  // it.
  vi.spyOn(world.adapters.files, 'ensureFolder').mockRejectedValueOnce(new Error('Busy'));
  await expect(reopened.start()).rejects.toThrow('Busy');
  expect(await reopened.sweep()).toEqual({ expired: 0, freedBytes: 0 });
});
