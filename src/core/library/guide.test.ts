/*
 * Runs the library's guide, evening picks, favourites and history against a test store filled with
 * channels and programmes. The clock and the adult lock are read from a shared state object, so a
 * test can move time or unlock halfway. Expected lists are in order, as the ordering is much of
 * what is checked.
 */
import { openTestLibrary } from '@test/support/library';
import { storeTelevisedChannels, type TelevisedChannel } from '@test/support/televised-library';
import { expect, test } from 'vitest';
import { HOUR_MS } from '@/core/base';
import { DeadChannelsRepository } from '@/core/store';

const ENGLISH = 'The team is back in the city with their friends, and they have to find what was lost.';

/**
 * Hours count from local midnight of one fixed day. Negative ones fall on the day before, so
 * at(-4) is 20:00 the previous evening.
 */
const at = (hour: number) => new Date(2026, 1, 10).getTime() + hour * HOUR_MS;
const namesOf = (channels: { name: string }[]) => channels.map(({ name }) => name);
const titlesOf = (programs: { title: string }[] = []) => programs.map(({ title }) => title);

function show(hour: number, title: string, description: string | null = null, hours = 1) {
  return { title, description, start: at(hour), end: at(hour + hours) };
}

async function openWith(channels: TelevisedChannel[]) {
  // The library gets functions that read this object, so changing a field takes effect on the next
  // call.
  const state = { now: at(15.5), isUnlocked: false };
  const app = await openTestLibrary({ now: () => state.now, adultUnlocked: () => state.isUnlocked });
  await storeTelevisedChannels(app.store, channels);
  return { ...app, state };
}

test('the guide lists channels with programmes first, by number; the favourites all at once', async () => {
  const { library, state } = await openWith([
    { name: 'Sans guide', number: 1, category: 'sport' },
    { name: 'Trois', number: 3, shows: [show(15, 'Jeu')] },
    { name: 'Deux', number: 2, shows: [show(15, 'Film')] },
    { name: 'Minuit', adult: true },
  ]);
  // Sans guide has the lowest number but no programmes, so it comes last. Minuit stays out while
  // locked.
  expect(namesOf(await library.guideChannels())).toEqual(['Deux', 'Trois', 'Sans guide']);
  expect(await library.guideChannels({ limit: 1, offset: 1 })).toMatchObject([{ now: { title: 'Jeu' } }]);
  expect(namesOf(await library.guideChannels({ filter: 'sport' }))).toEqual(['Sans guide']);

  state.isUnlocked = true;
  expect(namesOf(await library.guideChannels())).toContain('Minuit');

  for (const id of ['Deux', 'Trois']) {
    // Gives the two favourites different times, since the latest one is expected first.
    state.now++;
    await library.toggleFavorite(id);
  }
  // The limit of 1 and the German filter would each drop a channel, yet both favourites come back.
  const favorites = await library.guideChannels({ filter: 'favorites', limit: 1, languages: ['de'] });
  expect(namesOf(favorites)).toEqual(['Trois', 'Deux']);
});

test('a channel gives its window, strip, schedule and catch-up days', async () => {
  // The clock is at 15:30, so Maintenant is on air and Expiré began 45.5 hours ago. The last two
  // titles are fillers that a guide writes over a gap.
  const shows = [
    show(-30, 'Expiré'),
    show(-4, 'Veille'),
    show(9, 'Matin'),
    show(14, 'Avant'),
    show(15, 'Maintenant'),
    show(16, 'Après'),
    show(17, 'Pas d’information'),
    show(18, ' '),
  ];
  const { library } = await openWith([
    { name: 'A', archiveDays: 1, shows },
    { name: 'B', shows },
    { name: 'C' },
  ]);

  // Avant ends at 15:00, just where the window starts, and is left out; the two fillers inside the
  // window are dropped.
  expect(titlesOf((await library.guidePrograms(['A'], at(15), at(20))).get('A'))).toEqual([
    'Maintenant',
    'Après',
  ]);
  expect(await library.epgStrip('A')).toMatchObject({
    before: { title: 'Avant' },
    now: { title: 'Maintenant' },
    next: { title: 'Après' },
  });
  // One hour ahead and one behind gives 14:30 to 16:30, and a programme that overlaps either edge
  // is included.
  expect(titlesOf(await library.schedule('A', 1))).toEqual(['Avant', 'Maintenant', 'Après']);
  // One archive day reaches back to 15:30 the day before, which keeps Veille and drops Expiré. The
  // newest comes first, and Maintenant has not ended yet.
  expect(
    (await library.channelReplays('A')).map(({ label, programs }) => [label, titlesOf(programs)]),
  ).toEqual([
    ['Aujourd’hui', ['Avant', 'Matin']],
    ['Hier', ['Veille']],
  ]);
  expect(await library.archiveDays(['A', 'B'])).toEqual(new Map([['A', 1]]));
  // B has the same programmes as A but no archive, so nothing can be replayed.
  expect(await library.channelReplays('B')).toEqual([]);
  expect(await library.schedule('C')).toEqual([]);
  expect(await library.epgStrip('gone')).toEqual({ before: null, now: null, next: null });
});

