/*
 * Runs the library against a fresh test store for each test: filters, counts, searches, guide
 * links, reliability and programmes. The tests share five channels written at time 1, and each
 * adds the entries, links or programmes it needs. Most lists are compared as ids joined by spaces,
 * so these checks cover the order as well as the members.
 */
import { openTestStore } from '@test/support/store';
import { ANY_CHANNEL, channelRow, entryRow, newSource, program } from '@test/support/store-rows';
import { beforeEach, expect, test } from 'vitest';
import type { ChannelListOptions, EpgLink, LibraryRepository, ScheduledProgram, Store } from '@/core/store';

const HOUR = 3_600_000;

let store: Store;
let library: LibraryRepository;
beforeEach(async () => {
  store = await openTestStore();
  library = store.library;
  await store.sources.insert(newSource('a'));
  // Only tf1 and m6 are given a popularity, 1 and 2, so they lead the plain lists. The other three
  // tie and are expected in alphabetical order.
  await library.applyChannels(
    [
      channelRow('tf1', { popularity: 1, number: 1, tvgIds: ['tf1.fr'] }),
      channelRow('m6', { popularity: 2, number: 6, searchText: '100% m_6 | tele decalee' }),
      channelRow('foot', { category: 'sport' }),
      channelRow('bbc', { language: 'en', category: 'sport' }),
      channelRow('xxx', { adult: true }),
    ],
    [],
    1,
  );
});

const idsOf = (channels: { id: string }[]) => channels.map(({ id }) => id).join(' ');
const listed = async (options: Partial<ChannelListOptions> = {}) =>
  idsOf(await library.listChannels({ ...ANY_CHANNEL, ...options }));
const link = (channelId: string): EpgLink => ({ channelId, epgChannelId: `${channelId}.tv`, method: 'name' });
const titlesOf = (scheduled: ScheduledProgram[]) => scheduled.map(({ program }) => program.title);

// Every case changes one part of a filter that lets all five channels through. `adultOnly` without
// `includeAdult` has no effect of its own, so xxx goes and the other four stay. A limit of 2 after
// an offset of 1 skips tf1 and stops after bbc.
test.each<[Partial<ChannelListOptions>, string]>([
  [{}, 'tf1 m6 bbc foot xxx'],
  [{ languages: [] }, ''],
  [{ languages: ['fr', 'en'], pickLanguages: ['en'] }, 'bbc'],
  [{ adultOnly: true }, 'xxx'],
  [{ adultOnly: true, includeAdult: false }, 'tf1 m6 bbc foot'],
  [{ category: 'sport' }, 'bbc foot'],
  [{ limit: 2, offset: 1 }, 'm6 bbc'],
])('the filter %j lists "%s"', async (options, expected) => {
  expect(await listed(options)).toBe(expected);
});

test('hidden channels leave lists and counts, and a damaged hidden list hides nothing else', async () => {
  expect(await library.countChannels(ANY_CHANNEL)).toBe(5);
  // Only 'm6' is a usable id here. The null and the 3 beside it, the null value, the object and
  // the cut-off JSON must neither throw nor hide tf1, so the count falls from 5 to 4.
  await store.kv.set('hidden-dead:a', ['m6', null, 3]);
  await store.kv.set('hidden-dead:b', null);
  await store.kv.set('hidden-dead:c', { id: 'tf1' });
  // Written by SQL, so that the stored text is broken JSON.
  await store.database.driver.run(`INSERT INTO kv VALUES ('hidden-dead:d', '["tf1"')`);
  expect(await listed()).toBe('tf1 bbc foot xxx');
  expect(await library.countChannels(ANY_CHANNEL)).toBe(4);
  // Channels asked for by id come in the order of the ids, hidden ones too, and an unknown id is
  // left out.
  expect(idsOf(await library.getChannels(['xxx', 'none', 'm6', 'bbc']))).toBe('xxx m6 bbc');
});

