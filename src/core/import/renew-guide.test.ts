import { type StandIns, startStandIns } from '@test/stand-ins';
import { fileDraft, openTestLibrary, panelDraft, type TestLibrary } from '@test/support/library';
import { newSource } from '@test/support/store-rows';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';

const GUIDE = { channels: 10, programmesPerChannel: 40 };

let provider: StandIns;
let app: TestLibrary;

beforeEach(async () => {
  // Both the app's clock and the provider's.
  vi.useFakeTimers({ toFake: ['Date'] });
  // Forty channels, of which the XMLTV guide knows ten.
  provider = await startStandIns({ entries: 400, guide: GUIDE });
  app = await openTestLibrary();
});
afterEach(async () => {
  vi.useRealTimers();
  await provider.close();
});

/**
 * A function, since `provider` is only there once `beforeEach` has run.
 */
const linkDraft = () => ({ type: 'm3u-url', url: provider.playlistUrl() }) as const;
/**
 * The faked date stands still between calls, and the steps add up: 11 hours and then 37 put a test
 * 48 hours after its import.
 */
const later = (durationMs: number) => vi.setSystemTime(Date.now() + durationMs);
const dueIds = () => app.importer.sourcesToRenew();
/**
 * Counts from the start of the provider, the import's own requests included, so tests compare with
 * an earlier count.
 */
const askedFor = (what: string) => provider.requests.filter((request) => request.includes(what)).length;
/**
 * Counts the channels that have a programme running at the faked time, so it falls to 0 once the
 * stored guide has ended.
 */
const onAir = async () => (await app.library.liveChannels()).filter(({ now }) => now).length;
const sourceOf = (id: string) => app.store.sources.get(id);

test('the guide of a source is renewed every twelve hours, and nothing else of it changes', async () => {
  const { sourceId } = await app.importer.addSource(linkDraft());
  const before = [await sourceOf(sourceId), await onAir()];
  const playlistReads = askedFor('get.php');

  later(11 * HOUR_MS);
  // `renewGuide` checks for itself whether the source is due. At 11 hours it returns false without
  // reading.
  expect([await dueIds(), await app.importer.renewGuide(sourceId)]).toEqual([[], false]);
  later(37 * HOUR_MS);
  expect([await dueIds(), await onAir()]).toEqual([[sourceId], 0]);

  expect(await app.importer.renewGuide(sourceId)).toBe(true);
  // The row is compared whole: a renewal must not pass for an import, so the time of the last
  // import stays too.
  expect([await sourceOf(sourceId), await onAir()]).toEqual(before);
  expect(askedFor('get.php')).toBe(playlistReads);
  // The import is 59 hours old by now, but the renewal's own twelve hours of rest count: 11 hours
  // are too few, 12 are enough.
  later(11 * HOUR_MS);
  expect(await dueIds()).toEqual([]);
  later(HOUR_MS);
  expect(await dueIds()).toEqual([sourceId]);
});

test.each(['404', 'empty', 'cut'] as const)(
  'a guide that answers “%s” leaves the old one, and is asked again an hour later, also after a restart',
  async (fault) => {
    const { sourceId } = await app.importer.addSource(linkDraft());
    const before = [await sourceOf(sourceId), await app.store.epg.count()];
    later(13 * HOUR_MS);
    provider.misbehave('guide', fault);

    expect(await app.importer.renewGuide(sourceId)).toBe(false);

    // `noteGuide` is only called after a reading that brought programmes, so a failure leaves the
    // row as it was.
    expect([await sourceOf(sourceId), await app.store.epg.count()]).toEqual(before);
    // Stands for the restart: a new library over the same store. The time of the last reading is
    // kept there, so the hour of rest goes on.
    app = await openTestLibrary({ store: app.store, secrets: app.secrets });
    later(59 * MINUTE_MS);
    expect(await dueIds()).toEqual([]);
    later(MINUTE_MS);
    expect(await dueIds()).toEqual([sourceId]);
  },
);

