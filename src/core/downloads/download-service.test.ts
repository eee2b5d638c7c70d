/*
 * Runs the download service in a simulated world where each test decides what the device, the
 * network, the player and the clock do next. A test queues titles, lets the device deliver bytes
 * or answer with an error, moves time forward, then compares the rows, the files, the events and
 * the view. Entries in `device.asked` join the last part of the requested address, without its
 * extension, to the resume offset: "a@1000" is a request for a.mp4 from byte 1000. Several waits
 * stop one millisecond short of a limit and then cross it, so both sides of the limit are checked.
 */
import { entryRow, newSource } from '@test/support/store-rows';
import { createTestDownloads, FILM_BYTES } from '@test/support/test-downloads';
import { requestOf, variantAt } from '@test/support/test-player';
import { describe, expect, test, vi } from 'vitest';
import { stableId } from '@/core/base';
import { writeSourceSecret } from '@/core/device';
import { DownloadService } from './download-service';
import { artworkFileName } from './file-names';
import type { PlayerActivity } from './playback-hold';
import { GB } from './policy';

const IDLE: PlayerActivity = { status: 'idle', liveRetry: false, variantId: null, itemId: null };
/**
 * A stream of a title that isn't downloaded, which makes the queue give way. Other tests spread
 * this value and override only the fields they are about.
 */
const CHANNEL: PlayerActivity = { status: 'playing', liveRetry: false, variantId: 'main:1', itemId: 'ch' };

test('a title that a refresh gives another id keeps its download, even one that is under way', async () => {
  const { downloads, device, store, add, row, wait } = await createTestDownloads();
  const film = (canonicalKey: string) => entryRow('f', { kind: 'movie', canonicalKey });
  const formerId = stableId('mv', 'mv:dune');
  const newId = stableId('mv', 'mv:dune:2021');
  await store.sources.insert(newSource('a'));
  await store.library.syncEntries('a', [film('mv:dune')], 0);
  await add(formerId);
  await device.begin(1000);
  // The same entry comes back with another canonical key while 1000 bytes are on disk, so the id
  // derived from that key changes in the middle of the transfer.
  await store.library.syncEntries('a', [film('mv:dune:2021')], 1);

  expect(await downloads.enqueueMovie(newId)).toMatchObject({ added: 0, already: 1 });
  await wait(0);
  // The transfer is asked for a second time, but from byte 1000: the move to the new id loses
  // nothing already written. The address still ends with the former id.
  expect(device.asked).toEqual([`${formerId}@0`, `${formerId}@1000`]);
  await device.deliver();
  expect([downloads.hasLocal(formerId), downloads.hasLocal(newId)]).toEqual([false, true]);
  expect(device.sizes.get((await row(newId))?.fileName ?? '')).toBe(FILM_BYTES);
});

