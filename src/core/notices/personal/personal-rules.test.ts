/*
 * Checks the wording of personal notices and the rules by which episodes count as new. It needs no
 * store or clock: the planner gets an empty sent list and a time of 0, and the memory is parsed
 * from a plain object.
 */
import { expect, test } from 'vitest';
import { knownMemoryFrom } from './known-memory';
import { diffEpisodes, type NewEpisode } from './new-episodes';
import { planPersonalNotices } from './plan-personal-notices';
import type { EnvieTitle, TitleArrival } from './title-arrivals';

const episode = (title: string, season: number, number: number): NewEpisode => ({
  seriesId: title,
  title,
  season,
  episode: number,
});

/**
 * The label doubles as interest id, so arrivals with the same label belong to one envie.
 */
function arrival(
  label: string,
  via: EnvieTitle['via'],
  kind: EnvieTitle['kind'] = 'movie',
  title = 'Titre',
): TitleArrival {
  return { interestId: label, label, kind: 'genre', title: { id: title, kind, title, via } };
}

/**
 * Joins the bodies of all notices, so an unexpected second notice would fail the comparison too.
 */
function textOf(episodes: NewEpisode[], arrivals: TitleArrival[]) {
  return planPersonalNotices({ episodes, arrivals, sent: [], now: 0 })
    .notices.map(({ body }) => body)
    .join();
}

test.each([
  ['Lupin S2 É3 et É4 sont disponibles', [episode('Lupin', 2, 3), episode('Lupin', 2, 4)]],
  ['Lupin : 2 nouveaux épisodes disponibles', [episode('Lupin', 1, 3), episode('Lupin', 2, 1)]],
  ['Lupin : 3 nouveaux épisodes disponibles', [1, 2, 3].map((number) => episode('Lupin', 1, number))],
  ['A et B ont de nouveaux épisodes', [...'AAB'].map((title, number) => episode(title, 1, number))],
  ['A, B et 1 autre série ont de nouveaux épisodes', [...'ABC'].map((title) => episode(title, 1, 1))],
])('new episodes read "%s"', (body, episodes) => {
  expect(textOf(episodes, [])).toBe(body);
});

test.each([
  ['Un nouveau film de science-fiction : Titre', [arrival(' Science-Fiction', 'genre')]],
  ['Une nouvelle série « Comédie » : Titre', [arrival('Comédie', 'genre', 'series')]],
  ['Un nouveau film « Péplum » : Titre', [arrival('Péplum', 'genre')]],
  ['Titre, pour votre envie « pirates »', [arrival('pirates', 'words')]],
  ['4 nouveautés : A, B et 2 autres', [...'ABCD'].map((title) => arrival('x', 'words', 'movie', title))],
])('arrivals read "%s"', (body, arrivals) => {
  expect(textOf([], arrivals)).toBe(body);
});

test('episodes are new only for a series seen before, and none is ever forgotten', () => {
  // `damaged` holds no text list, so it is dropped and its series counts as seen for the first
  // time. `empty` is marked adult below and keeps its empty list, and `away` has no series in this
  // pass.
  const memory = knownMemoryFrom({ known: ['s1e1'], empty: [], away: ['s1e1'], damaged: [1] });
  const episodes = [
    { season: 2, episode: 1 },
    { season: 1, episode: 10 },
  ];
  const series = ['known', 'damaged', 'empty'].map((id) => ({
    id,
    title: id,
    adult: id === 'empty',
    episodes,
  }));
  const { found, known } = diffEpisodes(memory, series);
  // The news is sorted by season and episode, while the memory below keeps the order in which the
  // episodes came.
  expect(found).toEqual([episode('known', 1, 10), episode('known', 2, 1)]);
  expect(Object.fromEntries(known)).toEqual({
    known: ['s1e1', 's2e1', 's1e10'],
    empty: [],
    away: ['s1e1'],
    damaged: ['s2e1', 's1e10'],
  });
});
