/*
 * Computes a whole offer of live channels, films, series, episodes and guide from index numbers,
 * keeping little more than the counts and a seed. An index among the streams is first turned into
 * a place, the rank of the channel or film behind it, since several streams can be versions of one
 * work. The place then decides the name, picture, date of arrival and faults, so versions of one
 * work agree on what they share. Guide and listings hand the channel at a place to `scheduleOf`
 * with a span around the given time.
 */
import { generate } from '@test/stand-ins/content';
import type {
  Episode,
  Film,
  GuideChannel,
  GuideSize,
  LiveItem,
  Offer,
  Programme,
  Work,
} from '@test/stand-ins/offer';
import { cycleThrough, Dice, hash } from '@test/stand-ins/random';
import { PREFIX_STYLES } from '@test/stand-ins/words';
import { DAY_MS, HOUR_MS, twoDigits } from '@/core/base';
import { lineupAt } from './lineup';
import { scheduleOf } from './schedule';
import { list } from './word-list';
import { type Creation, filmAt, plotOf, seriesAt } from './works';

const SAMPLE_ENTRIES = 2600;

const LIVE_SHARE = 0.12;
/**
 * Must stay well above the average series, or no room is left for films: the eleven shapes below
 * hold 218 episodes, about 20 each.
 */
const ENTRIES_PER_SERIES = 33;
const GUIDE_BACK_MS = 2 * DAY_MS;
const GUIDE_AHEAD_MS = 36 * HOUR_MS;

/** Eight streams make four channels, of three, two, one and two versions. */
const LIVE_VERSIONS = [
  [0, 'FHD'],
  [0, 'HD'],
  [0, 'SD'],
  [1, 'FHD'],
  [1, 'HD (backup)'],
  [2, 'HD'],
  [3, '4K'],
  [3, 'ᴴᴰ'],
] as const;
/**
 * One more than the highest offset in `LIVE_VERSIONS`, and to be changed with it; otherwise rounds
 * would share channels or skip some. `FILMS_PER_ROUND` is tied to its table in the same way.
 */
const CHANNELS_PER_ROUND = 4;

/** Eight streams make six films. Those in MKV have two languages and subtitles. */
const FILM_VERSIONS = [
  [0, 'FR', ' FHD', 'mp4'],
  [0, 'FR', ' MULTI 4K', 'mkv'],
  [1, 'FR', '', 'mp4'],
  [2, 'FR', ' MULTI', 'mkv'],
  [3, 'FR', ' HD', 'mp4'],
  [3, 'VOSTFR', '', 'mkv'],
  [4, 'FR', '', 'mp4'],
  [5, 'FR', ' [VFF]', 'mp4'],
] as const;
const FILMS_PER_ROUND = 6;

/** Episodes in each season: a mini-series, a long runner, one whose first season is gone, one just begun… */
const SERIES_SHAPES = [
  [8, 8, 6],
  [12, 12],
  [6],
  [10, 10, 10, 10, 8],
  [8, 3],
  [26],
  [0, 10, 10],
  [4],
  [6, 6, 6],
  [13, 13, 12],
  [1],
];
/**
 * Must not be less than the longest shape, 48 episodes, or the ids of one series would run into
 * those of the next.
 */
const EPISODE_IDS_PER_SERIES = 100;
const EPISODE_TITLES =
  list(`Le Premier Jour | Faux Départ | L’Invité | Ce qu’on se doit | La Lettre | Nuit blanche | Le Pacte | À découvert
  Les Absents | Marée haute | Le Choix | Retour de flamme | La Dette | Sans filet | L’Aveu | Jour de fête | Point de bascule | Le Grand Saut
  Vieux Démons | La Traversée | Tout ou rien | L’Orage | Dernière Chance`);
const ADULT_TITLES = list('Nuits de velours | Chambre rose | Après minuit');

/** A subscription that looks real: uneven, recent, with holes. Like `Content`, it costs no memory at any size. */
export class SampleContent implements Offer {
  readonly counts: Offer['counts'];
  readonly hasLongMedia = true;
  /** Dates of arrival count back from here. */
  private readonly today = Math.floor(Date.now() / DAY_MS) * DAY_MS;