describe('adding titles', () => {
  test('a double tap gives one row, and titles download one at a time in their order', async () => {
    const { downloads, device, events, add } = await createTestDownloads();
    // Both calls start before either has finished, yet exactly one row is added; the second call
    // reports the title as already there.
    expect(await Promise.all([downloads.enqueueMovie('a'), downloads.enqueueMovie('a')])).toEqual([
      { ok: true, added: 1, already: 0 },
      { ok: true, added: 0, already: 1 },
    ]);
    await add('b');
    expect(device.asked).toEqual(['a@0']);
    await device.deliver();
    expect(device.asked).toEqual(['a@0', 'b@0']);
    expect(events).toEqual([{ type: 'completed', title: 'a' }]);
    // The second title is active but has no bytes yet, so the space used is that of the first film
    // alone.
    expect(downloads.getView()).toMatchObject({
      activeId: 'b',
      readyIds: new Set(['a']),
      usedBytes: FILM_BYTES,
    });
  });

  test('a season is accepted up to its first refusal', async () => {
    const { downloads, device, row, wait } = await createTestDownloads();
    const add = (...episodes: number[]) =>
      downloads.enqueueEpisodes(
        'sr',
        episodes.map((episode) => ({ season: 1, episode })),
      );
    await downloads.setSettings({ quotaBytes: 4 * GB });
    // Episode 2 is refused as unavailable, which ends the batch: episode 1 stays added and episode
    // 3 is not tried until the next call.
    expect(await add(1, 2, 3)).toEqual({ ok: false, reason: 'unavailable', added: 1 });
    // Episodes 1 and 3 fit together in the 4 GB, and episode 4 would exceed them by half a GB.
    expect(await add(3, 4)).toEqual({ ok: false, reason: 'quota', added: 1, missingBytes: GB / 2 });
    await wait(0);
    expect(await row('sr:s1e3')).toMatchObject({
      kind: 'series-episode',
      seriesId: 'sr',
      season: 1,
      episode: 3,
    });
    expect(device.asked).toEqual(['episode@0']);
  });

  test('a title is not refused for the room that its own failed attempt takes', async () => {
    const { downloads, device, store, add, row } = await createTestDownloads();
    await downloads.setSettings({ quotaBytes: 2 * GB });
    device.capacity = 2.5 * GB;
    await add('a');
    await downloads.pause('a');
    // Puts 1 GB on the disk by hand, as if an attempt had stopped there. Counted against its own
    // title, it would leave only 1 GB of the 2 GB quota for the new attempt.
    device.sizes.set((await row('a'))?.fileName ?? '', GB);
    // A paused row is still held, so asking for it again would add nothing. Marked as failed, it
    // can be queued afresh.
    await store.downloads.update('a', { status: 'failed', bytesDone: GB });
    expect(await downloads.enqueueMovie('a')).toEqual({ ok: true, added: 1, already: 0 });
  });

  test('a stream is refused before any talk of space, and a host without downloads refuses everything', async () => {
    const deps = await createTestDownloads();
    // With no room at all, a check of space would refuse this title too, so the reason
    // "unplayable" proves that the format is judged first.
    deps.device.capacity = 0;
    const stream = async () => requestOf('movie', 'a', 'a.m3u8');
    expect(await deps.downloads.enqueue([stream])).toEqual({ ok: false, reason: 'unplayable', added: 0 });
    const unsupported = new DownloadService({ ...deps, adapters: null });
    expect(await unsupported.enqueueMovie('a')).toEqual({ ok: false, reason: 'unsupported', added: 0 });
    expect(unsupported.getView().supported).toBe(false);
  });

  test('credentials enter the address at the last moment; without them the row fails at once', async () => {
    const { downloads, device, secrets, row, wait } = await createTestDownloads();
    const add = () =>
      downloads
        .enqueue([async () => requestOf('movie', 'a', variantAt('{{u}}/{{p}}.mp4'))])
        .then(() => wait(0));
    await add();
    // No secret is stored for the source yet, so the placeholders can't be filled and the attempt
    // ends before the transport is called.
    expect(await row('a')).toMatchObject({ status: 'failed', failReason: 'unavailable' });

    const streamCredentials = { username: 'ana', password: 'secret' };
    await writeSourceSecret(secrets, 'main', {
      origin: { kind: 'm3u-file', fileName: '' },
      streamCredentials,
      epgUrl: null,
    });
    await add();
    // The password has taken the place of the last placeholder, which makes it the name of the
    // requested file.
    expect(device.asked).toEqual(['secret@0']);
    // The row must keep the address with its placeholders: the completed one exists only in the
    // request given to the transport.
    expect(JSON.stringify(await row('a'))).not.toContain('secret');
  });

  test('a title that waits follows its panel to a new address', async () => {
    const { downloads, device, store, add, wait } = await createTestDownloads();
    await add('a');
    await device.begin(1000);
    await downloads.pause('a');

    await store.sources.insert(newSource('main'));
    const moved = entryRow('film', { sourceId: 'main', kind: 'movie', locator: 'http://new.test/moved.mp4' });
    await store.library.syncEntries('main', [moved], 1);
    // Ties the row to the library entry inserted above. At the next attempt its listed address
    // replaces the one saved in the row, because both belong to the same source.
    await store.downloads.update('a', { variantId: 'main:film' });
    await downloads.resume('a');
    await wait(0);
    // The new address is asked from byte 1000, so the change of address keeps the partial file.
    expect(device.asked).toEqual(['a@0', 'moved@1000']);
  });

  test('a title whose source has changed provider is found in the library again by a retry', async () => {
    const { downloads, device, store, row, wait } = await createTestDownloads();
    await downloads.enqueue([async () => requestOf('movie', 'a', variantAt('{{u}}/{{p}}/former.mp4'))]);
    await wait(0);
    await store.downloads.detachSource('main');

    await downloads.retry('a');
    await wait(0);
    // The former address never reached the device, as its credentials were missing. The single
    // request comes from the retry, under the address found in the library.
    expect(device.asked).toEqual(['a@0']);
    expect(await row('a')).toMatchObject({ status: 'downloading', sourceId: 'main' });
  });

  test('a finished film plays from its file first, under its saved artwork, until it is removed', async () => {
    const { downloads, device, wait, row } = await createTestDownloads();
    const request = requestOf('movie', 'a', 'a.mp4');
    request.item.artworkUrl = 'http://tv.test/a.jpg';
    await downloads.enqueue([async () => request]);
    await wait(0);
    // Until the film is complete, the very same request object comes back, with no local version
    // added.
    expect(await downloads.localRequest(request)).toBe(request);
    await device.deliver();

    const locator = `file:///${(await row('a'))?.fileName}`;
    const local = { id: 'dl:a', sourceId: 'ivro.local', locator, headers: null, label: 'Téléchargé' };
    // The local file goes in front of the original variants, which stay in the list behind it.
    expect((await downloads.localRequest(request)).variants).toEqual([local, ...request.variants]);
    expect(downloads.getView().items).toMatchObject([
      { progress: 1, artworkUri: `file:///${artworkFileName('a')}` },
    ]);
    await downloads.remove('a');
    expect([device.sizes.size, downloads.hasLocal('a')]).toEqual([0, false]);
  });
});

