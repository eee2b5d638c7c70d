import type { Theme } from '@test/stand-ins/offer';
import type { Channel } from './lineup';
import type { SHOWS } from './shows';

/** "film" and "series" draw on the catalogue; "prime" is a film, a series or a show, by the day. */
export type Kind = keyof typeof SHOWS | 'film' | 'series' | 'prime';

/** From each time of day in Paris, the kind of programme that runs until the next. */
export type Grid = Readonly<Record<string, Kind>>;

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
  cinema: { '00:40': 'film', '06:00': 'documentary', '08:00': 'film', '20:20': 'magazine', '20:50': 'film' },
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

const FOREIGN_KINDS: Record<string, Kind> = { UK: 'english', ES: 'spanish', DE: 'german', IT: 'italian' };

export function gridOf({ country, theme }: Channel): Grid {
  const foreign = FOREIGN_KINDS[country];
  return foreign ? { '06:00': foreign, '21:00': foreign } : GRIDS[theme];
}
