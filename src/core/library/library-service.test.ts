/*
 * Runs `LibraryService` against a real import: before each test a small playlist is added, a guide
 * is written to the store and the two are linked. The tests then change a preference, the lock or
 * the store, and read again through the service, which has to show the change at once. Most of
 * them share this setup through `app` and `library`; those that need other channels open a second
 * library, called `other` or `empty`. Times are offsets in hours from the fixed `NOW`, which
 * decides what is on air, over or still to come.
 */
import { fileDraft, openTestLibrary, type TestLibrary } from '@test/support/library';
import { storeTelevisedChannels } from '@test/support/televised-library';
import { beforeEach, expect, test } from 'vitest';
import { type CategoryId, HOUR_MS } from '@/core/base';
import type { LibraryService } from './library-service';

const NOW = Date.UTC(2026, 5, 6, 19);
/**
 * The description is what marks a programme as foreign: M6 gets this text below, and the curated
 * lists then treat its programme as not being in the user's language.
 */
const ENGLISH = 'The team is back in the city with their friends, and they have to find what was lost.';

let app: TestLibrary;
let library: LibraryService;
let isUnlocked: boolean;

const namesOf = (channels: { name: string }[]) => channels.map(({ name }) => name);
/**
 * Goes through the search, so it finds an adult channel only while `isUnlocked` is true; without a
 * hit the test fails here.
 */
const idOf = async (name: string) => (await library.search(name))[0]?.channel.id ?? expect.unreachable();

beforeEach(async () => {
  isUnlocked = false;
  // The lock is passed as a function, so a test can flip `isUnlocked` without opening the library
  // again.
  app = await openTestLibrary({ now: () => NOW, adultUnlocked: () => isUnlocked });
  library = app.library;
  // Six entries make five channels, as the two TF1 entries become two versions of one. With the
  // preferences at their start, three of them are listed: `Zorglub` is German and `Minuit` is
  // locked.
  const { sourceId } = await app.importer.addSource(
    fileDraft([
      'FR: TF1 SD',
      'FR: TF1 FHD',
      'FR: M6',
      'FR: RMC Sport 1',
      'DE: Zorglub',
      { name: 'FR: Minuit', group: 'FR | XXX Adultes' },
    ]),
  );
  // Each programme lasts one hour. At -2 it ended an hour before `NOW`, at -0.5 it is halfway
  // through, and at 0 it has just begun.
  const program = (epgChannelId: string, hour: number, title: string, description: string | null = null) => {
    const start = NOW + hour * HOUR_MS;
    return { epgChannelId, start, end: start + HOUR_MS, title, description, category: null };
  };
  await app.store.epg.replaceGuide(
    sourceId,
    ['TF1', 'M6'].map((id) => ({ id, displayNames: [id], iconUrl: null, streamKey: null })),
    [
      program('TF1', -2, 'Football du matin'),
      program('TF1', 0, 'Le journal'),
      program('TF1', 1, 'Football : la finale'),
      program('TF1', 5, 'Paris-SG / Lens'),
      program('TF1', 6, 'Vacances à Paris'),
      program('TF1', 7, 'Le PSG en Coupe'),
      program('TF1', 8, 'Pas romantique'),
      program('M6', -0.5, 'Football stories', ENGLISH),
    ],
  );
  // The guide was written straight to the store after the import, so the channels have to be
  // linked to it now, or they would have no programmes.
  await app.importer.relinkGuide();
});

test('channels come by popularity, in the user’s languages, with now, next and the favourite flag', async () => {
  await app.store.favorites.toggle('live', await idOf('M6'), NOW);

  expect(await library.liveChannels()).toMatchObject([
    { name: 'TF1', now: { title: 'Le journal' }, next: { title: 'Football : la finale' }, favorite: false },
    { name: 'M6', now: { title: 'Football stories' }, next: null, favorite: true },
    { name: 'RMC Sport 1', now: null },
  ]);
  expect(namesOf(await library.liveChannels({ category: 'sport' }))).toEqual(['RMC Sport 1']);
  expect(namesOf(await library.liveChannels({ limit: 1, offset: 1 }))).toEqual(['M6']);
});