describe('making way', () => {
  test('a download pauses when a channel starts, and goes on from its bytes afterwards', async () => {
    const { downloads, device, events, add, wait, row } = await createTestDownloads();
    await add('a');
    await device.begin(150_000);
    await downloads.yieldToPlayback();
    // Once the yield has resolved, the row is back in the queue with its bytes saved. Giving way
    // is not a failure, so no attempt is counted.
    expect(await row('a')).toMatchObject({ status: 'queued', bytesDone: 150_000, attempts: 0 });
    downloads.onPlayerState(CHANNEL);
    await wait(60_000);
    // A minute of playback doesn't release the hold. The progress is 150,000 of 400,000 bytes,
    // which is 0.375.
    expect(downloads.getView().items).toMatchObject([{ hold: 'playback', progress: 0.375 }]);

    downloads.onPlayerState(IDLE);
    // The queue waits three seconds after the player becomes idle: nothing is asked at 2999 ms,
    // and the transfer resumes one millisecond later.
    await wait(2999);
    expect(device.asked).toEqual(['a@0']);
    await wait(1);
    await device.deliver();
    expect(device.asked).toEqual(['a@0', 'a@150000']);
    expect(events.map(({ type }) => type)).toEqual(['paused-for-playback', 'resumed', 'completed']);
  });

  // The last column is the number of transport calls after 13 seconds: a second call means that
  // the yield has lapsed, and a single one that the queue is still held.
  test.each([
    ['lapses when no playback follows', IDLE, 2],
    ['stays while the player holds a stream', CHANNEL, 1],
  ])('a yield %s', async (_, before, calls) => {
    const { downloads, device, add, wait } = await createTestDownloads();
    await add('a');
    downloads.onPlayerState(before);
    await downloads.yieldToPlayback();
    await wait(12_999);
    expect(device.calls).toHaveLength(1);
    await wait(1);
    expect(device.calls).toHaveLength(calls);
  });

  test('an account may count a download as a stream until fifteen seconds after it has stopped', async () => {
    const { downloads, add, wait } = await createTestDownloads();
    const counted = [downloads.isCountedAsStream()];
    await add('a');
    counted.push(downloads.isCountedAsStream());
    await downloads.yieldToPlayback();
    downloads.onPlayerState(CHANNEL);
    // The stopped transfer still counts at 14,999 ms and no longer at 15,000 ms. Together with the
    // two samples above, this gives false, true, true, false.
    for (const pauseMs of [14_999, 1]) {
      await wait(pauseMs);
      counted.push(downloads.isCountedAsStream());
    }
    expect(counted).toEqual([false, true, true, false]);
  });

  test('a yield outlasts the reports of the downloaded film that still plays', async () => {
    const { downloads, device, download, add, wait } = await createTestDownloads();
    // The variant id "dl:a" names the downloaded file, so playing it uses no connection and
    // doesn't hold the queue by itself.
    const film: PlayerActivity = { ...CHANNEL, variantId: 'dl:a', itemId: 'a' };
    await download('a');
    await add('b');
    downloads.onPlayerState(film);
    const yielded = downloads.yieldToPlayback();
    downloads.onPlayerState(film);
    await yielded;
    await wait(0);
    // The film is reported before and during the yield, and neither report ends it: the second
    // title has been asked for only once.
    expect(device.asked).toEqual(['a@0', 'b@0']);
    // Here the awaited stream does start, which uses up the yield. When the player goes back to
    // the file, the queue moves again after three seconds.
    downloads.onPlayerState(CHANNEL);
    downloads.onPlayerState(film);
    await wait(3000);
    expect(device.asked).toEqual(['a@0', 'b@0', 'b@0']);
  });

  test('a yield outlasts the opening of a stream of a film that is also downloaded', async () => {
    const { downloads, device, download, add, wait } = await createTestDownloads();
    await download('a');
    await add('b');
    await downloads.yieldToPlayback();
    // While a title loads, the null variant doesn't tell whether the file or a stream will play.
    // The yield has to last through these five seconds, until the next report shows a stream.
    downloads.onPlayerState({ ...CHANNEL, status: 'loading', variantId: null, itemId: 'a' });
    await wait(5000);
    downloads.onPlayerState({ ...CHANNEL, itemId: 'a' });
    expect(device.asked).toEqual(['a@0', 'b@0']);
  });

  // Each case overrides part of a playing channel. A downloaded title frees the queue unless its
  // variant turns out to be a stream, and an error frees it unless a retry is coming.
  test.each<[string, Partial<PlayerActivity>, string]>([
    ['a downloaded file', { variantId: 'dl:a', itemId: 'a' }, 'downloading'],
    ['a downloaded title that is still loading', { variantId: null, itemId: 'a' }, 'downloading'],
    ['a downloaded title streamed after all', { itemId: 'a' }, 'queued'],
    ['an error about to be retried', { status: 'error', liveRetry: true }, 'queued'],
    ['a final error', { status: 'error' }, 'downloading'],
  ])('the queue follows %s in the player', async (_, activity, status) => {
    const { downloads, download, add, wait, row } = await createTestDownloads();
    await download('a');
    await add('b');
    downloads.onPlayerState({ ...CHANNEL, ...activity });
    await wait(0);
    expect((await row('b'))?.status).toBe(status);
  });

  test('mobile data holds the queue until Wi-Fi returns or the user allows it', async () => {
    const { downloads, device, add, wait } = await createTestDownloads();
    await add('a');
    await device.begin(1000);
    await device.switchTo('cellular');
    expect(downloads.getView().items).toMatchObject([{ hold: 'wifi' }]);
    await device.switchTo('wifi');
    // An unknown network is held like mobile data. Had the second transfer gone on, allowing
    // mobile data would not have led to a third request.
    await device.switchTo('unknown');
    await downloads.setSettings({ wifiOnly: false });
    await wait(0);
    expect(device.asked).toEqual(['a@0', 'a@1000', 'a@1000']);
  });

  test('a paused title keeps its bytes and lets the next one start; removing all leaves nothing', async () => {
    const { downloads, device, add, wait, row } = await createTestDownloads();
    await add('a', 'b');
    await device.begin(1000);
    await downloads.pause('a');
    // This title isn't paused, and resuming it must not start a second transfer: "b@0" appears
    // only once below.
    await downloads.resume('b');
    await wait(0);
    expect(await row('a')).toMatchObject({ status: 'paused', bytesDone: 1000, bytesTotal: FILM_BYTES });
    // The resumed title doesn't interrupt the one under way; it is asked for only after that one
    // has been delivered.
    await downloads.resume('a');
    await device.deliver();
    expect(device.asked).toEqual(['a@0', 'b@0', 'a@1000']);
    expect(await downloads.removeAll()).toBe(2);
    expect([device.sizes.size, downloads.getView().items]).toEqual([0, []]);
  });

  test('a title paused just as its turn comes stays paused', async () => {
    const { downloads, wait, row } = await createTestDownloads();
    await downloads.enqueueMovie('a');
    // The pause comes with no wait after the title is added, when its transfer may be about to
    // start. No active title may remain afterwards.
    await downloads.pause('a');
    await wait(0);
    expect([(await row('a'))?.status, downloads.getView().activeId]).toEqual(['paused', null]);
  });

  test('a stopped service stays quiet; its next start squares the rows with the folder', async () => {
    const { downloads, device, store, download, add, wait, row } = await createTestDownloads();
    await download('lost');
    await add('a');
    await device.begin(1000);
    downloads.stop();
    await wait(0);
    // One call for each of the two titles and none after the stop: the interrupted transfer is not
    // started again.
    expect(device.calls).toHaveLength(2);

    // Leaves the row as a sudden kill would: still marked as downloading, with a count that lags
    // behind the 1000 bytes on disk.
    await store.downloads.update('a', { status: 'downloading', bytesDone: 0 });
    device.sizes.delete((await row('lost'))?.fileName ?? '');
    // No row owns this file, so the next start has to delete it.
    device.sizes.set('stray.mp4', 5);
    await downloads.start();
    await wait(0);
    expect(await row('lost')).toMatchObject({ status: 'failed', failReason: 'missing', bytesDone: 0 });
    // The transfer resumes from the real size of the file, not from the 0 in the row, and the only
    // file left is the partial one.
    expect([device.call.asked, [...device.sizes.values()]]).toEqual(['a@1000', [1000]]);
  });
});

