import { gzipSync } from 'node:zlib';
import { type Fault, guideParts, type StandIns, startStandIns } from '@test/stand-ins';
import { fileDraft } from '@test/support/library';
import { openTestStore } from '@test/support/store';
import { program } from '@test/support/store-rows';
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import {
  createLogger,
  createMemorySink,
  HOUR_MS,
  noYield,
  systemTimers,
  TaskQueue,
  type Timers,
} from '@/core/base';
import { memorySecretStore, readSourceSecret } from '@/core/device';
import { ImportService } from '@/core/import';
import { createFetchHttpClient } from '@/core/sources';
import type { GuideChannel } from '@/core/store';
import type { GuideDeps, GuideProgress } from './guide-types';
import { importApiGuide } from './import-api-guide';
import { importEpg } from './import-epg';
import { relinkGuide } from './relink-guide';

const GUIDE = { channels: 10, programmesPerChannel: 24 };
const FAILED = { programs: 0, matchedChannels: 0, failure: 'epg-unavailable' };

let provider: StandIns;
let deps: GuideDeps;
let log: ReturnType<typeof createMemorySink>;

beforeEach(async () => {
  // Forty channels, of which the XMLTV guide knows ten.
  provider = await startStandIns({ entries: 400, guide: GUIDE });
  log = createMemorySink();
  deps = {
    store: await openTestStore(),
    secrets: memorySecretStore(),
    http: createFetchHttpClient(),
    now: Date.now,
    slicer: () => noYield,
    logger: createLogger(log.sink),
    relinks: new TaskQueue(),
  };
});

afterEach(async () => {
  await provider.close();
  await deps.store.close();
});

/**
 * No credentials are passed, so a locator with placeholders can't be resolved; one of the failing
 * cases below relies on that.
 */
const importGuide = (sourceId: string, locator: string, changes: Partial<GuideDeps> = {}) =>
  importEpg({ ...deps, ...changes }, { sourceId, locator, credentials: null });
/**
 * `GuideDeps` holds a function that gives the slicer, while the service takes the slicer itself,
 * hence the override. Each call makes a new service over the same store and secrets.
 */
const importer = () => new ImportService({ ...deps, slicer: noYield });
/**
 * `now` moves the whole timetable, which lets a test serve an outdated guide or match a clock of
 * its own.
 */
const guideText = (size = GUIDE, now = Date.now()) => [...guideParts(size, now)].join('');
const listChannels = () => deps.store.library.listChannels({ languages: null, includeAdult: true });

async function addPlaylist(): Promise<string> {
  return (await importer().addSource({ type: 'm3u-url', url: provider.playlistUrl() })).sourceId;
}

/**
 * `method` is undefined when no channel has that name, but null when the channel is listed without
 * a guide. A test that expects null therefore also proves that the channel exists.
 */
async function onAir(name: string) {
  const channel = (await listChannels()).find((listed) => listed.name === name);
  const id = channel?.epgChannelId ?? '';
  const lineup = (await deps.store.epg.nowNext([id], Date.now())).get(id);
  return { method: channel?.epgMatch, now: lineup?.now?.title, next: lineup?.next?.title };
}

