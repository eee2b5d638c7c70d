/*
 * Runs the search hook alone, on fake services and a fake clock, and checks what it lists and what
 * Enter opens when answers are late, fail or are overtaken by a new text. `world` holds the
 * switches that a test can set and the calls that the services record. The tests act through
 * `type`, `enter` and `pass`, then read `search`, the state from the last render. The hooks that
 * load data and remember the last result are the real ones.
 */
import { decoratedChannel } from '@test/support/decorated-channel';
import { poster } from '@test/support/posters';
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { type SearchState, useSearch } from './useSearch';

/**
 * Only the catalogue takes this long. The channels answer without a timer, so there is a moment
 * when half of the rows are in.
 */
const ANSWER_MS = 50;
/**
 * Must equal the delay in `useSearch`, which isn't exported.
 */
const TYPING_MS = 120;

/**
 * Hoisted because Vitest moves `vi.mock` calls above the rest of the module, and their factories
 * refer to this object.
 */
const world = vi.hoisted(() => ({
  isCovered: false,
  isUnlocked: true,
  areFilmsDown: false,
  searched: [] as string[],
  opened: [] as string[],
  onAir: [] as string[],
  works: 'movie' as 'movie' | 'series',
  logger: { warn() {} },
}));

/** Every text finds one film or series of that name, except "zzz". */
const app = {
  version: 0,
  playChannel: ({ id }: { id: string }) => world.opened.push(id),
  services: {
    library: {
      // The query plays no part here. The place in `onAir` gives the channel: the second title is
      // on "channel 2".
      async searchAll() {
        const picks = world.onAir.map((title, start) => ({
          channel: decoratedChannel(`channel ${start + 1}`),
          program: { epgChannelId: null, start, end: start + 1, title, description: null, category: null },
        }));
        return [{ kind: 'programs', picks }];
      },
    },
    vod: {
      async search(query: string) {
        // Noted before the wait and untrimmed, so the list shows each search that was started.
        world.searched.push(query);
        await new Promise((done) => setTimeout(done, ANSWER_MS));
        // Read after the wait: what counts is the state when the answer is due, not when the
        // search began.
        if (world.areFilmsDown) throw new Error('disk');
        const works = query === 'zzz' ? [] : [poster(query.trim(), { kind: world.works })];
        const [movies, series] = world.works === 'movie' ? [works, []] : [[], works];
        return { movies, series, episodes: [], totals: { movies: movies.length, series: series.length } };
      },
    },
  },
};

vi.mock('react-native', () => ({ Keyboard: { dismiss() {} } }));
vi.mock('@/features/posters', () => ({ openVod: ({ id }: { id: string }) => world.opened.push(id) }));
vi.mock('@/ui', async () => ({
  ...(await import('@/ui/data/useAsync')),
  ...(await import('@/ui/data/useLastKnown')),
}));
vi.mock('@/state/useAdultUnlocked', () => ({ useAdultUnlocked: () => world.isUnlocked }));
vi.mock('@/state/app-context', () => ({ useApp: () => app }));
vi.mock('@/state', async () => ({
  ...(await import('@/state/useScreenData')),
  useApp: () => app,
  useIsCovered: () => world.isCovered,
  useLogger: () => world.logger,
}));

let search: SearchState;
let redraw: () => void;

function Probe() {
  search = useSearch();
  return null;
}

beforeEach(async () => {
  // The same object is refilled rather than replaced, since the mocks hold on to it.
  Object.assign(world, { isCovered: false, isUnlocked: true, areFilmsDown: false, searched: [], opened: [] });
  Object.assign(world, { onAir: [], works: 'movie' });
  // The clock is replaced before the first render, so that the hook's first timer runs on it too.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const draw = createHookRoot();
  redraw = () => draw(<Probe />);
  redraw();
  await pass(0);
});

/**
 * The async form also lets promises settle between timers, without which no answer would arrive.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const type = (text: string) => act(() => search.type(text));
const enter = () => act(() => search.submit());
const results = () => search.rows.filter((row) => row.kind === 'vod');
const titles = () => results().map(({ item }) => item.title);

/**
 * Two steps, because the new query is rendered when the first `act` ends, and only then does the
 * catalogue set its own timer.
 */
async function find(text: string): Promise<void> {
  type(text);
  await pass(TYPING_MS);
  await pass(ANSWER_MS);
}

