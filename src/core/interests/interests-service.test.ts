/*
 * Runs the interests service against test services and a clock that the tests move by hand. The
 * cases cover the stored list and its lock, the home view, the alerts, the film picks and the
 * cache behind the suggestions. Programmes, works and history are written to the store first, and
 * the service is then asked as a screen would ask it. Only a few calls are replaced, to make them
 * fail, to fix their answer or to count them.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { storeFrenchWorks } from '@test/support/french-works';
import { openTestServices } from '@test/support/services';
import { ANY_CHANNEL, newSource, program, vodRow } from '@test/support/store-rows';
import { storeTelevisedChannels } from '@test/support/televised-library';
import { expect, test, vi } from 'vitest';
import { fold, HOUR_MS, MINUTE_MS } from '@/core/base';
import type { VodRow } from '@/core/store';
import { MAX_INTERESTS } from './interest-list';
import { createInterest } from './rules/create-interest';

const NOW = Date.UTC(2026, 0, 15, 18);
/**
 * Long enough to be recognised as English, which the home test confirms through textLanguage.
 */
const ENGLISH = 'The story of a man who goes to the mountain with his friends and finds what they have lost.';

async function setUp() {
  const clock = new DrivenClock(NOW);
  return { clock, ...(await openTestServices({ now: clock.now })) };
}

const refused = (error: string) => ({ ok: false, error });

/**
 * The credits go into the search text, so a search can find a work by a name in its cast. Without
 * credits, join adds only an empty string.
 */
function work(title: string, addedAt: number, fields: Partial<VodRow> = {}) {
  const searchText = fold([title, fields.credits].join(' '));
  return vodRow(title, {
    addedAt,
    searchText,
    ...fields,
  });
}

test('an interest added again is merged, keeps its id when renamed, and can be restored', async () => {
  const { interests } = await setUp();
  // Started together on purpose: both labels give the same id, and neither add may lose the terms
  // of the other. The second says nothing about notify, so true must survive.
  await Promise.all([
    interests.add({ kind: 'keyword', label: '  Grand   Nord ', notify: true }),
    interests.add({ kind: 'keyword', label: 'grand nord', terms: ['Banquise'] }),
  ]);
  const id = 'keyword:grand-nord';
  expect(await interests.list()).toMatchObject([
    { id, label: 'Grand Nord', terms: ['grand nord', 'banquise'], notify: true },
  ]);

  // "Pôle" and "pole" fold to the same term and the blank one is dropped, which leaves a single
  // term. The id still has the old label.
  await interests.update(id, { label: 'Pôle', terms: ['Pôle', 'pole', ''] });
  const removed = await interests.remove(id);
  expect(await interests.list()).toEqual([]);
  if (removed.ok) await interests.restore(removed.interest);
  // The creation date shows that the original record came back, rather than a new one built from
  // its label.
  expect(await interests.list()).toMatchObject([
    { id, label: 'Pôle', terms: ['pole'], notify: true, createdAt: NOW },
  ]);
});

test('blank or long labels, unknown ids and one interest too many are refused', async () => {
  const { interests } = await setUp();
  const add = (label: string) => interests.add({ kind: 'keyword', label });
  // With 61 adds at once, exactly one refusal proves that counting and writing happen in the same
  // step.
  const added = await Promise.all(
    Array.from({ length: MAX_INTERESTS + 1 }, (_, index) => add(`mot ${index}`)),
  );
  expect(added.filter(({ ok }) => !ok)).toEqual([refused('too-many')]);
  // The list is full by now, but "mot 0" is already in it, so this is a merge and needs no room.
  expect((await add('mot 0')).ok).toBe(true);
  // In turn: only spaces, a sign that folds to nothing, one character over the limit, and an
  // update that blanks the label.
  expect([
    await add('  '),
    await add('⚽'),
    await add('a'.repeat(61)),
    await interests.update('keyword:mot-0', { label: '' }),
  ]).toEqual(Array(4).fill(refused('empty-label')));
  expect([await interests.update('gone', {}), await interests.remove('gone')]).toEqual(
    Array(2).fill(refused('not-found')),
  );
});

