/*
 * Checks how monthly rows become a story, and how the story reads as text. The rows are made by
 * hand, without a store, so a case can hold totals that don't agree with each other; only the
 * dimensions it names matter to it.
 */
import { expect, test } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import type { WatchMonthRow } from '@/core/store';
import { shareText, watchedLabel } from './story-texts';
import { buildYearStory } from './year-story';

function row(
  dimension: string,
  key: string,
  hours: number,
  fields: Partial<WatchMonthRow> = {},
): WatchMonthRow {
  return { month: '2025-03', dimension, key, label: null, watchedMs: hours * HOUR_MS, plays: 1, ...fields };
}

const storyOf = (...rows: WatchMonthRow[]) => buildYearStory(rows, 2025);
/**
 * Each channel gets six minutes, so that the number of channels and plays counts rather than the
 * time.
 */
const channels = (count: number, plays: number) =>
  Array.from({ length: count }, (_, index) => row('channel', `${index}`, 0.1, { plays }));

test('a year without viewing has an empty story, whatever other years hold', () => {
  const story = storyOf(
    row('total', 'all', 9, { month: '2024-12' }),
    row('channel', 'a', 9, { month: '2026-01' }),
  );
  expect(story).toMatchObject({
    totalMs: 0,
    topChannels: [],
    favouriteGenre: null,
    peak: null,
    busiestMonth: null,
  });
  expect(shareText(story)).toBe('Mon année Ivro 2025 commence à peine. Mon profil : Le Curieux.');
});

test('the top five go by time, plays and French order, under their latest name', () => {
  // Channel `a` adds up to three hours. Its latest row, October, has no label, so September's name
  // holds, whatever the order of the rows. `Zap` leads the one-hour channels with two plays, `Été`
  // sorts next to `Eau` rather than after `Zen`, and `Zen` drops out as sixth.
  const { topChannels } = storyOf(
    row('channel', 'a', 1, { month: '2025-09', label: 'Nouveau nom' }),
    row('channel', 'a', 1, { label: 'Ancien nom' }),
    row('channel', 'a', 1, { month: '2025-10' }),
    ...['Zen', 'Été', 'Eau', 'Foot'].map((name) => row('channel', name, 1)),
    row('channel', 'Zap', 1, { plays: 2 }),
  );
  expect(topChannels.map(({ label }) => label)).toEqual(['Nouveau nom', 'Zap', 'Eau', 'Été', 'Foot']);
});

test('the heatmap starts on Monday, skips impossible slots, and peaks at its earliest maximum', () => {
  // Stored weekdays start at Sunday, 0, which becomes the last row. Friday and Monday tie at two
  // hours, and Monday comes first. The two nine-hour rows have a weekday of 7 and an hour of 24,
  // so they must not become the peak.
  const { heatmap, peak } = storyOf(
    row('slot', '0-5', 1),
    row('slot', '5-20', 2),
    row('slot', '1-20', 2),
    row('slot', '7-5', 9),
    row('slot', '1-24', 9),
  );
  expect(heatmap[6]?.[5]).toBe(HOUR_MS);
  expect(peak).toEqual({ weekday: 0, hour: 20 });
});

// Where rows could suit two profiles, the case fixes which one wins: ten matches beat ten hours of
// films, and five hours each of films and series go to films. In the last case the adult key
// removes the genre, although its label says sport.
test.each([
  ['supporter', [row('match', 'a', 1, { plays: 10 }), row('kind', 'movie', 10)]],
  ['supporter', [row('genre', 'Formule 1', 2), row('slot', '1-23', 10)]],
  [
    'noctambule',
    [row('slot', '1-23', 2), row('slot', '2-4', 2), row('slot', '2-5', 6), row('kind', 'movie', 10)],
  ],
  ['cinephile', [row('kind', 'movie', 5), row('kind', 'series', 5)]],
  ['marathonien', [row('kind', 'series', 5), row('genre', 'Info', 5)]],
  ['informe', [row('genre', 'Actualités', 3), row('kind', 'live', 10), row('channel', 'a', 10)]],
  ['fidele', [row('kind', 'live', 6), row('channel', 'a', 3), ...channels(25, 9)]],
  ['zappeur', [row('kind', 'live', 5), ...channels(20, 2)]],
  ['eclectique', [row('kind', 'live', 5), ...channels(20, 1)]],
  ['eclectique', [row('genre', 'XXX', 9, { label: 'Sport' })]],
])('ten hours can make a "%s"', (id, rows) => {
  expect(storyOf(row('total', 'all', 10), ...rows).personality.id).toBe(id);
});

// Times are rounded down: a second short of an hour is still 59 minutes.
test.each([
  [MINUTE_MS, '1 minute'],
  [HOUR_MS - 1000, '59 minutes'],
  [HOUR_MS, '1 heure'],
  [1234 * HOUR_MS, '1 234 heures'],
])('%i ms read "%s"', (watchedMs, label) => {
  expect(watchedLabel(watchedMs)).toBe(label);
});

// The order is channel, film, series, whatever the order of the rows.
test.each([
  [[], ''],
  [[row('movie', 'B', 1)], ' En tête : « B ».'],
  [[row('series', 'C', 1), row('movie', 'B', 1), row('channel', 'A', 1)], ' En tête : A, « B » et « C ».'],
])('the shared text names the leaders there are', (rows, leaders) => {
  expect(shareText(storyOf(row('total', 'all', 2), ...rows))).toBe(
    `Mon année Ivro 2025 : 2 heures devant l’écran.${leaders} Mon profil : L’Éclectique.`,
  );
});
