/*
 * Checks the time axis with whole and fractional hours of one UTC day, so that positions and
 * clipped cells can be worked out by hand. Only the tonight cases use local time, as tonightWindow
 * reads the local hour.
 */
import { expect, test } from 'vitest';
import { epgStrip, nowNext } from './epg-strip';
import { guideRange, layoutRow, scrollToNow, timeAt, timelineWidth, timeTicks, xOf } from './guide-grid';
import { tonightWindow } from './tonight-window';

/**
 * Hours may pass 24: at(32) is 8:00 on the next day.
 */
const at = (hours: number) => Date.UTC(2025, 0, 15) + hours * 3_600_000;
const RANGE = { from: at(8), to: at(32) };

const program = (from: number, to: number) => ({
  epgChannelId: 'g',
  start: at(from),
  end: at(to),
  title: `${from}-${to}`,
  description: null,
  category: null,
});

test('the timeline covers a day from the half hour two hours back', () => {
  // Two hours before 10:18 is 8:18, rounded down to 8:00, the same range as for 10:00.
  expect([10, 10.3].map((hour) => guideRange(at(hour)))).toEqual([RANGE, RANGE]);
  // A day is 1440 minutes, at 4.6 pixels each.
  expect(timelineWidth(RANGE)).toBeCloseTo(6624);
  expect(timeAt(xOf(at(7), RANGE), RANGE)).toBeCloseTo(at(7));
  expect(timeTicks({ from: at(8.25), to: at(9.5) })).toEqual([at(8.5), at(9)]);
  // 9:00 lies at 60 × 4.6 = 276, less the lead of 120; 8:00 would give -120, so it stops at 0.
  expect([8, 9].map((hour) => scrollToNow(at(hour), RANGE))).toEqual([0, 156]);
});

test('cells are clipped to the range and to each other', () => {
  const programs = [
    program(10.5, 11.5),
    program(10, 11),
    program(10.25, 10.75),
    program(7, 9),
    program(31, 34),
  ];
  // At one pixel a minute, 10-11 starts at 120: half the gap makes 122, and 60 less 4 makes 56.
  // The programme from 10:25 hours lies wholly inside it and gets no cell, while 10.5-11.5 starts
  // only at 11.
  const cells = layoutRow(programs, RANGE, at(10.25), RANGE, 1);
  expect(cells.map(({ program, ...cell }) => [program.title, ...Object.values(cell)])).toEqual([
    ['7-9', 2, 56, 'past', 0],
    ['10-11', 122, 56, 'now', 0.25],
    ['10.5-11.5', 182, 26, 'next', 0],
    ['31-34', 1382, 56, 'next', 0],
  ]);
  // 10-11 and 31-34 only touch the edges of what is visible, so they are left out.
  expect(layoutRow(programs, RANGE, at(10.25), { from: at(11), to: at(31) }, 1)).toEqual([cells[2]]);
});

test('a programme is on air from its start, and over at its end', () => {
  const [early, before, now, next, late] = [9, 11, 12, 13, 14].map((hour) => program(hour, hour + 1));
  const shuffled = [late, before, next, now, early].filter((one) => one !== undefined);
  expect(epgStrip(shuffled, at(12))).toEqual({ before, now, next });
  expect(nowNext(shuffled, at(14))).toEqual({ now: late, next: null });
});

test.each([
  [16 * 60 + 59, 20 * 60, 22 * 60 + 30],
  [17 * 60, 17 * 60, 20 * 60],
  [23 * 60 + 30, 23 * 60 + 30, 26 * 60 + 30],
])('at minute %i of the day, tonight is from %i to %i', (now, from, to) => {
  // Minutes beyond 1440 roll over into the next day, so 26:30 is 2:30 in the morning.
  const local = (minute: number) => new Date(2025, 0, 15, 0, minute).getTime();
  expect(tonightWindow(local(now))).toEqual({ from: local(from), to: local(to) });
});