test('while the lock is closed, adult interests can be neither seen nor changed', async () => {
  const { interests, adult, store } = await setUp();
  await adult.setPin('1234');
  // The lock must be open here, or the adult interest of this test couldn't be stored at all.
  await adult.unlock('1234');
  await interests.add({ kind: 'keyword', label: 'Minuit', adult: true });
  await interests.add({ kind: 'team', label: 'PSG' });
  const before = await interests.list();
  adult.lock();

  expect((await interests.list()).map(({ id }) => id)).toEqual(['team:psg']);
  // "Sensuel" carries no adult flag and must be recognised by its label. The last restore brings a
  // plain record whose id belongs to the stored adult one.
  const attempts = await Promise.all([
    interests.add({ kind: 'genre', label: 'Sensuel' }),
    interests.add({ kind: 'keyword', label: 'minuit', notify: true }),
    interests.update('keyword:minuit', { adult: false }),
    interests.update('team:psg', { adult: true }),
    interests.remove('keyword:minuit'),
    interests.restore(createInterest({ kind: 'genre', label: 'Sensuel' }, 0)),
    interests.restore(createInterest({ kind: 'keyword', label: 'Minuit' }, 0)),
  ]);
  expect(attempts).toEqual(Array(7).fill(refused('adult-locked')));
  // Read from the store itself, since the service would hide the adult interest and a change to it
  // would go unnoticed.
  expect(await store.interests.list()).toEqual(before);
});

test('home gives three hits an interest, live and within six hours, even when the film picks fail', async () => {
  const { interests, store, vod } = await setUp();
  expect(await interests.home()).toEqual({ hasInterests: false, live: [], soon: [], films: [] });
  const match = { title: 'Ligue 1 : PSG - OM', start: NOW + 3 * HOUR_MS };
  // Five programmes are on air for one word and three may stay. "Volcan 5" began first but is
  // described in English, and "Volcan 1" falls to the cap. "Volcan 7" starts exactly six hours
  // ahead, which is already too late for home.
  await storeTelevisedChannels(store, [
    ...[1, 2, 3, 4].map((index) => ({
      name: `Doc ${index}`,
      shows: [{ title: `Volcan ${index}`, start: NOW - index * MINUTE_MS }],
    })),
    { name: 'Anglais', shows: [{ title: 'Volcan 5', description: ENGLISH, start: NOW - HOUR_MS }] },
    {
      name: 'Sport',
      shows: [
        { title: 'Volcan 6', start: NOW + HOUR_MS },
        match,
        { title: 'Volcan 7', start: NOW + 6 * HOUR_MS },
      ],
    },
  ]);
  await interests.add({ kind: 'keyword', label: 'volcan' });
  await interests.add({ kind: 'team', label: 'psg' });
  // Breaks one of the reads behind the film picks. Home must then give an empty film row and keep
  // its programmes.
  vi.spyOn(vod, 'forYou').mockRejectedValue(new Error('Broken'));

  expect(await interests.home()).toMatchObject({
    live: [
      { title: 'Volcan 4', channels: [{ id: 'Doc 4', now: { title: 'Volcan 4' } }] },
      { title: 'Volcan 3' },
      { title: 'Volcan 2' },
    ],
    soon: [
      { title: 'Volcan 6', reason: 'Votre envie : volcan', mainEvent: false },
      { title: 'PSG – OM', reason: 'Vous suivez le PSG', mainEvent: true, interestLabel: 'PSG' },
    ],
    films: [],
  });
  expect((await store.library.programsOnAir(ANY_CHANNEL, NOW, 10)).at(-1)?.textLanguage).toBe('en');
  // The wider horizon of seven hours lets "Volcan 7" in, next to "Volcan 6" and the match.
  expect([(await interests.liveNow(2)).length, (await interests.comingUp(7 * HOUR_MS)).length]).toEqual([
    2, 3,
  ]);
});

const CLUB = { kind: 'team', label: 'PSG', notify: true } as const;
const LEAGUE = { kind: 'competition', label: 'Ligue 1', notify: true } as const;
const WORD = { kind: 'keyword', label: 'psg', notify: true } as const;