test('a guide that fails while its source is added is read again at once, then hourly, until the source is “ok”', async () => {
  provider.misbehave('guide', '404');
  const { sourceId } = await app.importer.addSource(linkDraft());
  const added = await sourceOf(sourceId);
  // Due at once, though the import is brand-new: no reading has been noted yet, and
  // `epg-unavailable` sets the twelve hours aside.
  expect([added?.lastErrorKind, await dueIds()]).toEqual(['epg-unavailable', [sourceId]]);

  expect(await app.importer.renewGuide(sourceId)).toBe(false);
  later(59 * MINUTE_MS);
  expect([await sourceOf(sourceId), await dueIds()]).toEqual([added, []]);
  later(MINUTE_MS);
  expect(await dueIds()).toEqual([sourceId]);

  provider.behave();
  expect(await app.importer.renewGuide(sourceId)).toBe(true);
  // Only the status and the error change. The time of the import stays that of `added`.
  expect(await sourceOf(sourceId)).toEqual({ ...added, status: 'ok', lastErrorKind: null });
  expect([await dueIds(), await onAir()]).toEqual([[], GUIDE.channels]);
});

test('one that fails in a refresh is read again at once too, unless the user types an address that works', async () => {
  const { sourceId } = await app.importer.addSource(linkDraft());
  later(13 * HOUR_MS);
  await app.importer.renewGuide(sourceId);
  // Needed because the clock stands still: the refresh must be later than the reading at 13 hours,
  // or the rest noted there, which lasts until hour 25, would still hold the source back.
  later(HOUR_MS);
  provider.misbehave('guide', '404');
  await app.importer.resync(sourceId);
  expect(await dueIds()).toEqual([sourceId]);

  provider.behave();
  const epgUrl = provider.guideUrl({ gzip: true });
  await app.importer.updateSource(sourceId, { name: '', origin: { type: 'unchanged' }, epgUrl });
  expect([(await sourceOf(sourceId))?.status, await dueIds()]).toEqual(['ok', []]);
});

test('last night’s programmes stay for their replays when a guide is renewed in the morning', async () => {
  const { sourceId } = await app.importer.addSource(panelDraft(provider));
  const { driver } = app.store.database;
  const evening = Date.now();
  // Takes what overlaps the ten hours after the import. At the renewal, 13 hours on, that window
  // has been over for three hours.
  const isFromEvening = `start < ${evening + 10 * HOUR_MS} AND stop > ${evening}`;
  const fromEvening = () => driver.all(`SELECT epg_channel_id, start FROM programs WHERE ${isFromEvening}`);
  const before = await fromEvening();
  later(13 * HOUR_MS);

  expect(await app.importer.renewGuide(sourceId)).toBe(true);
  expect(await fromEvening()).toEqual(before);
});

test('short guides make up for a panel’s XMLTV guide that fails, until that is read an hour later', async () => {
  const { sourceId } = await app.importer.addSource(panelDraft(provider));
  later(48 * HOUR_MS);
  provider.misbehave('guide', '404');
  // True although the XMLTV guide failed, as the short guides brought programmes. The reading
  // still counts as incomplete, so the source rests for one hour instead of twelve.
  expect(await app.importer.renewGuide(sourceId)).toBe(true);
  later(HOUR_MS);
  expect(await dueIds()).toEqual([sourceId]);
});

test('a panel’s channels have a guide at every hour, though its XMLTV guide keeps failing', async () => {
  const { sourceId } = await app.importer.addSource(panelDraft(provider));
  const before = await onAir();
  provider.misbehave('guide', '404');
  for (let hour = 1; hour <= 60; hour++) {
    later(HOUR_MS);
    // Reads only when the source is due, so this also checks that the pauses between readings are
    // short enough to leave no gap.
    if ((await dueIds()).length > 0) await app.importer.renewGuide(sourceId);
    // The hour is on both sides so that a failure tells when the guide ran out.
    expect([hour, await onAir()]).toEqual([hour, before]);
  }
});

