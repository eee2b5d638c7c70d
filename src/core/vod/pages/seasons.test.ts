/*
 * Checks the resume point, the choice of the next episode, the count of those left and the seen
 * state of a season, all without a store. A short string of marks is expanded into a season, so
 * each case reads as a picture of what was watched.
 */
import { expect, test } from 'vitest';
import { resumeOf } from './resume-point';
import { episodesLeft, episodesLeftLine, nextEpisode, type Season, seasonSeen } from './seasons';

const LENGTH_MS = 1_000_000;

/** One letter an episode: "x" seen, "~" under way, "." untouched. */
function season(marks: string): Season {
  const blank = {
    seriesId: 's',
    season: 1,
    title: null,
    plot: null,
    durationMs: null,
    stillUrl: null,
    variantCount: 1,
  };
  // Ids follow the place from 1, so the third mark is e3. Only "~" gets a resume point, at half
  // the length; the others stand at 0, which gives null.
  const episodes = [...marks].map((mark, place) => ({
    episode: { ...blank, id: `e${place + 1}`, episode: place + 1 },
    seen: mark === 'x',
    resume: resumeOf({ positionMs: mark === '~' ? LENGTH_MS / 2 : 0, durationMs: LENGTH_MS }),
  }));
  return { number: 1, episodes };
}

// The first two rows stand on either side of MIN_RESUME_MS, the next two on either side of the
// finished ratio. At 30,000 ms, 970,000 remain, or 16.17 minutes, rounded to 16. With no length,
// nothing counts as finished, however far the position.
test.each([
  [29_999, LENGTH_MS, null],
  [30_000, LENGTH_MS, { ratio: 0.03, leftMin: 16 }],
  [969_999, LENGTH_MS, { leftMin: 1 }],
  [970_000, LENGTH_MS, null],
  [9_000_000, null, { ratio: 0, leftMin: null }],
])('at %i ms of %s the resume point is %j', (positionMs, durationMs, expected) => {
  expect(resumeOf({ positionMs, durationMs })).toEqual(expected && expect.objectContaining(expected));
});

/** Each digit is the time at which an episode was marked as seen; the latest one was played at 2. */
test.each([
  ['the one under way', '.~.', '', 'e2', 500_000, 2, true],
  ['the one after a finished one', '.x.', '', 'e2', LENGTH_MS, 3, false],
  ['the one after one barely begun', '...', '', 'e1', 20_000, 2, false],
  ['the first unseen after the last', 'x.x', '', 'e3', LENGTH_MS, 2, false],
  ['the first when all are seen', 'xxx', '', 'e3', LENGTH_MS, 1, false],
  ['the first unseen when the one played is gone', 'x..', '', 'e9', 500_000, 2, false],
  ['the one after those marked since', '.xx.', '.33.', 'e2', 500_000, 4, false],
  ['the one under way again since its mark', 'xxx', '111', 'e2', 500_000, 2, true],
  ['the following one of a series watched again', 'xxx', '111', 'e1', LENGTH_MS, 2, false],
])('offers %s', (_, marks, markedAt, itemId, positionMs, episode, started) => {
  const latest = {
    itemType: 'series-episode',
    itemId,
    positionMs,
    durationMs: LENGTH_MS,
    updatedAt: 2,
  } as const;
  // The older record is passed first, so taking the first record instead of the most recent one
  // would fail these cases.
  const earlier = { ...latest, itemId: 'e0', updatedAt: 1 };
  // ".33." gives e2 and e3 the time 3; a dot leaves its episode out of the map.
  const times = new Map(
    [...markedAt].flatMap((at, place) => (at === '.' ? [] : [[`e${place + 1}`, Number(at)]])),
  );
  expect(nextEpisode([season(marks)], [earlier, latest], times)).toEqual({ season: 1, episode, started });
});

// An episode under way still counts as left: ten episodes with three seen leave 7. An empty season
// is neither begun nor seen.
test.each([
  ['xxx~......', 'Plus que 7 épisodes', false],
  ['xx.', 'Plus que 1 épisode', false],
  ['...', null, false],
  ['xxx', null, true],
  ['', null, false],
])('the season "%s" reads %s', (marks, line, isSeen) => {
  const left = episodesLeft([season(marks)]);
  expect([left && episodesLeftLine(left), seasonSeen(season(marks))]).toEqual([line, isSeen]);
});