test('counts ignore the choice they are offered for, and follow a rebuild', async () => {
  const filter = { ...ANY_CHANNEL, category: 'sport', pickLanguages: ['fr'] };
  // The category is ignored but the picked language holds: tf1, m6 and xxx make 3, foot makes 1,
  // and the English bbc is not counted.
  expect(await library.categoryCounts(filter)).toEqual([
    { category: 'autres', count: 3 },
    { category: 'sport', count: 1 },
  ]);
  // All five channels count here, so neither the picked language nor the category narrows the
  // result.
  expect(await library.languageCounts(filter)).toEqual([
    { language: 'fr', count: 4 },
    { language: 'en', count: 1 },
  ]);
  // The rebuilt bbc no longer asks for English and takes the default of the row helper, which
  // moves it to the French count.
  await library.applyChannels([channelRow('bbc')], [], 2);
  expect(await library.languageCounts(filter)).toEqual([{ language: 'fr', count: 5 }]);
});

// All terms must match: tf1 has an 'f' but no 'oo'. The signs % and _ are taken literally. A term
// may run over a space when it begins with a word, so 'teledeca' finds 'tele decalee' while
// 'ledeca' does not.
test.each([
  [['f', 'oo'], [], 'foot'],
  [['%'], [], 'm6'],
  [['_'], [], 'm6'],
  [['teledeca'], [], 'm6'],
  [['ledeca'], [], ''],
  [['tf'], ['sport'], 'tf1 foot'],
  [[], ['sport'], 'foot'],
  [[], [], ''],
])('searching %j or the categories %j finds "%s"', async (terms, categories, expected) => {
  expect(
    idsOf(await library.searchChannels(terms, { languages: ['fr'], includeAdult: false }, categories)),
  ).toBe(expected);
});

test('a channel found by its words comes before the popular ones of the category', async () => {
  // With a limit of 1 there is room for one channel: foot matches the word, while tf1 is the most
  // popular one of the category.
  const found = await library.searchChannels(['foot'], ANY_CHANNEL, ['autres'], 1);
  expect(idsOf(found)).toBe('foot');
});

test('a rebuilt channel keeps its guide link and first-seen time', async () => {
  await library.setEpgLinks([link('tf1')]);
  // The rebuild runs at time 9, yet the first-seen time stays 1. A gone key without a channel, as
  // 'ch:unknown', does no harm.
  await library.applyChannels([channelRow('tf1', { name: 'TF1' })], ['ch:m6', 'ch:unknown'], 9);
  expect(await library.getChannel('tf1')).toMatchObject({
    name: 'TF1',
    epgChannelId: 'tf1.tv',
    epgMatch: 'name',
    firstSeenAt: 1,
  });
  expect(await library.getChannel('m6')).toBeNull();
});

test('only the guide links that changed are written', async () => {
  const changes = async () =>
    (await store.database.driver.get<{ n: number }>('SELECT total_changes() AS n'))?.n ?? 0;
  await library.setEpgLinks([link('tf1'), link('m6'), link('bbc')]);
  const before = await changes();
  // Two rows change: m6, where the later of its two links wins, and bbc, whose link is cleared
  // because the new list lacks it. tf1 is the same as before, and no channel is called unknown.
  await library.setEpgLinks([link('tf1'), link('m6'), { ...link('m6'), method: 'stream' }, link('unknown')]);
  expect((await changes()) - before).toBe(2);
  expect((await library.getChannels(['tf1', 'm6', 'bbc'])).map(({ epgMatch }) => epgMatch)).toEqual([
    'name',
    'stream',
    null,
  ]);
});

test('the guide order: with programmes, then by number, then favourites; the same on every page', async () => {
  await library.setEpgLinks(['tf1', 'm6', 'foot', 'bbc'].map(link));
  await store.epg.replacePrograms('a', [
    program('tf1.tv', 0, 10),
    ...['m6', 'foot', 'bbc'].map((id) => program(`${id}.tv`, 0, 20)),
  ]);
  await store.favorites.add('live', 'foot', 1);
  // The programme of tf1 ends at 10, not after it, so tf1 falls behind despite its number 1. Among
  // the others m6 has a number, and foot is a favourite, which puts it before bbc.
  expect(await listed({ guideFrom: 10 })).toBe('m6 foot bbc tf1 xxx');
  const pages = [0, 2, 4].map((offset) => listed({ guideFrom: 10, limit: 2, offset }));
  expect(await Promise.all(pages)).toEqual(['m6 foot', 'bbc tf1', 'xxx']);
});