describe('a bad server', () => {
  test('an error page never becomes a film: six tries on the schedule, then the row fails', async () => {
    const { downloads, device, events, add, wait, row } = await createTestDownloads();
    const sendPage = () =>
      device.call.answer(200, { 'content-type': 'text/html', 'content-length': '200000' });
    await add('a');
    // Five delays separate six tries. Each round checks that the next request has not been sent
    // one millisecond early, then that it is sent on time.
    for (const [index, delayMs] of [5000, 15_000, 45_000, 120_000, 300_000].entries()) {
      await sendPage();
      await wait(delayMs - 1);
      expect(device.calls).toHaveLength(index + 1);
      await wait(1);
    }
    await sendPage();
    expect(events).toEqual([{ type: 'failed', title: 'a', reason: 'unavailable' }]);
    // The page leaves neither a file nor a size. Had its 200,000 bytes been kept as the total,
    // later attempts would compare the film with the wrong length.
    expect([device.sizes.size, (await row('a'))?.bytesTotal]).toEqual([0, null]);

    await downloads.retry('a');
    await wait(0);
    await device.deliver();
    expect(downloads.hasLocal('a')).toBe(true);
  });

  test('a silent one is asked again at once, then makes way for the titles behind it', async () => {
    const { device, add, wait, row } = await createTestDownloads();
    await add('a', 'b');
    await wait(45_000);
    await wait(45_000);
    // The first silence of 45 seconds leads to an immediate second request; after another one, the
    // next title gets its turn.
    expect(device.asked).toEqual(['a@0', 'a@0', 'b@0']);
    await device.deliver();
    await wait(14_999);
    expect(device.call.asked).toBe('b@0');
    await wait(1);
    // The silent title comes back after 15 seconds, and its silences have used up none of its
    // attempts.
    expect([device.call.asked, (await row('a'))?.attempts]).toEqual(['a@0', 0]);
  });

  test('another file behind the same address is never joined to the first, even after a kill', async () => {
    const { device, launch, add, wait, row } = await createTestDownloads();
    await add('a');
    // The first file announces 900,000 bytes, unlike the film that the server offers later. This
    // saved total is what tells the two apart.
    await device.begin(1000, 900_000);
    await launch();
    await device.call.accept();
    // The restart from 0 fails before a byte is written, so the old 1000 bytes are still there.
    // Their old total has to stay with them, or the next attempt would join two different files.
    await device.call.answer(503);
    await wait(5000);
    await device.call.accept();
    await device.deliver();
    // Each "a@1000" finds another size and is followed by a restart from 0. Only the last one goes
    // through, and the completed file has the length of the new film.
    expect(device.asked).toEqual(['a@0', 'a@1000', 'a@0', 'a@1000', 'a@0']);
    expect(await row('a')).toMatchObject({
      status: 'completed',
      bytesDone: FILM_BYTES,
      bytesTotal: FILM_BYTES,
    });
  });

  test('a partial file that is about to be emptied counts against neither the quota nor the free space', async () => {
    const { downloads, device, add, wait, row } = await createTestDownloads();
    await downloads.setSettings({ quotaBytes: 2 * GB });
    device.capacity = 3 * GB;
    await add('a');
    await downloads.pause('a');
    device.sizes.set((await row('a'))?.fileName ?? '', 1.5 * GB);
    await downloads.resume('a');
    await wait(0);
    // A 200 answer carries the whole file, so the 1.5 GB on disk are about to go. Counted as free
    // again, they leave 3 GB for a body of 2 GB; otherwise 1.5 GB would be too little.
    await device.call.answer(200, { 'content-length': `${2 * GB}` });
    await device.call.send(1000);
    expect([(await row('a'))?.status, [...device.sizes.values()]]).toEqual(['downloading', [1000]]);
  });

  // Both cases lower a limit after the transfer has been admitted. The quota case leaves 1 GB less
  // the 0.95 GB of the big film; the space case stops at the same point, although about 1 GB of
  // the device is still empty.
  test.each<[string, (world: Awaited<ReturnType<typeof createTestDownloads>>) => unknown]>([
    ['quota', ({ downloads }) => downloads.setSettings({ quotaBytes: GB })],
    ['space', ({ device }) => Object.assign(device, { capacity: 2 * GB })],
  ])('an endless stream stops for %s, and its file goes', async (reason, leave50Megabytes) => {
    const world = await createTestDownloads();
    const { downloads, device, store, download, add, row } = world;
    await downloads.setSettings({ quotaBytes: 8 * GB });
    await download('big');
    const bigFile = (await row('big'))?.fileName ?? '';
    device.sizes.set(bigFile, 0.95 * GB);
    await store.downloads.update('big', { bytesDone: 0.95 * GB });

    await add('a');
    // Without a content length the size of the body is unknown, so the limits have to be checked
    // again as the bytes arrive.
    await device.call.answer(200);
    await leave50Megabytes(world);
    for (let sent = 0; sent < 4; sent++) await device.call.send(10_000_000);
    expect((await row('a'))?.status).toBe('downloading');
    // The first four blocks make 40 MB and pass. The fifth reaches 50 MB, and the transfer ends
    // there.
    await device.call.send(10_000_000);
    // The partial file has been deleted, so the row goes back to 0 bytes and only the big film
    // remains on disk.
    expect(await row('a')).toMatchObject({ status: 'failed', failReason: reason, bytesDone: 0 });
    expect([...device.sizes.keys()]).toEqual([bigFile]);
  });
});

