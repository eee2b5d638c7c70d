/*
 * Checks the French texts for matches against a clock fixed at noon on a Wednesday. Time and
 * status wording run through tables of start times and match fields, and a small builder fills in
 * whatever a row leaves out. The later tests cover tie-breaks, initials, league names and the
 * conditions for showing odds.
 */
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test, vi } from 'vitest';
import { HOUR_MS, type LiveMatch, MINUTE_MS } from '@/core/base';
import { initialsOf, shortLeague } from './labels';
import { a11yLabel, setsLine } from './match-views';
import { probabilityBar } from './probability';
import { matchStatus } from './time-window';

// Replaces the UI library with its text formatter, so that `time-window` finds `hhmm` without the
// components being loaded.
vi.mock('@/ui', () => import('@/ui/text/format'));

/** A Wednesday, in local time. */
const at = (hour: number, minute = 0, day = 4) => new Date(2026, 2, day, hour, minute).getTime();
/**
 * Noon leaves room on the same day for both the countdown and the evening wording.
 */
const NOW = at(12);

/**
 * Only Lens has a score, so the away side is expected as a dash once play has begun.
 */
const match = (fields: Partial<LiveMatch>) =>
  scoreboardMatch({ name: 'RC Lens', shortName: 'Lens', score: 2 }, 'Lille', fields);

// The rows sit on the edges of the rules: minutes rounded up or down, four hours sharp, 18:00,
// 05:00, and the sixth and seventh day ahead.
test.each([
  [NOW - 2 * HOUR_MS, '', false],
  [NOW - 65 * MINUTE_MS, 'En cours · depuis 1 h 05', true],
  [NOW - HOUR_MS, 'En cours · depuis 1 h', true],
  [NOW - 59_000, 'En cours · vient de commencer', true],
  [NOW + 30_000, 'Dans 1 min', false],
  [at(16), 'Dans 4 h', false],
  [at(17, 59), 'Aujourd’hui · 17:59', false],
  [at(18), 'Ce soir · 18:00', false],
  [at(4, 30, 5), 'Cette nuit · 04:30', false],
  [at(5, 0, 5), 'Demain · 05:00', false],
  [at(21, 0, 10), 'Mardi · 21:00', false],
  [at(11, 0, 11), 'Mercredi 11 mars · 11:00', false],
])('two hours from %d read "%s"', (start, text, live) => {
  // Each programme lasts two hours, so the first row has `end` equal to `NOW` and already counts
  // as over.
  expect(matchStatus({ start, end: start + 2 * HOUR_MS }, NOW)).toEqual({ text, live });
});

test.each<[Partial<LiveMatch>, string]>([
  [{ startsAt: at(21) }, 'Ce soir'],
  [{ startsAt: NOW }, 'Coup d’envoi imminent'],
  [{ status: 'live' }, '2 à –, En cours'],
  [{ status: 'live', clock: "12'", period: '1re période', note: 'Interrompu' }, "2 à –, 12' Interrompu"],
  [{ status: 'halftime', note: 'Interrompu' }, '2 à –, Mi-temps'],
  [{ status: 'finished', note: 'Après prolongation' }, '2 à –, Terminé Après prolongation'],
  [{ status: 'postponed', note: 'Annulé' }, 'Annulé'],
])('%o is spoken as "%s"', (fields, ending) => {
  // The score is spoken only once play has begun, so a postponed match goes from the league
  // straight to its note.
  expect(a11yLabel(match(fields), NOW)).toBe(`Lens contre Lille, Ligue 1, ${ending}`);
});

test('a tie-break shows only when both of its scores are known', () => {
  const periods = [
    { home: 7, away: 6, tiebreak: { home: 7, away: 0 } },
    { home: 6, away: 7, tiebreak: { away: 7 } },
  ];
  // The 0 counts as known and the absent home score doesn't, so the second set loses its brackets.
  expect(setsLine(match({ periods }))).toBe('7–6 (7–0) · 6–7');
  expect(setsLine(match({ periods: [] }))).toBeNull();
});

test.each([
  [{ name: 'Lens', abbreviation: 'rcl' }, 'RCL'],
  [{ name: 'Schalke', abbreviation: 'S04' }, 'S'],
  [{ name: '1. saint-étienne Loire' }, 'SÉ'],
  [{ name: '1860' }, '?'],
])('%o has the initials %s', (side, initials) => {
  expect(initialsOf(side)).toBe(initials);
});

// The first label also contains "Europa", so it passes only while the conference pattern is tried
// before that one.
test.each([
  ['Europa Conference League', 'C4'],
  ['Ligue des champions', 'C1'],
  ['LaLiga', 'Liga'],
  ['NBA', 'NBA'],
])('"%s" is shortened to "%s"', (label, short) => {
  expect(shortLeague(label)).toBe(short);
});

test('odds show before the match, and only to who wants them', () => {
  const odds = { homeWin: 2, draw: 4, awayWin: 4, source: '', updatedAt: 0 };
  // A null bar becomes undefined through the optional chaining, which is what the refusals below
  // are compared with.
  const textsOf = (fields: Partial<LiveMatch>, isWanted = true) =>
    probabilityBar(match(fields), isWanted)?.segments.map(({ text }) => text);

  // The inverses 1/2, 1/4 and 1/4 already add up to 1, so these shares need no rescaling.
  expect(textsOf({ odds })).toEqual(['Lens 50\u202f%', 'Nul 25\u202f%', 'Lille 25\u202f%']);
  expect(textsOf({ odds: { ...odds, draw: undefined } })).toHaveLength(2);
  expect([textsOf({ odds }, false), textsOf({ odds, status: 'live' }), textsOf({})]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});
