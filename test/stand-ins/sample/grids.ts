/*
 * Turns a channel into the plan of its day: a table from times in Paris to the kind of programme
 * that begins then. `gridOf` looks at the country first, then at the theme and the name: some
 * foreign countries get one kind all day, the lesser general channels share a few lighter grids,
 * and the rest take the grid of their theme. A grid holds no date and no title; the schedule
 * repeats it day after day and fills its stretches with programmes.
 */
import type { Theme } from '@test/stand-ins/offer';
import { cycleThrough, hashText } from '@test/stand-ins/random';
import type { Channel } from './lineup';
import type { SHOWS } from './shows';

/** "film" and "series" draw on the catalogue; "prime" is a film, a series or a show, by the day. */
export type Kind = keyof typeof SHOWS | 'film' | 'series' | 'prime';

/** From each time of day in Paris, the kind of programme that runs until the next. */
export type Grid = Readonly<Record<string, Kind>>;

/**
 * The last entry runs past midnight to the first of the next day: on a general channel, the talk
 * of 23:10 ends at 00:10. A kind named twice in a row is not redundant: the second `series` at
 * 20:55 makes a programme start at that very minute.
 */
const GRIDS: Record<Theme, Grid> = {
  general: {
    '00:10': 'series',
    '01:50': 'documentary',
    '03:00': 'night',
    '06:00': 'cartoon',
    '07:00': 'morning',
    '09:30': 'magazine',
    '11:30': 'game',
    '13:00': 'middayNews',
    '13:45': 'film',
    '15:35': 'series',
    '17:20': 'magazine',
    '18:10': 'game',
    '19:00': 'talk',
    '20:00': 'eveningNews',
    '20:45': 'weather',
    '20:55': 'short',
    '21:10': 'prime',
    '23:10': 'talk',
  },
  news: { '00:00': 'news', '06:00': 'morning', '09:00': 'news', '20:00': 'eveningNews', '20:45': 'news' },
  sport: {
    '00:00': 'sport',
    '09:00': 'contest',
    '12:00': 'sport',
    '14:00': 'contest',
    '18:00': 'sport',
    '21:00': 'contest',
  },
  cinema: { '00:40': 'film', '06:00': 'documentary', '08:00': 'film', '20:20': 'cinema', '20:50': 'film' },
  series: { '02:00': 'night', '06:00': 'series', '20:55': 'series' },
  kids: { '00:00': 'night', '06:00': 'cartoon', '20:30': 'cartoon' },
  discovery: {
    '01:00': 'documentary',
    '09:00': 'magazine',
    '12:00': 'documentary',
    '19:00': 'talk',
    '20:55': 'documentary',
  },
  music: { '00:00': 'music', '21:00': 'music' },
  adult: { '00:00': 'night' },
};

/** The general channels without the two great news bulletins. */
const LIGHT_GRIDS: readonly Grid[] = [
  {
    '00:45': 'documentary',
    '02:30': 'night',
    '06:00': 'music',
    '08:45': 'magazine',
    '12:45': 'middayNews',
    '13:30': 'series',
    '17:30': 'magazine',
    '18:35': 'game',
    '19:45': 'eveningNews',
    '20:25': 'weather',
    '20:35': 'short',
    '21:05': 'prime',
    '23:00': 'series',
  },
  {
    '01:15': 'night',
    '06:30': 'cartoon',
    '09:00': 'documentary',
    '11:45': 'magazine',
    '13:35': 'film',
    '17:15': 'game',
    '19:20': 'talk',
    '21:15': 'prime',
    '23:20': 'film',
  },
  {
    '00:30': 'music',
    '03:00': 'night',
    '07:00': 'magazine',
    '10:40': 'series',
    '14:10': 'documentary',
    '16:50': 'series',
    '19:30': 'magazine',
    '20:55': 'prime',
    '22:50': 'documentary',
  },
];
/**
 * Compared with the whole name, so `France 3` gets a light grid although `France 2` does not.
 */
const GREAT_CHANNELS = ['TF1', 'France 2', 'Canal+'];

const FOREIGN_KINDS: Record<string, Kind> = { UK: 'english', ES: 'spanish', DE: 'german', IT: 'italian' };

export function gridOf({ name, country, theme }: Channel): Grid {
  const foreign = FOREIGN_KINDS[country];
  // The country wins over the theme: BBC News gets `english`, not `news`. Belgian and Swiss
  // channels are not in the table and go on to their theme.
  if (foreign) return { '06:00': foreign, '21:00': foreign };
  const isLight = theme === 'general' && !GREAT_CHANNELS.includes(name);
  return isLight ? cycleThrough(LIGHT_GRIDS, hashText(name)) : GRIDS[theme];
}