test('removing all spares the titles that the adult lock hides, and their transfer', async () => {
  const { downloads, device, store, adult, download, add } = await createTestDownloads();
  await download('a');
  // Marks the title as adult for a single lookup, which is enough because the row keeps the flag
  // from then on.
  vi.spyOn(store.vod, 'adultIds').mockResolvedValueOnce(new Set(['x']));
  await add('x');
  expect(await downloads.removeAll()).toBe(1);
  await device.deliver();
  // The hidden title was asked for once and then completed, so removing the others did not
  // interrupt its transfer.
  expect([device.asked, downloads.hasLocal('x')]).toEqual([['a@0', 'x@0'], true]);

  // With the lock open, the same call also reaches the hidden title and its file.
  adult.openFor(5);
  expect([await downloads.removeAll(), device.sizes.size]).toEqual([1, 0]);
});

test('a removal that can’t be saved loses no file and doesn’t block the queue', async () => {
  const { downloads, device, store, download, add, wait } = await createTestDownloads();
  await download('a');
  await add('b');
  vi.spyOn(store.downloads, 'remove').mockRejectedValueOnce(new Error('Disk full'));
  // The error reaches the caller, who learns that nothing was removed.
  await expect(downloads.removeAll()).rejects.toThrow('Disk full');
  await wait(0);
  await device.deliver();
  const [a, b] = await store.downloads.all();
  // Both files are complete: the failed removal left the first one on disk, and the queue went on
  // to finish the second.
  expect([a, b].map((row) => device.sizes.get(row?.fileName ?? ''))).toEqual([FILM_BYTES, FILM_BYTES]);
  expect(downloads.getView().readyIds).toEqual(new Set(['a', 'b']));
});

test('an unexpected error puts the row back for five seconds', async () => {
  const { device, adapters, add, wait } = await createTestDownloads();
  // The error comes from reading the file's size, which happens before the transport is called, so
  // no request is sent. It is raised once, and the try after five seconds succeeds.
  vi.spyOn(adapters.files, 'size').mockRejectedValueOnce(new Error('Unreadable'));
  await add('a');
  expect(device.asked).toEqual([]);
  await wait(5000);
  expect(device.asked).toEqual(['a@0']);
});

test('progress reaches the view at most every 700 ms', async () => {
  const { downloads, device, add, wait } = await createTestDownloads();
  await add('a');
  await device.begin(1000);
  // The first 1000 bytes have arrived, but the view was published too recently to show them.
  expect(downloads.getView().items).toMatchObject([{ bytesDone: 0 }]);
  await wait(700);
  await device.call.send(99_000);
  // After the pause, the next block brings the view up to date in one step: 1000 and 99,000 make
  // 100,000 of 400,000 bytes, a quarter.
  expect(downloads.getView().items).toMatchObject([{ bytesDone: 100_000, progress: 0.25 }]);
});