test('with other languages shown, only curated lists still keep to the preferred ones', async () => {
  await library.updatePreferences({ hideOtherLanguages: false });

  expect(await library.liveLanguages()).toEqual([
    { code: 'fr', count: 3 },
    { code: 'de', count: 1 },
  ]);
  expect([await library.countLive(), await library.countLive('all', ['de'])]).toEqual([4, 1]);
  // M6 stays in the curated list, but its English programme is left out of `now`; the plain list
  // in the test above does show it.
  expect(await library.liveChannels({ curated: true })).toMatchObject([
    { now: { title: 'Le journal' } },
    { name: 'M6', now: null },
    { name: 'RMC Sport 1' },
  ]);
});

test('adult channels follow the lock, and are listed under their own chip only', async () => {
  isUnlocked = true;
  // Taken while the lock is open, because the search can't give this id once it is closed.
  const id = await idOf('Minuit');
  const view = async () => ({
    chip: (await library.categories()).at(-1),
    listed: namesOf(await library.liveChannels({ category: 'adultes' })),
    counts: [await library.countLive('adultes'), await library.countLive()],
    found: [(await library.search('minuit')).length, (await library.channel(id)) !== null],
  });
  const chip = { id: 'adultes', label: 'Adultes' };

  // The total stays 3 even when unlocked: adult channels count under their own chip alone. The
  // chip itself remains when the lock closes, with a count of 0.
  expect(await view()).toEqual({
    chip: { ...chip, count: 1, locked: false },
    listed: ['Minuit'],
    counts: [1, 3],
    found: [1, true],
  });
  isUnlocked = false;
  expect(await view()).toEqual({
    chip: { ...chip, count: 0, locked: true },
    listed: [],
    counts: [0, 3],
    found: [0, false],
  });
  expect((await library.categories()).slice(0, -1)).toEqual([
    { id: 'all', label: 'Tout', count: 3 },
    { id: 'generalistes', label: 'Généralistes', count: 2 },
    { id: 'sport', label: 'Sport', count: 1 },
  ]);
});

test.each([
  ['football', ['programs', 'channels']],
  ['m6', ['channels']],
  ['journal', ['programs']],
  [' ?! ', []],
])('searching "%s" gives the groups %o', async (query, kinds) => {
  expect((await library.searchAll(query)).map(({ kind }) => kind)).toEqual(kinds);
});

test('a search lists the next eight showings, each on one channel: a favourite, or the first', async () => {
  const { store, library: other } = await openTestLibrary({ now: () => NOW });
  const shown = (hour: number, title = 'Ligue 2 : le multiplex') => ({ title, start: NOW + hour * HOUR_MS });
  const regions = Array.from({ length: 20 }, (_, region) => ({
    name: `Région ${region}`,
    shows: [shown(0)],
  }));
  // In all, 29 showings match. The 21 at hour 0 share a title and a start, so they shrink to one.
  // Hour 3 gives two, as the titles differ, and hours 6 to 18 give five: eight together, and hour
  // 21 is cut. Had the cut to eight come before the merging, the regional channels would have
  // filled the list.
  const hours = [0, 3, 6, 9, 12, 15, 18, 21];
  await storeTelevisedChannels(store, [
    ...regions,
    { name: 'Sport', shows: hours.map((hour) => shown(hour)) },
    { name: 'Foot', shows: [shown(3, 'Ligue 2 : les buts')] },
  ]);
  const found = async () => {
    const [group] = await other.searchAll('ligue 2');
    return group?.kind === 'programs' ? group.picks.map(({ channel }) => channel.name) : [];
  };

  const later = ['Sport', 'Foot', 'Sport', 'Sport', 'Sport', 'Sport', 'Sport'];
  expect(await found()).toEqual(['Région 0', ...later]);
  await other.toggleFavorite('Région 12');
  expect(await found()).toEqual(['Région 12', ...later]);
});

