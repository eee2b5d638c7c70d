/*
 * Checks how show names are counted from a guide and how suggestions are chosen and ordered, with
 * and without typed text. The mined shows are written by hand for the suggestion tests, so those
 * do not depend on the counting. The presets and the club and genre tables are the real ones, so a
 * change to them can move the expected positions.
 */
import { expect, test } from 'vitest';
import { HOUR_MS } from '@/core/base';
import { mineShows } from './mine-shows';
import { type SuggestRequest, suggest } from './suggest';

const show = (name: string, count = 2) => ({ name, count, channelName: 'Arte' });
/**
 * Defaults to an empty field, a locked adult section and nothing stored; a test passes just what
 * it changes.
 */
const offered = (request: Partial<SuggestRequest>) =>
  suggest({ prefix: '', unlocked: false, existing: new Set(), mined: [], ...request });
const labels = (request: Partial<SuggestRequest>) => offered(request).map(({ label }) => label);

test('shows are counted by broadcast, without the generic, the adult, the matches and names too long to follow', async () => {
  const airing = (title: string, channelName = 'Arte', hour = 0) => ({
    title,
    channelId: channelName,
    channelName,
    start: hour * HOUR_MS,
    category: null,
  });
  const ignored = [
    'Ici',
    '2026',
    'Le journal de 20h',
    'Météo',
    'Télé-achat',
    'Nuit XXX',
    'Un si long titre que personne ne pourrait l’ajouter à ses envies',
    'Ligue 1 : PSG - OM',
  ];
  // Finistère starts at the same hour on two channels and counts once. The three spellings of
  // Thalassa start at different hours and count as 3, under the channel that has two of them.
  const mined = await mineShows([
    ...ignored.map((title) => airing(title)),
    airing('Finistère'),
    airing('Finistère', 'TF1'),
    airing('Thalassa - La mer'),
    airing('THALASSA', 'France 3', 1),
    airing('Thalassa', 'France 3', 2),
  ]);
  expect(mined).toEqual([{ name: 'Thalassa', count: 3, channelName: 'France 3' }, show('Finistère', 1)]);
});

test('an empty field offers sport and genres in turn, then six repeated shows', () => {
  // Once falls below the two broadcasts needed and Show 0 is already stored, which leaves seven
  // shows for six places.
  const mined = [show('Once', 1), ...Array.from({ length: 8 }, (_, index) => show(`Show ${index}`))];
  const suggestions = offered({ mined, existing: new Set(['show:show-0']) });
  expect(suggestions.slice(0, 4).map(({ label }) => label)).toEqual([
    'Ligue des champions',
    'Comédie',
    'Ligue 1',
    'Romance',
  ]);
  // 19 sport presets and 9 of the 12 genres come first, since 3 genres are adult and locked: 28 in
  // all.
  expect(suggestions.slice(28).map(({ label }) => label)).toEqual(
    [1, 2, 3, 4, 5, 6].map((index) => `Show ${index}`),
  );
  expect(suggestions.at(-1)).toMatchObject({ source: 'guide', hint: 'Sur Arte · 2 diffusions' });
  expect(offered({ unlocked: true }).filter(({ adult }) => adult)).toHaveLength(3);
});

test('typed text finds what it names, then presets, other rows and shows that it begins', () => {
  // Réal is named exactly, so it passes table rows that merely begin with the text. Boréal has it
  // inside a word and is left out.
  expect(labels({ prefix: 'real', mined: [show('Réalités'), show('Réal', 1), show('Boréal')] })).toEqual([
    'Real Madrid',
    'Réal',
    'Betis Séville',
    'Real Sociedad',
    'Réalités',
  ]);
  expect(labels({ prefix: 'munich' })).toEqual(['Bayern Munich']);
  expect(labels({ prefix: 'toulouse' })).toEqual(['Toulouse']);
  expect(labels({ prefix: 'a coeur', mined: [show('À cœur ouvert')] })).toEqual(['À cœur ouvert']);
  // Neither the preset Sensuel nor the mined show appears, as both count as adult while locked.
  expect(labels({ prefix: 'sensu', mined: [show('Sensuelle')] })).toEqual([]);
  expect(
    labels({ prefix: 'show', mined: Array.from({ length: 50 }, (_, index) => show(`Show ${index}`)) }),
  ).toHaveLength(40);
});
