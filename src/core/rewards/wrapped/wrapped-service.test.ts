/*
 * Drives the viewing count from player reports to the finished story, against a test store and a
 * clock that the tests advance. Most scenes are played with `stay`, which reports the player's
 * state every 30 seconds, and read with `story`, which flushes first. Time runs on from one `stay`
 * to the next, so the minutes before a step decide which programme is on. The last tests check the
 * year, the season and the title matching by themselves.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { openTestStore } from '@test/support/store';
import { channelRow, newSource, program, vodRow } from '@test/support/store-rows';
import { expect, onTestFinished, test, vi } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import type { PlayerStatus } from '@/core/playback';
import { looksLikeMatch, type WatchedItem } from './watch-subject';
import { WrappedService } from './wrapped-service';

const TICK_MS = 30_000;
/**
 * Months count from 0, so this is 13 March 2026 at 20:00 local time: weekday 4 when Monday is 0.
 */
const FRIDAY_EVENING = new Date(2026, 2, 13, 20).getTime();

/** It lasts until the next full hour. */
const programAt = (hour: number, title: string, category: string) =>
  program('stade.fr', FRIDAY_EVENING + hour * HOUR_MS, FRIDAY_EVENING + Math.floor(hour + 1) * HOUR_MS, {
    title,
    category,
  });

const live = (id: string): WatchedItem => ({ kind: 'live', id });

async function setUp(start = FRIDAY_EVENING) {
  const store = await openTestStore();
  onTestFinished(() => store.close());
  await store.sources.insert(newSource('a'));
  await store.library.applyChannels(
    [channelRow('tf1'), channelRow('stade'), channelRow('nuit', { adult: true })],
    [],
    0,
  );
  await store.library.setEpgLinks([{ channelId: 'stade', epgChannelId: 'stade.fr', method: 'name' }]);
  await store.epg.replacePrograms('a', [
    program('stade.fr', start, start + HOUR_MS, {
      title: 'Ligue 1 : PSG - OM',
      category: 'Football, Sports non-event',
    }),
  ]);
  await store.vod.apply(
    'movie',
    [vodRow('x', { adult: true }), vodRow('velours', { genres: ['Charme'] })],
    [],
    0,
  );
  await store.vod.apply('series', [vodRow('saga', { genres: [' Drame '] })], [], 0);

  const clock = new DrivenClock(start);
  let wrapped = new WrappedService({ store, now: clock.now });
  // `stay` and `story` read the variable, so they move on to the new service; the `wrapped` that
  // `setUp` returned stays the first one.
  function restart() {
    wrapped = new WrappedService({ store, now: clock.now });
  }
  // Each state is reported before the clock moves, so the last 30 seconds are still open on
  // return, until the next report or a flush.
  async function stay(item: WatchedItem | null, status: PlayerStatus, minutes: number) {
    for (let elapsedMs = 0; elapsedMs < minutes * MINUTE_MS; elapsedMs += TICK_MS) {
      wrapped.observe({ status, item });
      await clock.advance(TICK_MS);
    }
  }
  async function story() {
    await wrapped.flush();
    return wrapped.story(2026);
  }
  return { store, clock, wrapped, restart, stay, story };
}

test('ten minutes of a channel show in the story, without the pause in between', async () => {
  const { stay, story } = await setUp();
  await stay(live('tf1'), 'loading', 1);
  await stay(live('tf1'), 'playing', 7);
  await stay(live('tf1'), 'paused', 20);
  expect((await story()).totalMs).toBe(7 * MINUTE_MS);
  // The story was read in mid-viewing and a pause came between, yet this must continue the same
  // play: 7 + 3 minutes.
  await stay(live('tf1'), 'playing', 3);
  expect(await story()).toMatchObject({
    totalMs: 10 * MINUTE_MS,
    plays: 1,
    byKind: { live: 10 * MINUTE_MS, movie: 0, series: 0 },
    topChannels: [{ key: 'tf1', label: 'tf1', watchedMs: 10 * MINUTE_MS, plays: 1 }],
    peak: { weekday: 4, hour: 20 },
    matches: 0,
  });
});

test('adult content, replays and what never played leave no trace', async () => {
  const { store, stay, story } = await setUp();
  await stay(live('nuit'), 'playing', 10);
  // Three separate reasons to leave no row: `x` is marked adult, `velours` only has a telling
  // genre, and the last is a replay.
  for (const id of ['x', 'velours', 'replay:tf1:1']) await stay({ kind: 'movie', id }, 'playing', 10);
  await stay(live('tf1'), 'loading', 1);
  await stay(live('tf1'), 'error', 1);
  await story();
  expect(await store.watchMonths.allTime()).toEqual([]);
});

