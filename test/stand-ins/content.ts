/*
 * Calculates channels, works, episodes and programmes from their index whenever they are asked
 * for. The constructor settles only how many there are. channelAt and titleAt give the plain
 * names, which do not depend on the seed, and pick then chooses each item's spelling from the
 * seed. Live items and the guide both go through channelAt, so their tvgId values agree. As
 * nothing is remembered, an item must depend on its arguments and the seed alone, or a second call
 * would contradict the first.
 */
import { HOUR_MS } from '@/core/base';
import type { Episode, Film, GuideChannel, GuideSize, LiveItem, Offer, Programme, Work } from './offer';
import { cycleThrough } from './random';
import {
  CHANNEL_BRANDS,
  CHANNEL_THEMES,
  COUNTRIES,
  FRENCH_CHANNELS,
  GENRES,
  PEOPLE,
  PREFIX_STYLES,
  QUALITY_TAGS,
  SHOWS,
  TITLE_HEADS,
  TITLE_PLACES,
  TITLE_TAILS,
  VOD_STYLES,
} from './words';

const LIVE_SHARE = 0.2;
/**
 * A share of the entries counted as episodes, not as series.
 */
const EPISODE_SHARE = 0.3;
const VERSIONS_PER_CHANNEL = 2;
const SEASONS = 2;
const EPISODES_PER_SEASON = 5;
const EPISODES_PER_SERIES = SEASONS * EPISODES_PER_SEASON;

/**
 * Each id adds one second to this, so a higher id is always newer, whatever the clock says.
 */
const ADDED_AT_MS = 1_700_000_000_000;
const HOURS_BEFORE_NOW = 2;
/**
 * Counts from two hours back: two programmes that are over, the current one and 45 to come.
 */
const PANEL_PROGRAMMES = 48;
const PLOT =
  'Après des années d’absence, une femme revient dans la ville de son enfance et découvre un secret.';
const DESCRIPTION =
  'Une émission qui part à la rencontre de celles et ceux qui font vivre les régions, avec des reportages, ' +
  'des invités et les réponses aux questions que vous vous posez. Présentée en direct depuis les studios, ' +
  'elle revient sur les faits du jour.';

/**
 * A regular offer, for tests that count: two versions of each channel, ten episodes a series, programmes
 * of one hour. It is worked out item by item, so that any size costs no memory.
 * Every seed holds the same channels and works, each in its own spelling.
 */
export class Content implements Offer {
  readonly counts: Offer['counts'];
  readonly hasLongMedia = false;

  constructor(
    entries: number,
    private readonly seed = 1,
  ) {
    // Films take what is left, so the parts always add up to `entries`. 1000 entries give 200
    // live, 30 series with 300 episodes, and 500 films; 5 entries give 1 live, no series and 4
    // films.
    const live = Math.ceil(entries * LIVE_SHARE);
    const series = Math.floor((entries * EPISODE_SHARE) / EPISODES_PER_SERIES);
    const episodes = series * EPISODES_PER_SERIES;
    this.counts = { live, series, episodes, films: entries - live - episodes };
  }

  get channelCount(): number {
    // Rounds up, because with an odd number of live items the last channel has a single version.
    return Math.ceil(this.counts.live / VERSIONS_PER_CHANNEL);
  }

  live(index: number): LiveItem {
    // Items 0 and 1 are both channel 0: they share title and tvgId, and differ only in spelling
    // and archive. Every fourth item has an archive, so it falls on the first version of every
    // second channel.
    const { name, group, country, tvgId } = channelAt(Math.floor(index / VERSIONS_PER_CHANNEL));
    const prefix = this.pick(PREFIX_STYLES, index, 1).replace('#', country);
    const spelling = this.pick([name, name.toUpperCase()], index, 2);
    return {
      id: index + 1,
      name: prefix + spelling + this.pick(QUALITY_TAGS, index, 3),
      group: `${country} | ${group}`,
      tvgId,
      extension: 'ts',
      title: name,
      theme: 'general',
      archiveDays: index % 4 === 0 ? 7 : 0,
      picture: 'drawn',
    };
  }

  /**
   * Films 3 and 4 are both work 3, films 8 and 9 both work 7.
   */
  film(index: number): Film {
    // Every fifth film is a second version of the one before.
    const work = index - Math.floor((index + 1) / 5);
    // Years run from 2025 back to 1965. Adding the number of finished passes through the titles
    // moves a returning title by a year even if TITLE_COUNT is a multiple of 61.
    const year = 2025 - ((work + Math.floor(work / TITLE_COUNT)) % 61);
    const title = titleAt(work % TITLE_COUNT);
    const film = this.work(index, `${title} (${year})`, 'FILMS', work, year);
    // The year was passed in only to appear in the name; here the plain title replaces it.
    return { ...film, title, extension: this.pick(['mp4', 'mkv'], index, 6) };
  }

  series(index: number): Work {
    // Once the titles run out they start again with a number: index TITLE_COUNT is the first title
    // with "cycle 2".
    const cycle = Math.floor(index / TITLE_COUNT);
    const title = cycle > 0 ? `${titleAt(index % TITLE_COUNT)}, cycle ${cycle + 1}` : titleAt(index);
    return this.work(index, title, 'SÉRIES', index, 2025 - (index % 20));
  }

