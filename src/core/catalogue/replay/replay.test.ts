/*
 * Follows a replay from the archive attributes of an entry to the request that plays it, including
 * the wording of its day. The hidden match scores are tested here too. Times are set against a
 * fixed `NOW`, so no result depends on the real clock.
 */
import { expect, test } from 'vitest';
import { HOUR_MS } from '@/core/base';
import { isScoreHidden, withScoreHidden } from '@/core/catalogue/text/hidden-scores';
import { archiveDaysOfExtra, replayPrograms } from './replay-archive';
import { groupReplayDays, replayKicker } from './replay-days';
import { isReplayItem } from './replay-id';
import { replayPlayRequest } from './replay-request';

/**
 * Months count from 0, so 2 is March. The time is local, as are the days and hours in the expected
 * labels.
 */
const inMarch = (day: number, hour = 21, minute = 0) => new Date(2025, 2, day, hour, minute).getTime();
const NOW = inMarch(31, 23, 30);

const program = (start: number, end = start + HOUR_MS) => ({
  epgChannelId: 'tf1.fr',
  start,
  end,
  title: 'Le film',
  description: null,
  category: null,
});

// "45" is capped at 30. A panel count of "0" or "-3" falls through to the other attributes, where
// "default" blocks the five days on offer and "XC", whatever its case, lets the three through.
test.each([
  [{ archive_days: '7.5', catchup: 'default' }, 7],
  [{ archive_days: '45' }, 30],
  [{ archive_days: '0', catchup: 'default', 'catchup-days': '5' }, 0],
  [{ archive_days: '-3', catchup: 'XC', 'catchup-days': '3' }, 3],
  [{ 'catchup-days': 'abc', 'tvg-rec': '2' }, 2],
  [{}, 0],
])('%j promises %i days', (extra, days) => {
  expect(archiveDaysOfExtra(extra)).toBe(days);
});

test('what has ended and started within the archive can be replayed, latest first', () => {
  const oldest = program(NOW - 48 * HOUR_MS);
  const justEnded = program(NOW - HOUR_MS);
  // The two outer programmes miss by one millisecond each: the first started just before the 48
  // hours, the last ends just after `NOW`.
  const all = [program(oldest.start - 1), oldest, justEnded, program(justEnded.start + 1)];
  expect(replayPrograms(all, 2, NOW)).toEqual([justEnded, oldest]);
  expect(replayPrograms(all, 0, NOW)).toEqual([]);
});

// The last two rows mark the switch: 25 March is six days back and keeps its weekday, 24 March is
// seven back and gets a date.
test.each([
  [inMarch(31, 0, 5), 'Aujourd’hui', 'aujourd’hui à 00:05'],
  [inMarch(30, 9, 5), 'Hier', 'hier à 09:05'],
  [inMarch(29), 'Samedi 29', 'samedi à 21:00'],
  [inMarch(25), 'Mardi 25', 'mardi à 21:00'],
  [inMarch(24), '24 mars', 'le 24 mars à 21:00'],
])('the day of %i is "%s"', (start, label, sentence) => {
  const programs = [program(start + 1), program(start)];
  expect(groupReplayDays([...programs, program(inMarch(1))], NOW)[0]).toEqual({ label, programs });
  expect(replayKicker(start, NOW)).toBe(`Replay · diffusé ${sentence}`);
});

test('a replay offers every archive address of the variants that have it', () => {
  const variant = (id: string, locator: string, archiveDays?: number) => ({
    id,
    sourceId: 'src',
    locator,
    headers: null,
    label: 'HD',
    archiveDays,
  });
  const live = 'http://panel.test/live/{{u}}/{{p}}/12.ts';
  // Each fails for its own reason: no archive at all, one day for a programme three days old, and
  // an address that has no archive form.
  const unusable = [
    variant('none', live),
    variant('short', live, 1),
    variant('web', 'http://cdn.test/a.m3u8', 7),
  ];
  const start = Date.UTC(2025, 2, 28, 20);
  const input = {
    channel: { id: 'ch_x', logoUrl: 'logo', adult: true },
    program: program(start),
    now: NOW,
    // An hour east of UTC turns the start at 20:00 UTC into the 21-00 of the expected address.
    utcOffsetMinutes: () => 60,
  };

  const request = replayPlayRequest({
    ...input,
    variants: [variant('a', live, 7), ...unusable, variant('b', live, 7)],
  });

  expect(request).toMatchObject({
    item: { kind: 'movie', id: `replay:ch_x:${start}`, title: 'Le film', artworkUrl: 'logo', adult: true },
    startAtMs: 0,
  });
  expect(isReplayItem(request?.item)).toBe(true);
  // Three addresses for each usable variant, with all those of the better variant first.
  expect(request?.variants.map(({ id }) => id).join('')).toBe('aaabbb');
  expect(request?.variants[0]).toEqual({
    ...variant('a', 'http://panel.test/timeshift/{{u}}/{{p}}/65/2025-03-28:21-00/12.ts'),
    seekable: true,
  });
  expect(replayPlayRequest({ ...input, variants: unusable })).toBeNull();
});

test('hidden scores keep the newest two hundred choices', () => {
  // Hiding a score again moves it to the front instead of listing it twice.
  expect(withScoreHidden(['a', 'b'], 'b', true)).toEqual(['b', 'a']);
  expect(withScoreHidden(['b', 'a'], 'b', false)).toEqual(['a']);
  const full = Array.from({ length: 200 }, (_, index) => `match${index}`);
  // At 200 the list is full, so a new choice pushes out the last one, "match199".
  expect(withScoreHidden(full, 'new', true)).toEqual(['new', ...full.slice(0, 199)]);
});

// The number after "@" may differ by less than three hours and still mean the same match, but the
// order of the teams counts. Showing a score again also removes the stored key when the two
// numbers differ within that margin.
test.each([
  [`psg|om@${3 * HOUR_MS - 1}`, true],
  [`psg|om@${3 * HOUR_MS}`, false],
  ['om|psg@0', false],
  ['psg|om@0@0', false],
])('with "psg|om@0" hidden, the score of "%s" is hidden: %s', (key, isHidden) => {
  expect(isScoreHidden(['psg|om@0'], key)).toBe(isHidden);
  expect(withScoreHidden(['psg|om@0'], key, false)).toEqual(isHidden ? [] : ['psg|om@0']);
});