test('each return to an item is a play; episodes count for their series', async () => {
  const { stay, story } = await setUp();
  await stay(live('stade'), 'playing', 1);
  await stay({ kind: 'series-episode', id: 'saga:s1e1' }, 'playing', 2);
  await stay({ kind: 'series-episode', id: 'saga:s1e2' }, 'playing', 2);
  await stay(null, 'idle', 5);
  await stay(live('stade'), 'playing', 1);
  // Four plays: the channel, two episodes, and the channel again after the idle minutes. The
  // match, seen in both visits, counts once.
  expect(await story()).toMatchObject({
    plays: 4,
    matches: 1,
    byKind: { live: 2 * MINUTE_MS, series: 4 * MINUTE_MS },
    topSeries: [{ key: 'saga', plays: 2 }],
    favouriteGenre: { key: 'Drame', label: 'Drame' },
  });
});

test('an evening on one channel goes to the programmes that were on', async () => {
  const { store, stay, story } = await setUp();
  await store.epg.replacePrograms('a', [
    programAt(0, 'Le débat', 'Magazine'),
    programAt(1, 'PSG - OM', 'Football'),
    programAt(2, 'Le journal', 'Information'),
    programAt(3, 'La savane', 'Documentaire'),
  ]);
  await stay(live('stade'), 'playing', 118);
  await story();
  // The next five minutes begin in the match, and the last ones are written long after they were watched.
  await stay(live('stade'), 'playing', 12);
  await stay(live('stade'), 'paused', 60);
  expect(await story()).toMatchObject({ totalMs: 130 * MINUTE_MS, plays: 1, matches: 1 });
  const genres = (await store.watchMonths.allTime()).filter(({ dimension }) => dimension === 'genre');
  // The first flush fell at 21:58, so Football has 58 minutes. The 12 after it all go to Info,
  // though two of them were still within the match. The last flush comes at 23:10, during the
  // documentary, which must gain nothing.
  expect(Object.fromEntries(genres.map(({ key, watchedMs }) => [key, watchedMs / MINUTE_MS]))).toEqual({
    Magazine: 60,
    Football: 58,
    Info: 12,
  });
});

test('a match counts once, also after a return, a restart and a newer guide; the next one counts too', async () => {
  const { store, restart, stay, story } = await setUp();
  await stay(live('stade'), 'playing', 6);
  await stay(live('tf1'), 'playing', 1);
  await stay(live('stade'), 'playing', 1);
  await Promise.all([story(), story()]);
  restart();
  // The same match now starts at 20:06 instead of 20:00, so a start time alone can't tell that it
  // was already counted.
  await store.epg.replacePrograms('a', [
    programAt(0.1, 'Ligue 1 : PSG - OM', 'Football'),
    programAt(1, 'Après-match : PSG - OM', 'Football'),
    programAt(2, 'Ligue 1 : Nice - Lens', 'Football'),
  ]);
  await stay(live('stade'), 'playing', 20);
  expect((await story()).matches).toBe(1);
  // Runs from 20:28 to 22:28, through the programme after the match, which must not count, and
  // into the second match at 22:00.
  await stay(live('stade'), 'playing', 120);
  expect((await story()).matches).toBe(2);

  // Clearing takes the counted matches along, so the one still on counts afresh.
  await store.history.clear(0);
  await stay(live('stade'), 'playing', 1);
  expect((await story()).matches).toBe(1);
});

test('a suspended app is credited one minute at most', async () => {
  const { clock, wrapped, story } = await setUp();
  // A single report, then ten minutes of silence until the flush.
  wrapped.observe({ status: 'playing', item: live('tf1') });
  await clock.advance(10 * MINUTE_MS);
  expect((await story()).totalMs).toBe(MINUTE_MS);
});

test('every five minutes go, whole, to the month in which they began; a failed write loses only its own', async () => {
  const { store, stay, story } = await setUp(new Date(2026, 0, 31, 23, 53).getTime());
  vi.spyOn(store.watchMonths, 'add').mockRejectedValueOnce(new Error('disk full'));
  // The write that fails holds 23:53 to 23:58. The next five minutes begin at 23:58 and count for
  // January, although they end at 00:03; the last two go to February. That leaves 5 + 2 = 7.
  await stay(live('tf1'), 'playing', 12);
  expect(await story()).toMatchObject({
    totalMs: 7 * MINUTE_MS,
    monthsActive: 2,
    busiestMonth: { month: '2026-01', watchedMs: 5 * MINUTE_MS },
  });
});

test.each([
  ['2026-01-15', 2025, true],
  ['2026-02-15', 2026, false],
  ['2026-12-01', 2026, true],
])('on %s the year told is %i', async (day, year, inSeason) => {
  // A date with a time but no zone is read as local time, which the season goes by. A bare date
  // would be midnight UTC, in some zones still the day before.
  const { wrapped } = await setUp(new Date(`${day}T12:00`).getTime());
  expect([wrapped.year(), wrapped.inSeason()]).toEqual([year, inSeason]);
});

// Neither "contre" nor a spaced dash is enough alone: the genre must be a sport, and a summary is
// turned down.
test.each([
  ['Top 14 : Toulon VS. Castres', 'Rugby', true],
  ['France contre Italie', 'Sports', true],
  ['PSG - OM - Résumé', 'Football', false],
  ['PSG-OM', 'Football', false],
  ['Kramer contre Kramer', 'Drame', false],
])('whether "%s" under %s looks like a match', (title, genre, expected) => {
  expect(looksLikeMatch(title, genre)).toBe(expected);
});