describe('an XMLTV guide', () => {
  test.each([
    ['plain', {}],
    ['gzip', { gzip: true }],
    ['redirected', { fault: 'redirect' }],
  ] as const)('%s, it replaces the stored one and gives channels their now and next', async (_, form) => {
    const sourceId = await addPlaylist();
    // The larger guide goes in first, so that 240 afterwards proves a replacement: a merge would
    // have left at least its 2160 programmes.
    await importGuide(sourceId, provider.serve('/big.xml', guideText({ ...GUIDE, channels: 90 })));
    expect(await deps.store.epg.count()).toBe(90 * 24);

    const outcome = await importGuide(sourceId, provider.guideUrl(form));

    expect(outcome).toEqual({ programs: 240, matchedChannels: 0, failure: null });
    expect(await deps.store.epg.count()).toBe(240);
    // The import itself makes no links, hence the 0 above. This separate pass links one channel to
    // each of the ten in the guide.
    expect(await relinkGuide(deps)).toBe(10);
    expect(await onAir('TF1')).toEqual({
      method: 'tvg-id',
      now: expect.any(String),
      next: expect.any(String),
    });
  });

  test('only the days around now are stored, and progress is told in bytes', async () => {
    const sourceId = await addPlaylist();
    // At half past, both ends of the window fall between full hours, so no programme that changes
    // on the hour merely touches an end and blurs the count.
    const now = Date.UTC(2030, 0, 10, 12, 30);
    const text = guideText({ channels: 1, programmesPerChannel: 240 }, now - 120 * HOUR_MS);
    const reports: GuideProgress[] = [];

    const outcome = await importEpg(
      { ...deps, now: () => now },
      { sourceId, locator: provider.serve('/week.xml', text), credentials: null },
      (report) => reports.push(report),
    );

    // Of the 240 programmes on offer, 85 remain: 48 hours back, the one on air and 36 hours ahead.
    expect(outcome.programs).toBe(48 + 1 + 36);
    expect(reports[0]).toEqual({ stage: 'epg', done: 0, total: null });
    // Measured in bytes, because `text.length` would come out smaller as soon as the text holds an
    // accented letter.
    expect(reports.at(-1)?.done).toBe(Buffer.byteLength(text));
  });

  // These helpers return functions because the table below is built while the tests are collected,
  // before `beforeEach` has started a provider that could give an address.
  const spoilt =
    (fault: Fault, gzip = false) =>
    () =>
      provider.guideUrl({ fault, gzip });
  const served = (body: () => string | Uint8Array) => () => provider.serve('/spoilt', body());
  // Larger than the stored guide, so that even a part of it would show in the count if it got
  // through.
  const largerGuide = () => guideText({ ...GUIDE, channels: 90 });

  // However a guide fails, the outcome, the stored rows and the log entry must be alike. Some
  // cases pass the transfer itself: a text short of its last 2000 characters arrives whole as far
  // as the connection can tell, so only its missing end gives it away. Last month's guide is
  // complete, but at 720 hours back it has nothing within the two days that are kept.
  test.each([
    ['never answers', spoilt('hang')],
    ['stalls', spoilt('stall')],
    ['is refused', spoilt('401')],
    ['is missing', spoilt('404')],
    ['lists nothing', spoilt('empty')],
    ['is a web page', spoilt('html')],
    ['loses its connection', spoilt('cut')],
    ['loses its connection inside the gzip', spoilt('cut', true)],
    ['ends early on a sound connection', served(() => largerGuide().slice(0, -2000))],
    ['is half a gzip', served(() => gzipSync(largerGuide()).subarray(0, -200))],
    ['is last month’s', served(() => guideText(GUIDE, Date.now() - 720 * HOUR_MS))],
    ['unfolds without end', served(() => gzipSync(Buffer.alloc(60_000_000, '<tv>')))],
    ['needs credentials that are gone', () => `${provider.url}/xmltv.php?username={{u}}&password={{p}}`],
  ])('one that %s fails and leaves the stored one alone', async (_, address) => {
    const sourceId = await addPlaylist();
    // Adding the playlist has already stored the guide of 240 programmes that the failing one must
    // not touch.
    const before = await deps.store.epg.guideChannels();
    // Whatever delay is asked for, the timer fires after 300 ms, so a server that hangs or stalls
    // doesn't hold up the test for the real time limit.
    const impatient: Timers = { ...systemTimers, after: (_delayMs, task) => systemTimers.after(300, task) };

    const http = createFetchHttpClient(fetch, impatient);
    const outcome = await importGuide(sourceId, address(), { http });

    expect(outcome).toEqual(FAILED);
    expect(await deps.store.epg.count()).toBe(240);
    expect(await deps.store.epg.guideChannels()).toEqual(before);
    expect(log.records().at(-1)).toMatchObject({ level: 'warn', event: 'guide failed' });
    // The whole log is searched, since a password could slip in through any message or field.
    expect(JSON.stringify(log.records())).not.toContain(provider.password);
  });

  // A source made from a file brings channels but no guide, so there is nothing to protect. The
  // first text lists all its programmes before it breaks off in an open tag, which is why the full
  // 240 are expected.
  test.each([
    ['stops short', () => guideText().replace('</tv>', '<programme'), 240],
    ['lists nothing', () => guideText({ ...GUIDE, programmesPerChannel: 0 }), 0],
  ])('with none stored, one that %s gives what it has', async (_, text, programs) => {
    const { sourceId } = await importer().addSource(fileDraft(['FR: TF1']));

    const outcome = await importGuide(sourceId, provider.serve('/first.xml', text()));

    expect(outcome).toEqual({ programs, matchedChannels: 0, failure: null });
    // `programs && 1` expects one link for 240 programmes and none for 0: a guide without
    // programmes leaves no guide channel to link to.
    expect([await deps.store.epg.count(), await relinkGuide(deps)]).toEqual([programs, programs && 1]);
  });

  test('a connection lost while the device is offline is told as such', async () => {
    // The same cut connection is 'epg-unavailable' in the table above; only this answer turns it
    // into 'no-internet'.
    const offline = { connectivity: { isOnline: async () => false } };
    const outcome = await importGuide(await addPlaylist(), provider.guideUrl({ fault: 'cut' }), offline);
    expect(outcome).toEqual({ ...FAILED, failure: 'no-internet' });
  });

  test.each([
    ['French', 'Un homme part dans la nuit avec son chien pour la ville.', 'name'],
    ['English', 'The story of a man who walks into the night with his dog.', 'tvg-id'],
  ])(
    'one that has run out gives way to a running one, unless that is in another language: %s',
    async (_, description, method) => {
      await addPlaylist();
      // The playlist's guide keeps its channels and loses its programmes, which is what running
      // out looks like to the relink.
      await deps.store.database.driver.run('DELETE FROM programs');
      // The running guide needs a source of its own, because `replaceGuide` replaces everything
      // that a source had.
      const { sourceId } = await importer().addSource(fileDraft(['FR: TF1']));
      const channel = { id: 'une', displayNames: ['TF1'], iconUrl: null, streamKey: null };
      // Three equal descriptions let `guideTextLanguage` decide at the third: 2 of 3 is still
      // below the share of 0.7, 3 of 3 is not.
      const programs = [0, 1, 2].map((hour) => {
        const start = Date.now() + hour * HOUR_MS;
        return program(channel.id, start, start + HOUR_MS, { description });
      });
      await deps.store.epg.replaceGuide(sourceId, [channel], programs);

      await relinkGuide(deps);

      // 'name' means that the link moved to the running guide, 'tvg-id' that it stayed with the
      // empty one.
      expect((await onAir('TF1')).method).toBe(method);
    },
  );

  // Each key is the name of one version of the channel and its value the tvg-id, empty for none.
  // The guide's country has to follow from the ids, from the marks in the names and from how often
  // each occurs: two BE against one FR give TF1.be, while one each of FR, BE and CH gives TF1.fr.
  test.each([
    ['its ids’ country', { 'BE| TF1': 'TF1.fr', 'CH| TF1': 'TF1.fr', 'FR| TF1': 'TF1.fr' }, 'TF1.fr'],
    ['its ids’ country, left out of a name', { 'BE| TF1': 'TF1.fr', TF1: 'TF1.fr' }, 'TF1.fr'],
    ['their own country against a foreign id', { 'FR| TF1': 'TF1.uk', TF1: 'TF1.uk' }, 'TF1.fr'],
    ['most versions’ country', { 'FR| TF1': '', 'BE| TF1': '', 'BE| TF1 HD': '' }, 'TF1.be'],
    ['France among equals', { 'FR| TF1': '', 'BE| TF1': '', 'CH| TF1': '' }, 'TF1.fr'],
    ['most versions, not of the only id', { 'FR| TF1': '', 'FR| TF1 HD': '', 'BE| TF1': 'TF1.be' }, 'TF1.fr'],
    ['the one country that is told', { TF1: '', 'TF1 HD': '', 'FR| TF1': '' }, 'TF1.fr'],
    ['its name, when only a foreign version is marked', { TMC: '', 'TMC HD': '', 'BE| TMC': '' }, 'TMC.fr'],
    ['the country told beside a language', { 'AR| MBC': '', 'MA| MBC': '' }, 'MBC.ma'],
  ])('a channel with versions from several countries has the guide of %s', async (_, ids, expected) => {
    const lines = Object.entries(ids).map(([name, tvgId]) => ({ name, tvgId }));
    const { sourceId } = await importer().addSource(fileDraft(lines));
    // The display name is the id's first three letters, so TF1.be and TF1.fr are both called TF1
    // and only the country can tell them apart.
    const guide = ['TF1.be', 'TF1.fr', 'TMC.fr', 'MBC.be', 'MBC.ma'].map((id) => ({
      id,
      displayNames: [id.slice(0, 3)],
      iconUrl: null,
      streamKey: null,
    }));
    // None of them gets programmes, so none is preferred for being on air.
    await deps.store.epg.replaceGuide(sourceId, guide, []);

    await relinkGuide(deps);

    // A list with a single entry also proves that all versions were merged into one channel.
    expect((await listChannels()).map(({ epgChannelId }) => epgChannelId)).toEqual([expected]);
  });

  test('a channel whose country an earlier version of the app told wrongly gets its guide at the next start', async () => {
    await addPlaylist();
    await deps.store.database.driver.run("UPDATE channels SET country = 'BE'");
    await relinkGuide(deps);
    // Null shows that the wrong country really costs the channel its guide; otherwise the renewal
    // below would prove nothing.
    expect((await onAir('TF1')).method).toBeNull();

    // The calls run one after the other, and the second finds nothing left to renew. No relink
    // follows here, so the renewal has to restore the link itself.
    expect([await importer().renewChannels(), await importer().renewChannels()]).toEqual([true, false]);

    expect((await onAir('TF1')).method).toBe('tvg-id');
  });

  test('a channel stored before its spelling was known has the guide of that same name', async () => {
    const { store } = deps;
    const { sourceId } = await importer().addSource(fileDraft(['FR: Histoire']));
    // `channelNameKeys` reads `histoire` from this key. The guide's name is read by today's rules,
    // so the two meet only through the alias keys that it adds.
    await store.database.driver.run(
      "UPDATE channels SET canonical_key = 'ch:fr:histoire', name = 'Histoire'",
    );
    const guide = { id: 'histoire', displayNames: ['Histoire'], iconUrl: null, streamKey: null };
    await store.epg.replaceGuide(sourceId, [guide], []);

    expect(await relinkGuide(deps)).toBe(1);
  });

  test('a channel is not linked to a guide that speaks another language', async () => {
    const sourceId = await addPlaylist();
    // Only the descriptions change. The ids still fit exactly, so the 0 below shows that the
    // language outweighs even a matching tvg-id.
    const english = guideText().replace(
      /<desc.*?<\/desc>/g,
      '<desc>The story of a man who walks into the night with his dog.</desc>',
    );
    await importGuide(sourceId, provider.serve('/english.xml', english));
    expect(await relinkGuide(deps)).toBe(0);
  });
});