test('a search lists each of an evening’s matches under one title, and a match that names its sides once', async () => {
  const { store, library: other } = await openTestLibrary({ now: () => NOW });
  const shows = ['Football : Ligue 2 BKT', 'Football : Saint-Etienne / Lyon'].map((title, hour) => ({
    title,
    start: NOW + hour * HOUR_MS,
  }));
  const channelsOf = (category: CategoryId, names: string[]) =>
    names.map((name) => ({ name, category, shows }));
  await storeTelevisedChannels(store, [
    ...channelsOf('sport', ['Foot 1', 'Foot 2', 'Foot 2 bis']),
    ...channelsOf('regions', ['Région 1', 'Région 2']),
  ]);
  const link = (channelId: string, epgChannelId = channelId) =>
    ({ channelId, epgChannelId, method: 'name' }) as const;
  // `Foot 2 bis` shares the guide of `Foot 2`, so it adds no showing. The title without sides may
  // stand for a different match on each sports channel, so both of those are listed, while the two
  // regional channels give one. The title that names its sides is one match, listed once.
  const ownGuides = ['Foot 1', 'Foot 2', 'Région 1', 'Région 2'].map((name) => link(name));
  await store.library.setEpgLinks([...ownGuides, link('Foot 2 bis', 'Foot 2')]);

  const groups = await other.searchAll('football');
  const picks = groups.flatMap((group) => (group.kind === 'programs' ? group.picks : []));
  expect(picks.map(({ channel, program }) => `${channel.name}, ${program.title}`)).toEqual([
    'Foot 1, Football : Ligue 2 BKT',
    'Foot 2, Football : Ligue 2 BKT',
    'Région 1, Football : Ligue 2 BKT',
    'Foot 1, Football : Saint-Etienne / Lyon',
  ]);
});

test('programmes are found on air first, and not once they are over', async () => {
  // `Football du matin` is over and absent. The English programme on M6 is found: a search doesn't
  // leave foreign programmes out.
  const picks = await library.searchPrograms('football');
  expect(picks.map(({ channel, program }) => [channel.name, program.title])).toEqual([
    ['M6', 'Football stories'],
    ['TF1', 'Football : la finale'],
  ]);
});

// `PSG` matches the club in both spellings but not `Vacances à Paris`, and `rome` doesn't reach
// `Pas romantique`.
test.each([
  ['PSG', ['Paris-SG / Lens', 'Le PSG en Coupe']],
  ['psg coupe', ['Le PSG en Coupe']],
  ['rome', []],
])('searching "%s" finds the titles %o', async (query, titles) => {
  const picks = await library.searchPrograms(query);
  expect(picks.map(({ program }) => program.title)).toEqual(titles);
});

test.each([
  ['canal plus foot', 'Canal+ Foot'],
  ['Canal Plus HD', 'Canal+'],
  ['tf1 hd', 'TF1'],
  ['tv plus', 'TV Plus'],
  ['tv plus 4K', 'TV Plus'],
])('searching "%s" finds the channel "%s" first', async (query, name) => {
  const { importer, library: other } = await openTestLibrary();
  const names = ['TF1', 'Canal+', 'Canal+ Foot', 'TV Plus', 'L’Équipe'];
  await importer.addSource(fileDraft(names.map((channel) => `FR: ${channel}`)));
  const hits = await other.search(query);
  expect(hits[0]?.channel.name).toBe(name);
  // A channel that matches in several ways must still be listed once.
  expect(new Set(hits.map(({ channel }) => channel.id)).size).toBe(hits.length);
});

