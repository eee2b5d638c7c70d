/*
 * Runs the presenter on a clock moved by hand, with the real queue rules and stubbed lookups, and
 * reads what is on screen after each step. The lookups are asynchronous, so even a banner that is
 * due at once needs an awaited step before it can be read.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test, vi } from 'vitest';
import type { ScoreEvent } from '@/core/sports';
import { BannerPresenter } from './banner-presenter';

function setUp() {
  const clock = new DrivenClock();
  const isWatching = vi.fn(() => false);
  const isFilmEnding = vi.fn(() => false);
  const presenter = new BannerPresenter({
    channelsOf: async () => [],
    copyOf: async ({ key }) => ({ title: key, body: '', hideScores: false }),
    isWatching,
    isFilmEnding,
    now: clock.now,
    timers: clock,
  });
  // The kind also serves as the key and the match id, and `copyOf` returns the key as the title.
  // The expected titles below are therefore plain kinds.
  function announce(...kinds: ScoreEvent['kind'][]) {
    const match = scoreboardMatch('Lens', 'Lille');
    presenter.enqueue(
      kinds.map((kind) => ({ key: kind, kind, matchId: kind, match, side: null, at: clock.now() })),
    );
  }
  // The delays add up: each one starts where the previous one ended.
  async function shownAfter(...delaysMs: number[]) {
    const titles = [];
    for (const delayMs of delaysMs) {
      await clock.advance(delayMs);
      titles.push(presenter.getSnapshot()?.copy.title ?? null);
    }
    return titles;
  }
  return { presenter, isWatching, isFilmEnding, announce, shownAfter };
}

test('a goal stays 8 s; the next banner comes a minute after it, for 5 s', async () => {
  const { announce, shownAfter } = setUp();
  announce('final', 'goal');
  // The goal goes first although it was queued last. In total time, it is there at 7999 ms and
  // gone at 8000; the final is still absent at 59,999, appears at 60,000, and leaves at 65,000.
  expect(await shownAfter(7999, 1, 51_999, 1, 4999, 1)).toEqual(['goal', null, null, 'final', 'final', null]);
});

test('a goal on the channel being watched shows nothing, but counts as shown', async () => {
  const { announce, shownAfter, isWatching } = setUp();
  // Just the first check says that the channel is being watched, so the final isn't suppressed as
  // well.
  isWatching.mockReturnValueOnce(true);
  announce('goal');
  announce('final');
  expect(await shownAfter(0, 59_999, 1)).toEqual([null, null, 'final']);
});

test('a banner waits for the end of a film, and can be dismissed', async () => {
  const { presenter, announce, shownAfter, isFilmEnding } = setUp();
  isFilmEnding.mockReturnValue(true);
  announce('goal');
  expect(await shownAfter(90_000)).toEqual([null]);
  isFilmEnding.mockReturnValue(false);
  // Nothing tells the presenter that the film is over: it finds out at its next look at the queue,
  // which comes within these 5 s.
  expect(await shownAfter(5000)).toEqual(['goal']);
  presenter.dismiss();
  expect(await shownAfter(0)).toEqual([null]);
});