// The numbers are hours from now. On channels that mark live programmes, the unmarked matches at
// 1, 2.75 and 5 are old ones, so they ring for a word only. Those at 7, 10 and 31 are on a channel
// without marks, where a missing mark says nothing.
test.each([
  ['a club rings for no old match', [CLUB], [3, 6, 7, 10, 12, 31]],
  ['nor does a competition', [LEAGUE], [3, 6, 7, 10, 12, 31]],
  ['a word does', [WORD], [1, 2.75, 3, 5, 6, 7, 10, 12, 31]],
  ['and both ring once for the same match', [CLUB, WORD], [1, 2.75, 3, 5, 6, 7, 10, 12, 31]],
])('where the guide marks what is live, %s', async (_, requests, hours) => {
  const { interests, store } = await setUp();
  const shown = (inHours: number, title: string, lengthHours = 2) => {
    const start = NOW + inHours * HOUR_MS;
    return { title, start, end: start + lengthHours * HOUR_MS };
  };
  await storeTelevisedChannels(store, [
    {
      name: 'Marquée',
      shows: [
        shown(1, 'Ligue 1 : PSG - OM', 1.5),
        shown(2.75, 'Ligue 1 : PSG - OM', 0.25),
        shown(3, 'Ligue 1 : PSG - OM ᴸᶦᵛᵉ'),
        shown(6, 'Ligue 1 : PSG - Lens ᴺᵉʷ'),
      ],
    },
    { name: 'Hier', shows: [shown(-20, 'Le plateau ᴸᶦᵛᵉ'), shown(5, 'Ligue 1 : PSG - Brest')] },
    { name: 'Partagée', shows: [shown(-20, 'Le plateau ᴸᶦᵛᵉ')] },
    { name: 'Sans marque', shows: [7, 10, 31].map((inHours) => shown(inHours, 'Ligue 1 : PSG - Nice')) },
  ]);
  const match = shown(12, 'Ligue 1 : PSG - Metz');
  // This channel shares its name with a marked one of another source. Its match at 12 hours has to
  // ring for the club, so the marks of one source mustn't count for the other.
  await store.sources.insert(newSource('b'));
  await store.epg.replacePrograms('b', [program('Partagée', match.start, match.end, match)]);
  for (const request of requests) await interests.add(request);

  const upcoming = await interests.upcoming(36 * HOUR_MS);
  expect(upcoming.map(({ startsAt }) => (startsAt - NOW) / HOUR_MS)).toEqual(hours);
  // The match in an hour is an old one, yet it is on the screen in each of the four cases: only
  // alerts leave old matches out.
  expect(await interests.comingUp(2 * HOUR_MS)).toMatchObject([{ title: 'PSG – OM' }]);
});

test('film picks are dealt in turns, without what was watched or only matched in the credits', async () => {
  const { interests, store, vod } = await setUp();
  const genres = ['Crime'];
  await storeFrenchWorks(store, 'movie', [
    work('Le Volcan', 9, { genres }),
    work('Vu', 8, { genres }),
    work('Vu ailleurs', 8, { genres }),
    work('Polar récent', 7, { genres }),
    work('Polar aimé', 1, { genres }),
    work('Volcan éteint', 5),
    work('Autre', 6, { credits: 'Jean Volcan' }),
  ]);
  await storeFrenchWorks(store, 'series', [work('Commencée', 4, { genres }), work('Neuve', 3, { genres })]);
  // Three ways of having watched something: a film played here, an episode that stands for its
  // series, and a film marked as seen.
  await store.history.record({ itemType: 'movie', itemId: 'Vu', variantId: null, watchedAt: 0 });
  await store.history.record({
    itemType: 'series-episode',
    itemId: 'Commencée:s1e2',
    variantId: null,
    watchedAt: 0,
  });
  await vod.toggleListed('seen', 'Vu ailleurs');
  // The recommendations hold "Polar aimé" alone, which lifts it to the front of its list although
  // it was added first.
  vi.spyOn(vod, 'forYou').mockResolvedValue({ items: await vod.list('movie', { query: 'aimé' }), why: null });
  await interests.add({ kind: 'genre', label: 'polar' });
  await interests.add({ kind: 'keyword', label: 'volcan' });

  // "Le Volcan" is a crime film too, but the turn of "volcan" reaches it before that of "Policier"
  // does. "Autre" is missing because the word is only in its credits.
  expect(
    (await interests.forYouFilms()).map(({ poster, interestLabel }) => [poster.id, interestLabel]),
  ).toEqual([
    ['Polar aimé', 'Policier'],
    ['Le Volcan', 'volcan'],
    ['Volcan éteint', 'volcan'],
    ['Polar récent', 'Policier'],
    ['Neuve', 'Policier'],
  ]);
});

test('suggestions read the guide once a minute, and again after a failure', async () => {
  const { interests, store, clock } = await setUp();
  await storeTelevisedChannels(store, [
    { name: 'Arte', shows: [{ title: 'Thalassa', start: NOW + 30 * HOUR_MS }] },
  ]);
  // Fails once and then reads for real, so the next call shows whether the failure stayed in the
  // cache.
  const read = vi.spyOn(store.library, 'programsStarting').mockRejectedValueOnce(new Error('Busy'));
  await expect(interests.suggestions('th')).rejects.toThrow('Busy');

  expect(await interests.suggestions('thal')).toMatchObject([{ id: 'show:thalassa', hint: 'Sur Arte' }]);
  // The stored interests are read at each call, so the show disappears from the suggestions at
  // once, although the guide isn't read again. Its mark doesn't make it another show.
  await interests.add({ kind: 'show', label: 'Thalassa ᴺᵉʷ' });
  expect(await interests.suggestions('thal')).toEqual([]);
  // One read that failed and one that succeeded; the last call used the cache.
  expect(read).toHaveBeenCalledTimes(2);
  // At exactly one minute the cached shows have already expired.
  await clock.advance(MINUTE_MS);
  await interests.suggestions();
  expect(read).toHaveBeenCalledTimes(3);
});