test('a reading that fails after the app was left is taken up five minutes later', async () => {
  const { sourceId } = await app.importer.addSource(linkDraft());
  later(13 * HOUR_MS);
  provider.misbehave('guide', 'cut');
  // The callback says that the app was left. The failure then counts as cut off, and the five
  // minutes noted before the reading stay in place of the hour.
  await app.importer.renewGuide(sourceId, () => true);
  expect(await dueIds()).toEqual([]);
  later(5 * MINUTE_MS);
  expect(await dueIds()).toEqual([sourceId]);
});

test('the user’s first source is renewed last, as the guide that is read last holds', async () => {
  const { sourceId: first } = await app.importer.addSource(linkDraft());
  const { sourceId: second } = await app.importer.addSource({
    ...linkDraft(),
    url: `${provider.playlistUrl()}&b=1`,
  });
  later(13 * HOUR_MS);
  // `sourcesToRenew` reverses the order of the store's list.
  expect(await dueIds()).toEqual([second, first]);
});

test('sources that are disabled, have no guide or were never imported are left alone', async () => {
  const disabled = await app.importer.addSource(linkDraft());
  await app.store.sources.setEnabled(disabled.sourceId, false);
  await app.importer.addSource(fileDraft(['TF1']));
  // Put straight into the store, so that no import has ever succeeded for it, though it shows a
  // guide address.
  await app.store.sources.insert({ ...newSource('never'), epgDisplayUrl: 'guide.test' });
  // Well past twelve hours, so it isn't their age that keeps these sources out.
  later(24 * HOUR_MS);
  expect(await dueIds()).toEqual([]);
});

test('a panel’s short guides are asked again once they end within twelve hours', async () => {
  const { sourceId } = await app.importer.addSource(panelDraft(provider));
  const asked = askedFor('get_short_epg');
  expect(asked).toBeGreaterThan(0);
  later(13 * HOUR_MS);

  expect(await app.importer.renewGuide(sourceId)).toBe(true);
  // Every channel asked about at the import is asked about again, so the count doubles.
  expect(askedFor('get_short_epg')).toBe(2 * asked);

  later(10 * HOUR_MS);
  // Hour 23: each channel with a short guide still has a programme, as have the ten of the XMLTV
  // guide.
  expect(await onAir()).toBe(asked + GUIDE.channels);
});

test('after a move to another panel that failed, its short guides are not asked by the old numbers', async () => {
  const { sourceId } = await app.importer.addSource(panelDraft(provider));
  const other = await startStandIns({ entries: 400 });
  other.misbehave('get_live_streams', '500');
  const move = app.importer.updateSource(sourceId, { name: '', origin: panelDraft(other) });
  // The import fails after the edit: the source now points to the other panel, while its stored
  // streams still bear the numbers of the first.
  await expect(move).rejects.toThrow();
  later(48 * HOUR_MS);

  await app.importer.renewGuide(sourceId);

  expect(other.requests.filter((request) => request.includes('get_short_epg'))).toEqual([]);
  // `afterEach` closes `provider` only.
  await other.close();
});

test.each([
  ['a refresh', 'resync'],
  ['a removal', 'removeSource'],
] as const)('%s doesn’t wait for the guide that is being renewed', async (_, operation) => {
  const { sourceId } = await app.importer.addSource(linkDraft());
  later(13 * HOUR_MS);
  provider.misbehave('guide', 'hang', 1);
  const asked = askedFor('xmltv.php');
  const renewal = app.importer.renewGuide(sourceId);
  // Waits until the renewal's request has reached the provider. Otherwise the operation could come
  // first, and nothing would be under way.
  await vi.waitUntil(() => askedFor('xmltv.php') > asked);

  await app.importer[operation](sourceId);

  expect(await renewal).toBe(false);
  // Holds for a different reason in each case: a refresh has just imported the source, a removal
  // leaves none to list.
  expect(await dueIds()).toEqual([]);
});