test('tonight is one long programme of each popular channel, the described one first', async () => {
  // B gives nothing to the evening: its first programme lasts half an hour, and the other has an
  // English description.
  const { library, state } = await openWith([
    {
      name: 'A',
      shows: [show(20, 'Journal'), show(21, 'Film', 'Un drame.'), show(22, 'Suite', 'Un autre.')],
    },
    { name: 'B', shows: [show(20, 'Météo', null, 0.5), show(21, 'Friends', ENGLISH)] },
    { name: 'C', shows: [show(19, 'Trop tôt'), show(20.5, 'Match'), show(21.5, 'Débat')] },
    { name: 'D', shows: [show(20, 'Jeu'), show(23, 'Nuit')] },
  ]);
  const tonight = async (count?: number) =>
    titlesOf((await library.tonight(count)).map(({ program }) => program));

  expect(await tonight()).toEqual(['Jeu', 'Match', 'Film']);
  // What is kept and how it is ordered are separate: the described Film stays in a list of two,
  // though it starts last.
  expect(await tonight(2)).toEqual(['Match', 'Film']);
  // At 22:30 Suite is already on air and is not offered; Nuit still has to start.
  state.now = at(22.5);
  expect(await tonight()).toEqual(['Nuit']);
});

test('the user’s own lists keep a dead channel, and leave out a locked or vanished one', async () => {
  const { library, store, state } = await openWith([
    { name: 'Morte' },
    { name: 'Minuit', adult: true },
    { name: 'BBC', language: 'en' },
  ]);
  // The clock moves one step per channel, so Morte is the oldest entry and BBC the newest. No
  // channel is stored under the id "gone".
  for (const itemId of ['Morte', 'gone', 'Minuit', 'BBC']) {
    await store.history.record({
      itemType: 'live',
      itemId,
      variantId: `a:${itemId}`,
      watchedAt: ++state.now,
    });
    expect(await library.toggleFavorite(itemId)).toBe(true);
  }
  // Marks Morte as dead and hidden, which the user's own lists must ignore.
  await new DeadChannelsRepository(store.database).hide('a', ['Morte']);

  expect(namesOf(await library.favorites())).toEqual(['BBC', 'Morte']);
  // The curated lists drop BBC, the English channel, but keep the dead one.
  expect(namesOf(await library.favorites({ curated: true }))).toEqual(['Morte']);
  expect(namesOf(await library.recent(12, { curated: true }))).toEqual(['Morte']);
  expect(await library.history()).toMatchObject([
    { channel: { name: 'BBC', favorite: true }, watchedAt: state.now },
    { channel: { name: 'Morte' }, watchedAt: state.now - 3 },
  ]);
  state.isUnlocked = true;
  expect(namesOf(await library.recent(2))).toEqual(['BBC', 'Minuit']);
  // The vanished channel was watched after Morte but takes no place, so a limit of 3 still gives
  // three channels.
  expect(namesOf(await library.recent(3))).toEqual(['BBC', 'Minuit', 'Morte']);

  await library.clearHistory();
  expect(await library.history()).toEqual([]);
});