async function refresh(): Promise<void> {
  // A new version makes both searches run again for the same query, once the hook is rendered.
  app.version++;
  redraw();
  await pass(ANSWER_MS);
}

test('only a text that has stood still is searched, and the last rows stay meanwhile', async () => {
  await find('m');
  // "me" is replaced one millisecond before its delay ends, so it never reaches the catalogue.
  type('me');
  await pass(TYPING_MS - 1);
  type('mer');
  await pass(TYPING_MS);
  expect([titles(), search.busy]).toEqual([['m'], true]);
  await pass(ANSWER_MS);
  expect([titles(), world.searched]).toEqual([['mer'], ['m', 'mer']]);
});

test('Enter searches at once, and opens the first result of its own text, once', async () => {
  await find('m');
  // The trailing space stays in the text but not in the comparison, so the film "mer" opens. Only
  // the answer time passes, which shows that Enter skips the typing delay.
  type('mer ');
  enter();
  expect(world.opened).toEqual([]);
  await pass(ANSWER_MS);
  expect(world.opened).toEqual(['mer']);
  await refresh();
  expect(world.opened).toEqual(['mer']);
});

// A film with the exact title wins over a programme that only begins with it, but not over a
// programme of that same title, even one further down, as "Fatal" on channel 2. A series never
// takes the place of the first programme.
test.each([
  ['avatar', 'movie', ['Avatar, le dernier maître de l’air'], 'avatar'],
  ['fatal', 'movie', ['Fatal Attraction', 'Fatal'], 'channel 2'],
  ['les grandes gueules', 'movie', ['Les grandes gueules ᴸᶦᵛᵉ'], 'channel 1'],
  ['demain nous appartient', 'series', ['Demain nous appartient : le résumé'], 'channel 1'],
] as const)(
  'for "%s", a %s so titled, with %j on air, Enter opens %s',
  async (query, works, onAir, opened) => {
    Object.assign(world, { works, onAir });
    await find(query);
    expect(search.rows[1]?.kind).toBe('program');
    enter();
    expect(world.opened).toEqual([opened]);
  },
);

// The Enter does wait at first, while the film "m" is still listed; that film must not open in its
// place.
test('Enter opens nothing where nothing is found', async () => {
  await find('m');
  type('zzz');
  enter();
  await pass(ANSWER_MS);
  expect([world.opened, search.busy, search.failed]).toEqual([[], false, false]);
});

test.each([
  ['the text changes and comes back', () => ['mers', 'mer'].forEach(type), []],
  ['a row is opened', () => act(() => results().forEach(search.open)), ['m']],
  [
    'the screen is covered',
    () => {
      // One render while covered is enough to drop the Enter, and uncovering the screen must not
      // bring it back.
      world.isCovered = true;
      redraw();
      world.isCovered = false;
    },
    [],
  ],
])('a waiting Enter is dropped when %s', async (_, interrupt, opened) => {
  await find('m');
  type('mer');
  enter();
  interrupt();
  await pass(TYPING_MS);
  await refresh();
  expect([titles(), world.opened]).toEqual([['mer'], opened]);
});

test('a failed search keeps the rows of its own text, and drops those of an earlier one', async () => {
  await find('m');
  world.areFilmsDown = true;
  await refresh();
  expect(titles()).toEqual(['m']);
  await find('mer');
  expect([titles(), search.failed]).toEqual([[], true]);
});

test('a failed search doesn’t bring back the rows found before the adult lock closed', async () => {
  await find('m');
  // Both change together, so that no successful search comes between the closing of the lock and
  // the failure.
  Object.assign(world, { isUnlocked: false, areFilmsDown: true });
  await refresh();
  expect([titles(), search.failed]).toEqual([[], true]);
});

// The failure puts the Enter on hold. A retry lifts the hold, so the next answer opens the film;
// after a refresh the answer only clears it.
test.each([
  ['a retry', () => act(() => search.retry()), ['mer']],
  ['a refresh', refresh, []],
])('after a failure, only a retry honours a waiting Enter: %s', async (_, searchAgain, opened) => {
  world.areFilmsDown = true;
  type('mer');
  enter();
  await pass(ANSWER_MS);
  world.areFilmsDown = false;
  await searchAgain();
  await pass(ANSWER_MS);
  expect([titles(), world.opened]).toEqual([['mer'], opened]);
});