// Club names match by club, not by shared words: `psg lyon` leaves out `Paris FC / Lyon`, and `ol
// toulouse` leaves out `Lyon - Stade toulousain`. Numbers match as digits, words or Roman
// numerals, yet they must be there: the 5 in `bath sale 5` is enough to find nothing.
test.each([
  ['psg liverpool', ['Paris-SG / Liverpool', 'Liverpool reçoit le PSG']],
  ['ol toulouse', ['Toulouse FC / Olympique lyonnais']],
  ['lazio rome', ['Lazio Rome / Naples']],
  ['psg lyon', ['PSG - Lyon']],
  ['psg paris fc', ['Paris FC / Paris-SG']],
  ['bath sale 5', []],
  ['les 12 coups', ['Les douze coups de midi']],
  ['rocky 2', ['Rocky II']],
])('searching "%s" finds the programmes %o', async (query, titles) => {
  const titled = [
    'Paris-SG / Liverpool',
    'Liverpool reçoit le PSG',
    'Parisien, Liverpool',
    'Lyon - Stade toulousain',
    'Toulouse FC / Olympique lyonnais',
    'Lazio Rome / Naples',
    'Lazio / AS Roma',
    'Paris FC / Lyon',
    'PSG - Lyon',
    'Paris FC / Metz',
    'Paris FC / Paris-SG',
    'Bath v Sale',
    'Les douze coups de midi',
    'Rocky II',
  ].map((title, place) => {
    // Starts one hour apart, so the results come in the order of the titles above, and all of them
    // are still to come.
    const start = NOW + (10 + place) * HOUR_MS;
    return { epgChannelId: 'TF1', start, end: start + HOUR_MS, title, description: null, category: null };
  });
  const [source] = await library.sources();
  await app.store.epg.replacePrograms(source?.id ?? '', titled);
  const picks = await library.searchPrograms(query);
  expect(picks.map(({ program }) => program.title)).toEqual(titles);
});

test('the best version plays first, unless the user chose another', async () => {
  const id = await idOf('TF1');
  const [best, other] = await library.rankedVariants(id);
  expect(best).toMatchObject({ variant: { quality: 'FHD', reliability: null }, overridden: false });

  // Written to the store behind the service's back; the next ranking has to pick it up.
  await app.store.variants.setOverride(id, other?.variant.id ?? null);
  expect((await library.rankedVariants(id))[0]).toMatchObject({
    variant: { quality: 'SD' },
    overridden: true,
  });
});

test('on-air picks leave foreign programmes out, and fall back on channels without a guide', async () => {
  // M6 drops out for its English programme and RMC Sport 1 for having no guide. TF1's reason
  // follows from a programme that starts exactly at `NOW`.
  expect(await library.onAirForYou()).toMatchObject([
    { channel: { name: 'TF1' }, reason: 'Vient de commencer' },
  ]);

  isUnlocked = true;
  // Deletes all programmes, which leaves the channels themselves to be picked. The lock is open,
  // and `Minuit` still isn't among them.
  await app.store.epg.pruneBefore(Number.MAX_SAFE_INTEGER);
  expect(namesOf((await library.onAirForYou()).map(({ channel }) => channel))).toEqual([
    'TF1',
    'M6',
    'RMC Sport 1',
  ]);
});

// Each pair writes to the same stored object. If both calls read it before either had written, the
// second would undo the first.
test('changes made at the same moment all stay', async () => {
  await Promise.all([
    library.saveSession({ route: '/live' }),
    library.saveSession({ category: 'sport' }),
    library.updatePreferences({ hideAdult: false }),
    library.updatePreferences({ preferredLanguages: ['de'] }),
  ]);

  expect(await library.session()).toMatchObject({ route: '/live', category: 'sport', liveMode: 'discover' });
  expect(await library.preferences()).toMatchObject({ hideAdult: false, preferredLanguages: ['de'] });
});

test('only a user who has channels is spared the welcome', async () => {
  const { library: empty } = await openTestLibrary();

  expect((await empty.bootPreferences()).onboardingCompleted).toBe(false);
  expect((await library.bootPreferences()).onboardingCompleted).toBe(true);
  expect((await library.preferences()).onboardingCompleted).toBe(true);
});

test('each version explains its own playlist entry, the chosen one first', async () => {
  const id = await idOf('TF1');
  const qualities = async () =>
    (await library.explainChannel(id)).map(({ explanation }) => [
      explanation.raw.name,
      explanation.result.quality,
    ]);
  // The ranking puts FHD first, so the second place is the SD version. Choosing it turns the order
  // round, and null turns it back.
  const [, standard] = await library.rankedVariants(id);

  await library.setPreferredVariant(id, standard?.variant.id ?? null);
  expect(await qualities()).toEqual([
    ['FR: TF1 SD', 'SD'],
    ['FR: TF1 FHD', 'FHD'],
  ]);
  await library.setPreferredVariant(id, null);
  expect((await qualities())[0]).toEqual(['FR: TF1 FHD', 'FHD']);
});