  constructor(
    entries = SAMPLE_ENTRIES,
    private readonly seed = 1,
  ) {
    const live = Math.ceil(entries * LIVE_SHARE);
    const series = Math.floor(entries / ENTRIES_PER_SERIES);
    // Series are not entries themselves, their episodes are. With 2600 entries: 312 live, 78
    // series with 1548 episodes, and the 740 that remain are films.
    const episodes = sum(generate(series, (index) => sum(cycleThrough(SERIES_SHAPES, index))));
    this.counts = { live, series, episodes, films: entries - live - episodes };
  }

  get channelCount(): number {
    // The last stream belongs to the last channel because the offsets in `LIVE_VERSIONS` never go
    // down. 312 streams end at index 311, place 155, hence 156 channels. Without streams there is
    // no last one to ask about.
    return this.counts.live > 0 ? channelIndexOf(this.counts.live - 1) + 1 : 0;
  }

  live(index: number): LiveItem {
    const place = channelIndexOf(index);
    const { name, country, group, theme, tvgId } = lineupAt(place);
    const [, quality] = cycleThrough(LIVE_VERSIONS, index);
    const prefix = cycleThrough(PREFIX_STYLES, this.seed - 1).replace('#', country);
    // The capitals depend on the place and not on the index, so all versions of a channel are
    // written alike. `title` keeps the plain name, which is the one that fixtures use.
    return {
      id: index + 1,
      name: `${prefix}${hash(this.seed, place) % 3 === 0 ? name.toUpperCase() : name} ${quality}`,
      title: name,
      theme,
      group: `${country} | ${group}`,
      tvgId,
      extension: 'ts',
      number: place + 1,
      archiveDays: place < 22 || place % 5 === 0 ? 7 : 0,
      picture: pictureStateAt(place),
      // One channel in forty is off the air; one in twelve has lost its best stream, and falls back.
      isDead: place % 40 === 37 || (place % 12 === 8 && quality === 'FHD'),
    };
  }

  film(index: number): Film {
    const [offset, language, tag, extension] = cycleThrough(FILM_VERSIONS, index);
    // Index 13 is the sixth stream of the second round: 1 × 6 + 3 gives place 9, the same film as
    // index 12.
    const place = Math.floor(index / FILM_VERSIONS.length) * FILMS_PER_ROUND + offset;
    const film = place % 150 === 149 ? adultFilm(place) : filmAt(place);
    const prefix = film.foreign?.prefix ?? language;
    // A foreign film brings its own prefix, which replaces the language of the version, and the
    // tag about French versions is dropped with it.
    const name = `${this.prefixed(prefix, film.title)} (${film.year})${film.foreign ? '' : tag}`;
    return {
      ...this.work(film, place, prefix, 'FILMS'),
      id: index + 1,
      name,
      extension,
      isDead: place % 60 === 46,
    };
  }

  series(index: number): Work {
    const series = seriesAt(index);
    const prefix = index % 14 === 13 ? 'VOSTFR' : 'FR';
    return {
      ...this.work(series, index, prefix, 'SÉRIES'),
      id: index + 1,
      name: this.prefixed(prefix, series.title),
    };
  }

  episodes(seriesIndex: number): Episode[] {
    const { genre, minutes } = seriesAt(seriesIndex);
    // An empty season adds no episode but still takes its number: the shape 0, 10, 10 gives
    // seasons 2 and 3.
    const numbers = cycleThrough(SERIES_SHAPES, seriesIndex).flatMap((count, season) =>
      Array.from({ length: count }, (_, episode) => ({ season: season + 1, episode: episode + 1 })),
    );
    // `position` counts through all the seasons, so ids go on without a break: series 3 has 301 to
    // 348. The last episode arrives with the series and each earlier one a week before the next,
    // so the first of six is 35 days older.
    return numbers.map(({ season, episode }, position) => {
      // Seeded with series and position, so an episode is the same at each call. The length is
      // drawn before the plot; swapping the two draws would change both.
      const dice = new Dice(seriesIndex, position);
      return {
        id: seriesIndex * EPISODE_IDS_PER_SERIES + position + 1,
        season,
        episode,
        extension: seriesIndex % 3 === 2 ? 'mkv' : 'mp4',
        title:
          seriesIndex % 9 === 7
            ? `Épisode ${twoDigits(episode)}`
            : cycleThrough(EPISODE_TITLES, seriesIndex * 5 + position),
        seconds: (minutes + dice.whole(-4, 3)) * 60,
        plot: plotOf(genre, dice),
        addedAt: this.arrivalOf(seriesIndex) - (numbers.length - 1 - position) * 7 * DAY_MS,
      };
    });
  }