  episodes(seriesIndex: number): Episode[] {
    // Ids run on from one series to the next. Position 7 of series 2 has id 28 and is season 2,
    // episode 3.
    return Array.from({ length: EPISODES_PER_SERIES }, (_, position) => ({
      id: seriesIndex * EPISODES_PER_SERIES + position + 1,
      season: Math.floor(position / EPISODES_PER_SEASON) + 1,
      episode: (position % EPISODES_PER_SEASON) + 1,
      extension: 'mp4',
      title: `Chapitre ${(position % EPISODES_PER_SEASON) + 1}`,
      seconds: 20,
    }));
  }

  guide({ channels, programmesPerChannel }: GuideSize, now: number): Iterable<GuideChannel> {
    return generate(channels, (index) => ({
      ...channelAt(index),
      // A function, so a channel's programmes are made only when the reader gets to them, and
      // afresh on each call.
      programmes: () => hourlyProgrammes(index, programmesPerChannel, now),
    }));
  }

  listings(liveIndex: number, limit: number | null, now: number): Iterable<Programme> {
    // Only null falls back to the default; a limit of 0 gives an empty list.
    return hourlyProgrammes(liveIndex, limit ?? PANEL_PROGRAMMES, now);
  }

  /**
   * `index` decides id and spelling, `work` the genre, so both versions of a film stay in one
   * genre though their names may be styled differently.
   */
  private work(index: number, title: string, shelf: string, work: number, year: number): Work {
    const [pattern, groupPrefix] = this.pick(VOD_STYLES, index, 4);
    const genre = cycleThrough(GENRES, work);
    const group = `${groupPrefix} ${shelf} ${genre.toUpperCase()}`;
    const id = index + 1;
    return {
      id,
      name: pattern.replace('#', title),
      title,
      group,
      genre,
      year,
      plot: PLOT,
      tagline: '',
      rating: (20 + (id % 30)) / 10,
      minutes: 0,
      director: cycleThrough(PEOPLE, id),
      cast: [cycleThrough(PEOPLE, id + 1), cycleThrough(PEOPLE, id + 3)],
      addedAt: ADDED_AT_MS + id * 1000,
      audio: 'fre',
      picture: 'drawn',
    };
  }

  /**
   * Hashes index, seed and purpose into a repeatable choice. Each use has its own purpose number,
   * so that prefix, capitals and quality tag do not change in step. Purposes must stay below 31,
   * or they would run into those of the next seed.
   */
  private pick<T>(choices: readonly T[], index: number, purpose: number): T {
    let hash = Math.imul(index + 1, 0x9e3779b1) ^ Math.imul(this.seed * 31 + purpose, 0x85ebca6b);
    hash = Math.imul(hash ^ (hash >>> 15), 0xc2b2ae35);
    // The shift by 0 makes the hash unsigned, as a list position cannot be negative.
    return cycleThrough(choices, (hash ^ (hash >>> 13)) >>> 0);
  }
}

/** The well-known French channels first, then invented ones from several countries. */
export function channelAt(index: number): { name: string; group: string; country: string; tvgId: string } {
  const known = FRENCH_CHANNELS[index];
  if (known)
    return { name: known[0], group: known[1], country: 'FR', tvgId: `${known[0].replaceAll(' ', '')}.fr` };
  const country = cycleThrough(COUNTRIES, index);
  // The theme changes after each full pass through the brands, and the number after all pairs are
  // used. With 10 brands and 5 themes, index 57 takes brand 7, theme 0 and the suffix 2.
  const [theme, group] = cycleThrough(CHANNEL_THEMES, Math.floor(index / CHANNEL_BRANDS.length));
  const round = Math.floor(index / (CHANNEL_BRANDS.length * CHANNEL_THEMES.length));
  const name = `${cycleThrough(CHANNEL_BRANDS, index)} ${theme}${round > 0 ? ` ${round + 1}` : ''}`;
  return { name, group, country, tvgId: `channel${index}.${country.toLowerCase()}` };
}

/**
 * Makes an item only when the consumer asks for it. The result can be walked through once.
 */
export function* generate<T>(count: number, itemAt: (index: number) => T): Generator<T> {
  for (let index = 0; index < count; index++) yield itemAt(index);
}

/** From a little before `now`. */
function hourlyProgrammes(channel: number, count: number, now: number): Iterable<Programme> {
  // Rounds down to the full hour: at 10:40 UTC the first programme starts at 08:00.
  const firstHour = Math.floor(now / HOUR_MS) - HOURS_BEFORE_NOW;
  return generate(count, (index) => {
    const hour = firstHour + index;
    // The show hangs on the absolute hour, so a later `now` does not change what is on at a given
    // time. Each channel runs one hour ahead of the channel before it.
    const [title, category] = cycleThrough(SHOWS, channel + hour);
    return { start: hour * HOUR_MS, stop: (hour + 1) * HOUR_MS, title, category, description: DESCRIPTION };
  });
}

const PLAIN_TITLE_COUNT = TITLE_HEADS.length * TITLE_TAILS.length;
/**
 * One pass without a place, then one for each place.
 */
const TITLE_COUNT = PLAIN_TITLE_COUNT * (TITLE_PLACES.length + 1);

function titleAt(index: number): string {
  // Moves the tail on by one after each pass through the heads. Otherwise, with lists of equal
  // length, a head would always meet the same tail.
  const tail = cycleThrough(TITLE_TAILS, index + Math.floor(index / TITLE_HEADS.length));
  const title = `${cycleThrough(TITLE_HEADS, index)} ${tail}`;
  // In the first pass the position is -1, which finds nothing and leaves the title without a
  // place.
  const place = TITLE_PLACES[Math.floor(index / PLAIN_TITLE_COUNT) - 1];
  return place ? `${title} à ${place}` : title;
}
