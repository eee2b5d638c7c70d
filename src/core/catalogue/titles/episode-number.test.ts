/*
 * Checks which notations are read as an episode and what remains as the series title.
 */
import { expect, test } from 'vitest';
import { parseEpisode } from './episode-number';

// Episode 0 is refused, so "Lupin S01E00 Ep.4" falls through to a later notation and keeps the
// refused marker in its title.
test.each([
  ['Dark.S02E05.720p', 2, 5, 'Dark'],
  ['Le_Bureau_s1_e2', 1, 2, 'Le Bureau'],
  ['| Lupin - (S01 - E02)', 1, 2, 'Lupin'],
  ['Lupin Season 1 Ep. 3', 1, 3, 'Lupin'],
  ['Lupin Saison 3, Épisode 2', 3, 2, 'Lupin'],
  ['Dark Staffel 2 Folge 7', 2, 7, 'Dark'],
  ['GLOW S02 GLOW_esp S02 E10', 2, 10, 'GLOW'],
  ['Open Season 2 S01E01', 1, 1, 'Open Season 2'],
  ['Les Simpson - 12x103', 12, 103, 'Les Simpson'],
  ['Épisode 12 - Le retour', 1, 12, ''],
  ['S00E03', 0, 3, ''],
  ['Lupin S01E00 Ep.4', 1, 4, 'Lupin S01E00'],
])('%s is season %i, episode %i of "%s"', (name, season, episode, seriesTitle) => {
  expect(parseEpisode(name)).toEqual({ season, episode, seriesTitle });
});

// "4x4" lacks a two-digit episode, and the "ep" of "Jeep" follows a letter.
test.each(['S01E00', 'Film 2020', '4x4', 'Jeep 2', 'Démo 1920x1080'])('%s is no episode', (name) => {
  expect(parseEpisode(name)).toBeNull();
});