test('reliability is that of the best tried variant; catch-up that of the deepest', async () => {
  const second = entryRow('tf1b', { canonicalKey: 'ch:tf1', archiveDays: 7 });
  await library.syncEntries(
    'a',
    [entryRow('tf1', { archiveDays: 2 }), second, entryRow('m6'), entryRow('foot')],
    1,
  );
  for (const [key, ok] of [
    ['tf1', true],
    ['tf1', false],
    ['tf1b', false],
    ['m6', false],
  ] as const) {
    await store.variants.recordAttempt(`a:${key}`, { ok, startupMs: null, at: 1 });
  }
  const ids = ['tf1', 'm6', 'foot', 'bbc'];
  // tf1 has one success in two attempts, 0.5, which beats the 0 of tf1b. A channel with untried
  // variants gives null; bbc has no entry at all and is absent.
  expect(Object.fromEntries(await library.channelReliability(ids))).toEqual({ tf1: 0.5, m6: 0, foot: null });
  expect(Object.fromEntries(await library.archiveDaysOfChannels(ids))).toEqual({ tf1: 7 });
});

test('programmes are found by time and by title, with their channel', async () => {
  await library.setEpgLinks([link('tf1'), link('m6')]);
  await store.epg.replacePrograms('a', [
    program('tf1.tv', 0, HOUR, { title: 'Journal fini' }),
    program('tf1.tv', HOUR, 1.5 * HOUR, { title: 'Journal télévisé', category: 'Info' }),
    program('tf1.tv', 30 * HOUR, 31 * HOUR, { title: 'Journal de demain' }),
    program('m6.tv', 0.5 * HOUR, 3 * HOUR, { title: 'Long journal' }),
    program('m6.tv', 3 * HOUR, 4 * HOUR, { title: 'Journal du soir' }),
    program('unlinked.tv', 0, 9 * HOUR, { title: 'Journal perdu' }),
  ]);
  await library.rememberProgramLanguages([{ epgChannelId: 'tf1.tv', start: HOUR, language: 'fr' }]);
  // The start is included and the end is not: at HOUR the first programme is over and the second
  // has just begun.
  expect(await library.programsOnAir(ANY_CHANNEL, HOUR, 9)).toMatchObject([
    {
      channel: { id: 'tf1', category: 'autres' },
      program: { start: HOUR, end: 1.5 * HOUR, category: 'Info' },
      textLanguage: 'fr',
    },
    { channel: { id: 'm6' }, textLanguage: null },
  ]);
  // 'Journal télévisé' lasts half an hour, less than the HOUR asked for, and 'Journal du soir'
  // starts exactly at the upper limit, so both are left out. A length of exactly HOUR is enough.
  expect(titlesOf(await library.programsStarting(ANY_CHANNEL, 0, 3 * HOUR, HOUR, 9))).toEqual([
    'Journal fini',
    'Long journal',
  ]);
  const search = async (terms: string[], limit = 9) =>
    titlesOf(await library.searchPrograms(terms, ANY_CHANNEL, HOUR, limit));
  // What has ended by HOUR is dropped and the rest is sorted by start, so the programme already
  // running comes first.
  expect(await search(['journal'])).toEqual([
    'Long journal',
    'Journal télévisé',
    'Journal du soir',
    'Journal de demain',
  ]);
  expect(await search(['journal'], 3)).toHaveLength(3);
  expect(await search(['journal', 'televise'])).toEqual(['Journal télévisé']);
  const noLanguage = { ...ANY_CHANNEL, languages: [] };
  expect(await library.searchPrograms(['journal'], noLanguage, HOUR, 9)).toEqual([]);
});

test("a panel's stream guide leads to the channel of its stream", async () => {
  await library.syncEntries('a', [entryRow('xt_live_1', { canonicalKey: 'ch:tf1' })], 1);
  // The stream key equals the key of the entry above, whose canonical key leads to tf1.
  const channel = { id: 'xt:a:1', displayNames: ['TF1'], iconUrl: null, streamKey: 'xt_live_1' };
  await store.epg.upsertStreamGuides('a', [{ channel, programs: [] }]);
  expect(await library.streamGuideLinks()).toEqual([{ channelId: 'tf1', epgChannelId: 'xt:a:1' }]);
  expect((await library.allChannelsForEpg()).find(({ id }) => id === 'tf1')?.tvgIds).toEqual(['tf1.fr']);
});
