/*
 * Tests the rules of the match page: the delay until the next read, the tabs, the order of the
 * timeline, the wording of the hero and of the data's age, and the goal celebrations. Most cases
 * call pure functions with a fixed time. The last table draws a small component again and again to
 * feed `useGoalBurst` a series of readings, and observes it through the toasts it raises.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { createElement } from 'react';
import { expect, test, vi } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import {
  liveMatchOfDetail,
  type MatchDetail,
  type MatchDetailResult,
  type MatchEvent,
  type MatchTeam,
} from '@/core/sports';
import { freshnessLine, heroView, stadiumStatus } from './hero-view';
import { nextReadMs, tabsFor, timelineEvents } from './page-rules';
import { useGoalBurst } from './useGoalBurst';

/**
 * Hoisted because `vi.mock` calls are moved above the imports, where an ordinary constant wouldn't
 * be ready for their factories. The tests change these fields to steer the mocked hooks.
 */
const page = vi.hoisted(() => ({ isCovered: false, isInForeground: true, toasts: [] as string[] }));
// The real text formatting is kept, as the expected strings depend on it, while toasts are
// recorded instead of shown.
vi.mock('@/ui', async () => ({
  ...(await import('@/ui/text/format')),
  haptic: () => {},
  useToast: () => (text: string) => page.toasts.push(text),
}));
// Both hooks read `page` at each draw, so a change takes effect only when the component is drawn
// again.
vi.mock('@/state', () => ({
  useIsCovered: () => page.isCovered,
  useForeground: () => page.isInForeground,
}));
// Loads three real modules directly instead of the whole feature index.
vi.mock('@/features/matches', async () => ({
  ...(await import('@/features/matches/goal/useGoalFx')),
  ...(await import('@/features/matches/wording/labels')),
  ...(await import('@/features/matches/wording/match-views')),
}));

/**
 * Local 20:00, so that a kick-off 45 minutes later reads as the "20:45" expected below.
 */
const NOW = new Date(2026, 2, 4, 20, 0).getTime();
const NO_LINEUP = { formation: null, starters: [], bench: [] };
const LINEUPS = { home: NO_LINEUP, away: NO_LINEUP };
const STATS = [{ key: 'shots', label: 'Tirs', home: 1, away: 0, homeText: null, awayText: null }];

function team(name: string, score: number | null): MatchTeam {
  return { name, shortName: name, abbreviation: null, logo: null, color: null, score, winner: false };
}

/**
 * `fields` is spread last, so a test names only what matters to it. By default the match is live,
 * with 2 goals for the home side and a null score for the away side, which the hero shows as 0.
 */
function detailOf(fields: Partial<MatchDetail>): MatchDetail {
  const unknown = {
    clock: null,
    period: null,
    league: null,
    startsAt: null,
    lineups: null,
    venue: null,
    attendance: null,
    referee: null,
  };
  const teams = { home: team('Lens', 2), away: team('Lille', null) };
  return { id: 'm', generatedAt: NOW, phase: 'live', stats: [], events: [], ...teams, ...unknown, ...fields };
}

/**
 * The player defaults to the id, so a toast such as "BUT ! A" tells which event raised it.
 */
function event(id: string, fields: Partial<MatchEvent> = {}): MatchEvent {
  const unknown = { minute: null, period: null, assist: null, playerOut: null, score: null, text: null };
  return { id, kind: 'goal', side: 'home', at: 0, player: id, ...unknown, ...fields };
}

const resultOf = (fields: Partial<MatchDetail>, stale = false) => ({
  detail: detailOf(fields),
  stale,
  fetchedAt: NOW,
});

// The two kick-off cases pin the limit: 19 minutes away is near, exactly 20 is not. A stale copy
// is retried even when its phase is finished, because staleness is checked first.
test.each([
  ['nothing', null, 20_000],
  ['a stale copy, even of a finished match', resultOf({ phase: 'finished' }, true), 20_000],
  ['a live match', resultOf({}), 15_000],
  ['half-time', resultOf({ phase: 'halftime' }), 30_000],
  ['a kick-off in 19 min', resultOf({ phase: 'upcoming', startsAt: NOW + 19 * MINUTE_MS }), 20_000],
  ['a kick-off in 20 min', resultOf({ phase: 'upcoming', startsAt: NOW + 20 * MINUTE_MS }), 60_000],
  ['an unknown kick-off', resultOf({ phase: 'upcoming' }), 60_000],
  ['a delay', resultOf({ phase: 'postponed' }), 300_000],
  ['the end', resultOf({ phase: 'finished' }), null],
])('the next read after %s', (_, result, delayMs) => {
  expect(nextReadMs(result, NOW)).toBe(delayMs);
});

// The upcoming case has statistics too, and checks that they get no tab before the kick-off.
test.each<[Partial<MatchDetail>, string[]]>([
  [{ phase: 'upcoming', lineups: LINEUPS, stats: STATS }, ['Compos', 'Résumé']],
  [{ phase: 'halftime', lineups: LINEUPS, stats: STATS }, ['Résumé', 'Statistiques', 'Compos']],
  [{ phase: 'finished' }, ['Résumé']],
])('the tabs follow the phase and what is known (%#)', (fields, labels) => {
  expect(tabsFor(detailOf(fields)).map(({ label }) => label)).toEqual(labels);
});

