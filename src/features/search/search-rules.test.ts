/*
 * Checks the pure rules behind the search screen without rendering anything: which letters of a
 * title are marked, how the groups are headed and ordered, and how a start time is worded. The
 * tests call the functions directly on small made-up results. Where the order of groups matters,
 * they keep only the headings and compare them as one string.
 */
import { decoratedChannel } from '@test/support/decorated-channel';
import { poster } from '@test/support/posters';
import { expect, test } from 'vitest';
import { highlight } from './highlight';
import { appendVod, channelRows, startLabel } from './search-rows';

// "lejournal" matches across the space, which folds to nothing and stays unmarked. In "aaa" the
// search goes on after the first match, so the third letter is left plain. "œ" folds to two
// letters that come from one character, which is marked whole.
test.each([
  ['Le Bureau des Légendes', 'legende', 'Le Bureau des [Légende]s'],
  ['Le Journal', 'lejournal', '[Le] [Journal]'],
  ['L’Équipe', 'l’eq', '[L]’[Éq]uipe'],
  ['Été', 'E', '[É]t[é]'],
  ['aaa', 'aa', '[aa]a'],
  ['Cœurs noirs', 'coeur', '[Cœur]s noirs'],
  ['🎬 𠮷 Ciné', 'cine', '🎬 𠮷 [Ciné]'],
  ['Canal+', ' !? ', 'Canal+'],
  ['', 'a', ''],
])('"%s" is marked for "%s"', (title, query, expected) => {
  const drawn = highlight(title, query).map(({ text, mark }) => (mark ? `[${text}]` : text));
  expect(drawn.join('')).toBe(expected);
});

// One film is listed out of 35, so its heading leads on; the only series is listed, so its heading
// doesn't. Episodes have no total and count their own rows. 2,550,000 ms are 42.5 minutes, rounded
// up to 43, and a null duration is left out.
test('a heading counts every match, and leads on only when some are left out', () => {
  const series = poster('Les Dormants', { kind: 'series' });
  const rows = appendVod([], {
    movies: [poster('a', { meta: '2019', variantCount: 3 })],
    series: [series],
    episodes: [
      { series, season: 2, episode: 5, title: 'L’Aveu', durationMs: null },
      { series, season: 2, episode: 6, title: 'La Dette', durationMs: 2_550_000 },
    ],
    totals: { movies: 35, series: 1 },
  });
  expect(rows).toMatchObject([
    { title: 'Films', count: 35, more: '/movies' },
    { meta: '2019 · 3 versions' },
    { title: 'Séries', count: 1, more: undefined },
    { meta: '' },
    { title: 'Épisodes', count: 2, more: undefined },
    { meta: 'Les Dormants · S2 É5' },
    { meta: 'Les Dormants · S2 É6 · 43 min' },
  ]);
});

// Series go first only if one of them has the query as its whole title and no film does. "fargo"
// names both and "breaking" names neither, so films stay first.
test.each([
  ['breaking bad', ['El Camino : un film Breaking Bad'], ['Breaking Bad'], 'Séries, Films'],
  ['fargo', ['Fargo'], ['Fargo'], 'Films, Séries'],
  ['breaking', ['El Camino : un film Breaking Bad'], ['Breaking Bad'], 'Films, Séries'],
])('for "%s", with the films %j and the series %j, the groups are %s', (query, films, series, expected) => {
  const found = {
    movies: films.map((title) => poster(title)),
    series: series.map((title) => poster(title, { kind: 'series' })),
    episodes: [],
    totals: { movies: 1, series: 1 },
  };
  const heads = appendVod([], found, query).flatMap((row) => (row.kind === 'head' ? row.title : []));
  expect(heads.join(', ')).toBe(expected);
});

// Films pass ahead of the channels only if the channels were found by category alone and the query
// has several words. The article in "le journal" doesn't count as one. Programmes stay on top,
// since the films go in at the channel heading.
test.each([
  ['le journal de bridget jones', 'category', 'En direct et ce soir, Films, Chaînes'],
  ['le journal de bridget jones', 'name', 'En direct et ce soir, Chaînes, Films'],
  ['journal', 'category', 'En direct et ce soir, Chaînes, Films'],
  ['le journal', 'category', 'En direct et ce soir, Chaînes, Films'],
] as const)('for "%s", with channels found by %s, the groups are %s', (query, reason, expected) => {
  const channel = decoratedChannel('lcp');
  const program = {
    epgChannelId: 'lcp',
    start: 0,
    end: 1,
    title: 'Journal',
    description: null,
    category: null,
  };
  const rows = channelRows([
    { kind: 'programs', picks: [{ channel, program }] },
    { kind: 'channels', hits: [{ channel, reason }] },
  ]);
  const found = { movies: [poster('a')], series: [], episodes: [], totals: { movies: 1, series: 0 } };
  const heads = appendVod(rows, found, query).flatMap((row) => (row.kind === 'head' ? row.title : []));
  expect(heads.join(', ')).toBe(expected);
});

// The clock stands at 20:50 on a Wednesday, and a programme that starts at that very moment has
// begun. Six days ahead the weekday is enough; seven days ahead it would be Wednesday again, so
// the date is added.
test.each([
  [new Date(2026, 11, 30, 20, 50), 'Maintenant'],
  [new Date(2026, 11, 30, 23, 59), 'À 23:59'],
  [new Date(2026, 11, 31, 13, 35), 'Demain à 13:35'],
  [new Date(2027, 0, 5, 0, 5), 'Mardi à 00:05'],
  [new Date(2027, 0, 6, 13, 35), 'Mercredi 6 janvier à 13:35'],
])('a programme found for %s reads "%s"', (start, expected) => {
  expect(startLabel(start.getTime(), new Date(2026, 11, 30, 20, 50).getTime())).toBe(expected);
});