  *guide({ channels }: GuideSize, now: number): Generator<GuideChannel> {
    for (let place = 0; place < channels; place++) {
      // Some channels have no guide.
      if (place % 25 === 24 && place > 25) continue;
      const channel = lineupAt(place);
      // Nothing is computed until the consumer calls this, so the guide can be walked channel by
      // channel without holding all its programmes.
      const programmes = () => scheduleOf(channel, now - GUIDE_BACK_MS, now + GUIDE_AHEAD_MS);
      yield { tvgId: channel.tvgId, name: channel.name, programmes };
    }
  }

  listings(liveIndex: number, limit: number | null, now: number): Programme[] {
    const channel = lineupAt(channelIndexOf(liveIndex));
    if (limit === null) return scheduleOf(channel, now - GUIDE_BACK_MS, now + GUIDE_AHEAD_MS);
    // A limited list starts with the programme now on the air, since a schedule includes what only
    // touches its span. Without a limit, the two past days come too.
    return scheduleOf(channel, now, now + GUIDE_AHEAD_MS).slice(0, limit);
  }

  private work(creation: Creation, place: number, prefix: string, shelf: string): Omit<Work, 'id' | 'name'> {
    const [mainGenre = ''] = creation.genre.split(',');
    return {
      ...creation,
      group: `${prefix} | ${shelf} ${mainGenre.toUpperCase()}`,
      addedAt: this.arrivalOf(place),
      audio: creation.foreign?.audio ?? (prefix === 'VOSTFR' ? 'eng' : 'fre'),
      picture: pictureStateAt(place),
    };
  }

  /** Several a day at first, then fewer and fewer; never more than ten years ago. */
  private arrivalOf(place: number): number {
    // In hours: place 30 gives 150 + 30, a week and a half-day before today. The square makes the
    // gaps grow, and the ceiling of 87,600 hours is reached at about place 1548.
    return this.today - Math.round(Math.min(place * 5 + place ** 2 / 30, 87_600)) * HOUR_MS;
  }

  private prefixed(prefix: string, title: string): string {
    // The prefix goes in before the title is added, so a `#` in a title is left alone.
    return cycleThrough(['# - ', '|#| ', '#: '], this.seed - 1).replace('#', prefix) + title;
  }
}

function channelIndexOf(liveIndex: number): number {
  const [offset] = cycleThrough(LIVE_VERSIONS, liveIndex);
  return Math.floor(liveIndex / LIVE_VERSIONS.length) * CHANNELS_PER_ROUND + offset;
}

function pictureStateAt(place: number): Work['picture'] {
  // Tested first, so a place that meets both conditions counts as missing.
  if (place % 47 === 27) return 'missing';
  return place % 53 === 35 ? 'broken' : 'drawn';
}

function adultFilm(place: number): Creation {
  const round = Math.floor(place / 150);
  // The number goes up once all the titles have been used: place 149 is the first title with 1,
  // place 599 is round 3 and the same title with 2.
  const title = `${cycleThrough(ADULT_TITLES, round)} ${Math.floor(round / ADULT_TITLES.length) + 1} XXX`;
  return {
    ...filmAt(place),
    title,
    genre: 'Adultes',
    plot: 'Réservé aux adultes.',
    tagline: '',
    foreign: undefined,
  };
}

function sum(numbers: Iterable<number>): number {
  let total = 0;
  for (const number of numbers) total += number;
  return total;
}
