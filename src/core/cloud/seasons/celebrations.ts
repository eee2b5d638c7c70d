/*
 * Finds which celebrations are running on a day in a region. Each rule turns a year and region
 * into a day number, or null, with a window of lead and tail days around it. liveCelebrations
 * keeps the rules whose window holds today and sorts them, so the first entry is the one to show.
 */
import { dayFromYmd, fromDay } from '@/core/base';
import { daysBetween, easterSunday, MONDAY, nthWeekday, THURSDAY } from './feast-days';
import type { CelebrationId } from './theme-content';
import type { ThemeRegion } from './theme-region';

type CelebrationRule = {
  id: CelebrationId;
  /** The higher wins. */
  priority: number;
  /** Days shown before the day. */
  lead: number;
  /** Days shown after it; negative when the theme ends before the day. */
  tail: number;
  /** Null where it isn't celebrated. */
  day(year: number, region: ThemeRegion): number | null;
};

export type LiveCelebration = {
  id: CelebrationId;
  priority: number;
  /** 0 once the day is reached. */
  daysUntil: number;
};

/**
 * avent runs from 1 to 23 December (lead 24, tail -2) and noel from the 25th to the 27th, so the
 * 24th has neither. yearly is called here as the module loads, so it must stay a hoisted function
 * declaration.
 */
const RULES: readonly CelebrationRule[] = [
  { id: 'noel', priority: 100, lead: 0, tail: 2, day: yearly(12, 25) },
  { id: 'nouvel-an', priority: 90, lead: 4, tail: 1, day: yearly(1, 1) },
  { id: 'avent', priority: 85, lead: 24, tail: -2, day: yearly(12, 25) },
  { id: 'halloween', priority: 80, lead: 16, tail: 0, day: yearly(10, 31) },
  {
    id: 'quatorze-juillet',
    priority: 75,
    lead: 4,
    tail: 0,
    day: yearly(7, 14, ({ country }) => country === 'FR'),
  },
  { id: 'fete-quebec', priority: 75, lead: 3, tail: 0, day: yearly(6, 24, ({ quebec }) => quebec) },
  { id: 'fete-canada', priority: 75, lead: 4, tail: 0, day: yearly(7, 1, ({ country }) => country === 'CA') },
  { id: 'saint-valentin', priority: 70, lead: 7, tail: 0, day: yearly(2, 14) },
  { id: 'paques', priority: 70, lead: 7, tail: 1, day: easterSunday },
  { id: 'action-de-grace', priority: 65, lead: 7, tail: 0, day: thanksgiving },
  { id: 'fete-musique', priority: 60, lead: 3, tail: 0, day: yearly(6, 21) },
  { id: 'saint-patrick', priority: 55, lead: 3, tail: 0, day: yearly(3, 17) },
  { id: 'black-friday', priority: 50, lead: 4, tail: 3, day: (year) => americanThanksgiving(year) + 1 },
  {
    id: 'rentree',
    priority: 40,
    lead: 7,
    tail: 9,
    day: yearly(9, 1, ({ hemisphere }) => hemisphere === 'north'),
  },
];

/** Those whose day has come first, then by priority, then the nearest. */
export function liveCelebrations(today: number, region: ThemeRegion): LiveCelebration[] {
  const { year } = fromDay(today);
  return RULES.flatMap(({ id, priority, lead, tail, day }) => {
    // A window can cross the new year: on 28 December 2026, nouvel-an is found through 1 January
    // 2027, 4 days ahead. The "?? []" drops a null day.
    const date = [year - 1, year, year + 1]
      .flatMap((candidate) => day(candidate, region) ?? [])
      .find((candidate) => candidate - lead <= today && today <= candidate + tail);
    // Days in the tail count as 0, not negative; the sort's Math.sign relies on this to put
    // reached days first.
    return date === undefined ? [] : [{ id, priority, daysUntil: Math.max(0, daysBetween(today, date)) }];
  }).sort(
    (a, b) =>
      Math.sign(a.daysUntil) - Math.sign(b.daysUntil) || b.priority - a.priority || a.daysUntil - b.daysUntil,
  );
}

function yearly(
  month: number,
  day: number,
  applies: (region: ThemeRegion) => boolean = () => true,
): CelebrationRule['day'] {
  return (year, region) => (applies(region) ? dayFromYmd(year, month, day) : null);
}

function thanksgiving(year: number, { country }: ThemeRegion): number | null {
  if (country === 'CA') return nthWeekday(year, 10, MONDAY, 2);
  return country === 'US' ? americanThanksgiving(year) : null;
}

/**
 * Black Friday builds on this, not on thanksgiving, which is null outside CA and US. It adds 1
 * because the fourth Friday can come too early: the 22nd in 2024, when the fourth Thursday was the
 * 28th.
 */
function americanThanksgiving(year: number): number {
  return nthWeekday(year, 11, THURSDAY, 4);
}