describe('a panel’s short guides', () => {
  const streamsAsked = () => provider.requests.filter((request) => request.includes('get_short_epg')).length;

  // Adding a panel runs the whole import, short guides included, so requests and links can be
  // checked as soon as this returns.
  async function addPanel() {
    const { url: server, username, password } = provider;
    const { sourceId } = await importer().addSource({ type: 'xtream', server, username, password });
    const secret = await readSourceSecret(deps.secrets, sourceId);
    if (!secret) throw new Error('The panel was stored without its secret');
    return { sourceId, secret };
  }

  test('they are asked once for each wanted channel that the XMLTV guide lacks', async () => {
    const { sourceId, secret } = await addPanel();
    // Other languages are hidden by the initial preferences, so only the French channels are
    // wanted.
    const french = (await listChannels()).filter(({ language }) => language === 'fr');

    expect(streamsAsked()).toBe(french.length - GUIDE.channels);
    expect((await onAir('TF1')).method).toBe('tvg-id');
    expect(await onAir('LCI')).toEqual({
      method: 'stream',
      now: expect.any(String),
      next: expect.any(String),
    });
    // Asking again at once finds every wanted channel linked to a guide that still runs, so no
    // stream is left to ask.
    expect(await importApiGuide(deps, sourceId, secret)).toEqual({ programs: 0, channels: 0 });
  });

  test('they are asked again once they have run out', async () => {
    const { sourceId, secret } = await addPanel();
    // A day later the XMLTV guide has run out as well, so its ten channels join those that were
    // asked before.
    const channels = streamsAsked() + GUIDE.channels;
    const tomorrow = { ...deps, now: () => Date.now() + 24 * HOUR_MS };
    expect(await importApiGuide(tomorrow, sourceId, secret)).toEqual({ channels, programs: channels * 24 });
  });

  test('they stand in for an XMLTV guide that has run out', async () => {
    const { sourceId, secret } = await addPanel();
    // Ids of short guides begin with `xt:`, so this empties the XMLTV guide alone and leaves its
    // channels in place.
    await deps.store.database.driver.run("DELETE FROM programs WHERE epg_channel_id NOT LIKE 'xt:%'");
    expect(await importApiGuide(deps, sourceId, secret)).toMatchObject({ channels: GUIDE.channels });
    // `importApiGuide` relinks before it asks and not after it stores, so the new guides still
    // have to be linked.
    await relinkGuide(deps);
    expect(await onAir('TF1')).toMatchObject({ method: 'stream', now: expect.any(String) });
  });

  test('they stand in for another source’s XMLTV guide that has run out', async () => {
    // The order matters: the playlist's guide must be stored and emptied before the panel arrives,
    // whose own XMLTV guide is then missing.
    await addPlaylist();
    await deps.store.database.driver.run('DELETE FROM programs');
    provider.misbehave('guide', '404');
    await addPanel();
    expect(await onAir('TF1')).toMatchObject({ method: 'stream', now: expect.any(String) });
  });

  // Both places are tried, so that the test can't pass merely because the running guide happens to
  // come first or last.
  test.each([0, 1])('one that has run out doesn’t hide another panel’s (%d)', async (exhaustedPlace) => {
    const { sourceId } = await addPanel();
    // While the first panel's guides still ran, the second would not be asked for the same
    // channels and would have no guide for LCI.
    await deps.store.database.driver.run('DELETE FROM programs');
    const sourceIds = [sourceId, (await addPanel()).sourceId];
    const guides = (await deps.store.epg.guideChannels()).filter(
      ({ displayNames }) => displayNames[0] === 'LCI',
    );
    const lineupOf = (channel: GuideChannel) => {
      // One lineup ended an hour ago and the other runs for another hour. Both start at 0, so the
      // end alone decides which is on air.
      const end = Date.now() + (channel.sourceId === sourceIds[exhaustedPlace] ? -HOUR_MS : HOUR_MS);
      return [
        { epgChannelId: channel.id, start: 0, end, title: 'Le direct', description: null, category: null },
      ];
    };
    for (const channel of guides) {
      await deps.store.epg.upsertStreamGuides(channel.sourceId, [{ channel, programs: lineupOf(channel) }]);
    }

    await relinkGuide(deps);

    // The 2 guards the setup: with a single guide for LCI there would be nothing to hide.
    expect([guides.length, (await onAir('LCI')).now]).toEqual([2, 'Le direct']);
  });

  test('one that has run out doesn’t hide a running XMLTV guide', async () => {
    const { sourceId } = await addPanel();
    const { epg } = deps.store;
    const lineup = (epgChannelId: string, end: number) => [
      { epgChannelId, start: 0, end, title: 'Le direct', description: null, category: null },
    ];
    const channel = (await epg.guideChannels()).find(({ displayNames }) => displayNames[0] === 'LCI');
    if (!channel) throw new Error('The panel gave no guide for LCI');
    // An end of 1 is one millisecond after the start of 1970, so this lineup is long over.
    await epg.upsertStreamGuides(sourceId, [{ channel, programs: lineup(channel.id, 1) }]);
    const xmltvChannel = { ...channel, id: 'info', streamKey: null };
    // The playlist is added before `replaceGuide` runs, so this single channel takes the place of
    // the guide that came with it.
    await epg.replaceGuide(await addPlaylist(), [xmltvChannel], lineup('info', Date.now() + HOUR_MS));

    await relinkGuide(deps);

    expect(await onAir('LCI')).toMatchObject({ method: 'name', now: 'Le direct' });
  });

  test('they outlive a refresh of the XMLTV guide alone', async () => {
    const { sourceId } = await addPanel();
    expect(await importer().refreshEpg(sourceId)).toMatchObject({ programs: 240, failure: null });
    // `now` would be undefined if the refresh had dropped the short guides along with the old
    // XMLTV guide.
    expect((await onAir('LCI')).now).toBeDefined();
  });

  test.each(['empty', '500'] as const)(
    'a panel that answers %s is given up after twelve streams',
    async (fault) => {
      // The XMLTV guide has to be missing too, or its programmes would be counted below.
      provider.misbehave('guide', '404');
      provider.misbehave('get_short_epg', fault);
      await addPanel();
      // No guide ever comes, so the limit on fruitless streams holds whether or not such an answer
      // counts as a failure.
      expect(streamsAsked()).toBe(12);
      expect(await deps.store.epg.count()).toBe(0);
    },
  );

  // Eight guides lift the limit on fruitless streams, so only failures in a row can end the run
  // early. With 429 that makes 8 + 12 = 20 calls. An empty list is still a successful answer and
  // resets the count, so all 40 channels are asked.
  test.each([
    ['locks the account out', 8 + 12, () => new Response(null, { status: 429 })],
    ['has nothing', 40, () => Response.json({ epg_listings: [] })],
  ])('a panel that %s after eight guides is asked for %d', async (_, expectedCalls, answer) => {
    const { sourceId, secret } = await addPanel();
    // With other languages shown, all forty channels are wanted and not just the French ones.
    await deps.store.kv.updatePreferences({ hideOtherLanguages: false });
    await deps.store.database.driver.run('DELETE FROM programs');
    // The panel's timestamps are in seconds, so 3600 makes a programme of one hour that is on air
    // now.
    const start = Date.now() / 1000;
    const listing = { title: 'Le direct', start_timestamp: start, stop_timestamp: start + 3600 };
    let calls = 0;
    const http = createFetchHttpClient(async () =>
      ++calls > 8 ? answer() : Response.json({ epg_listings: [listing] }),
    );
    expect(await importApiGuide({ ...deps, http }, sourceId, secret)).toEqual({ channels: 8, programs: 8 });
    expect(calls).toBe(expectedCalls);
  });
});