// With events a, b and c, where b is a substitution, a live match gives "cba" with everything and
// "ca" without it, and a finished one "abc".
test('the timeline runs backwards until the end, and hides substitutions unless asked', () => {
  const events = [event('a'), event('b', { kind: 'sub' }), event('c')];
  const idsOf = (phase: MatchDetail['phase'], all: boolean) =>
    timelineEvents(detailOf({ phase, events }), all)
      .map(({ id }) => id)
      .join('');
  expect([idsOf('live', true), idsOf('live', false), idsOf('finished', true)]).toEqual(['cba', 'ca', 'abc']);
});

// The same upcoming phase gives a time or "vs" depending on `startsAt`, and the postponed case has
// a start time that must not be shown.
test.each<[Partial<MatchDetail>, unknown, string]>([
  [{ phase: 'upcoming', startsAt: NOW + 45 * MINUTE_MS }, '20:45', 'Lens contre Lille. Dans 45 min'],
  [{ phase: 'upcoming' }, 'vs', 'Lens contre Lille. À venir'],
  [{ phase: 'postponed', startsAt: NOW }, 'vs', 'Lens contre Lille. Reporté'],
  [{ clock: '12' }, { home: 2, away: 0 }, "Lens 2, Lille 0. En direct · 12'"],
])('the hero of %o', (fields, centre, label) => {
  const detail = detailOf(fields);
  expect(heroView(liveMatchOfDetail(detail), detail, NOW)).toMatchObject({ centre, label });
});

// 4400 ms rounds to 4 s, under the limit of 5, and 90 s rounds up to 2 min. A finished match has
// no line unless its copy is stale.
test.each([
  [resultOf({}), 4400, 'mis à jour à l’instant'],
  [resultOf({ phase: 'halftime' }), 59_000, 'mis à jour il y a 59 s'],
  [resultOf({ phase: 'finished' }), 90_000, null],
  [resultOf({ phase: 'finished' }, true), 90_000, 'Connexion perdue · mis à jour il y a 2 min'],
])('the age of the data is told while it matters (%#)', (result, ageMs, line) => {
  expect(freshnessLine(result, NOW + ageMs)).toBe(line);
});

// The finished detail keeps a clock on purpose, to check that it isn't shown.
test('stadium mode stops saying that a finished match is live', () => {
  expect(stadiumStatus(detailOf({ clock: "12'" }))).toEqual({ text: "En direct · 12'", live: true });
  expect(stadiumStatus(detailOf({ phase: 'finished', clock: "90'" }))).toEqual({
    text: 'Terminé',
    live: false,
  });
});

/**
 * Renders nothing: it only gives the hook a component to run in.
 */
function Page({ result }: { result: MatchDetailResult }) {
  useGoalBurst(result, liveMatchOfDetail(result.detail));
  return null;
}

const [A, B, C] = [event('A'), event('B'), event('C')];
const read = (...events: MatchEvent[]) => resultOf({ events });
/**
 * Kept in a constant so that a later step can wrap the same `detail` in a new result object, as an
 * answer that changed nothing would.
 */
const UNCHANGED = read();
const covered = (isCovered: boolean) => ({ isCovered });
const inForeground = (isInForeground: boolean) => ({ isInForeground });

// A step is either a new reading or a change to `page`. The expected texts list the toasts in
// order, so a goal celebrated twice fails as well as one missed.
test.each([
  ['none of those scored before opening', [read(A), read(A)], []],
  ['none that a stale first copy had missed', [resultOf({}, true), read(A)], []],
  ['one scored while the connection was lost', [read(), resultOf({}, true), read(A)], ['BUT ! A']],
  ['the later of two, and neither again', [read(A), read(A, B, C), read(A), read(A, B, C)], ['BUT ! C']],
  ['none without a side', [read(), read(event('A', { side: null })), read(A)], []],
  ['none after the final whistle', [read(), resultOf({ phase: 'finished', events: [A] })], []],
  [
    'none scored behind another screen, but the next one',
    [read(), covered(true), covered(false), read(A), read(A, B)],
    ['BUT ! B'],
  ],
  [
    'the first one after a return that had changed nothing',
    [UNCHANGED, covered(true), covered(false), { ...UNCHANGED }, read(A)],
    ['BUT ! A'],
  ],
  [
    'none scored while the app was left, even when an answer still came',
    [read(), inForeground(false), read(), inForeground(true), read(A)],
    [],
  ],
])('of the goals, the page celebrates %s', (_, steps, texts) => {
  // `page` is shared by the whole module, so each case starts by resetting it, with a new array of
  // toasts.
  Object.assign(page, { isCovered: false, isInForeground: true, toasts: [] });
  // One root serves all the steps of a case, so the hook remembers the earlier readings.
  const draw = createHookRoot();
  let result = resultOf({});
  for (const step of steps) {
    // A change to `page` leaves `result` as it was, so the component is drawn again with the same
    // reading.
    if ('detail' in step) result = step;
    else Object.assign(page, step);
    draw(createElement(Page, { result }));
  }
  expect(page.toasts).toEqual(texts);
});
