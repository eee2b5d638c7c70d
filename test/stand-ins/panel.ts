/*
 * Answers a panel query with JSON text built from the offer. The action picks the branch: lists
 * are written one item at a time as the reader pulls, and single objects in one piece. Ids in a
 * query are one more than the offer's indexes, so 7 reads index 6. An item and its category agree
 * without a shared table, since both work out the category's id from the group's name.
 */
import { twoDigits } from '@/core/base';
import { generate } from './content';
import type { Film, Offer, Programme, Work } from './offer';
import { pictureUrlOf } from './pictures';
import type { Account } from './playlist';

const YEAR_S = 365 * 86_400;

/** What "player_api.php" answers to a query, as pieces of JSON text. */
export function panelAnswer(query: URLSearchParams, content: Offer, account: Account): Iterable<string> {
  const { url } = account;
  // These are functions so that a query walks only the list it needs.
  const channels = () => generate(content.counts.live, (index) => content.live(index));
  const films = () => generate(content.counts.films, (index) => content.film(index));
  const series = () => generate(content.counts.series, (index) => content.series(index));
  const indexOf = (parameter: string) => Number(query.get(parameter)) - 1;

  switch (query.get('action')) {
    case null:
      return json({ user_info: userInfo(account) });
    case 'get_live_categories':
      return categories(channels());
    case 'get_vod_categories':
      return categories(films());
    case 'get_series_categories':
      return categories(series());
    case 'get_live_streams':
      return jsonList(channels(), (channel) => ({
        num: channel.number ?? channel.id,
        name: channel.name,
        stream_id: channel.id,
        stream_icon: pictureUrlOf(url, 'live', channel),
        epg_channel_id: channel.tvgId,
        category_id: categoryId(channel.group),
        tv_archive: channel.archiveDays > 0 ? 1 : 0,
        tv_archive_duration: String(channel.archiveDays),
      }));
    case 'get_vod_streams':
      return jsonList(films(), (film) => ({
        ...details(film),
        stream_id: film.id,
        stream_icon: pictureUrlOf(url, 'movie', film),
        container_extension: film.extension,
        added: seconds(film.addedAt),
      }));
    case 'get_series':
      return jsonList(series(), (show) => seriesDetails(show, url));
    case 'get_vod_info':
      return json(filmInfo(content.film(indexOf('vod_id')), url));
    case 'get_series_info':
      return json(seriesInfo(content, indexOf('series_id'), url));
    case 'get_short_epg':
    case 'get_simple_data_table': {
      // Without the check a missing limit would become 0, as Number(null) is 0, and not the null
      // that asks for everything.
      const limit = query.has('limit') ? Number(query.get('limit')) : null;
      return json({
        epg_listings: Array.from(content.listings(indexOf('stream_id'), limit, Date.now()), listing),
      });
    }
    default:
      return json([]);
  }
}

function userInfo({ username, password }: Account) {
  // Counted from the moment of the query, so the account is a year from its end whenever it is
  // asked about.
  const expiry = String(Math.floor(Date.now() / 1000) + YEAR_S);
  return {
    username,
    password,
    auth: 1,
    status: 'Active',
    exp_date: expiry,
    is_trial: '0',
    active_cons: '0',
    max_connections: '1',
  };
}

function details({ name, group, genre, year, plot, rating, director, cast }: Work) {
  return {
    name,
    genre,
    category_id: categoryId(group),
    plot,
    rating_5based: rating,
    release_date: `${year}-06-01`,
    director,
    cast: cast.join(', '),
  };
}

/**
 * A film of 90 minutes gets 5400 seconds. With 0 minutes the length becomes undefined, which
 * JSON.stringify leaves out, so the reader sees no length instead of a false one.
 */
function filmInfo(film: Film, url: string) {
  const info = {
    ...details(film),
    backdrop_path: [pictureUrlOf(url, 'movie', film, 'backdrop')],
    duration_secs: film.minutes * 60 || undefined,
    audio: audioOf(film),
  };
  return { info };
}

function seriesDetails(show: Work, url: string) {
  return {
    ...details(show),
    series_id: show.id,
    cover: pictureUrlOf(url, 'series', show),
    backdrop_path: [pictureUrlOf(url, 'series', show, 'backdrop')],
    episode_run_time: show.minutes ? String(show.minutes) : undefined,
    last_modified: seconds(show.addedAt),
  };
}

function seriesInfo(content: Offer, index: number, url: string) {
  const show = content.series(index);
  // An episode's picture is addressed by the show's id and then its own: show 3 and episode 41
  // give "series-3-41.svg", unless the show's picture is missing.
  const episodes = content.episodes(index).map((episode) => ({
    id: String(episode.id),
    season: episode.season,
    episode_num: episode.episode,
    title: `${show.name} - S${twoDigits(episode.season)}E${twoDigits(episode.episode)} - ${episode.title}`,
    container_extension: episode.extension,
    added: episode.addedAt && seconds(episode.addedAt),
    info: {
      duration_secs: episode.seconds,
      plot: episode.plot,
      movie_image: pictureUrlOf(url, 'series', show, episode.id),
      audio: audioOf(show),
    },
  }));
  // Episodes are keyed by season number, and a season without episodes has no key.
  return { info: seriesDetails(show, url), episodes: Object.groupBy(episodes, ({ season }) => season) };
}

function audioOf({ audio }: Work) {
  return { index: 1, tags: { language: audio }, disposition: { default: 1 } };
}

function listing({ start, stop, title, description }: Programme) {
  // Goes through UTF-8 bytes, so accents survive: "Été" becomes "w4l0w6k=".
  const base64 = (text: string) => Buffer.from(text).toString('base64');
  return {
    title: base64(title),
    description: base64(description),
    start_timestamp: seconds(start),
    stop_timestamp: seconds(stop),
  };
}

/**
 * From milliseconds, without rounding: 1500 would give "1.5", so times should fall on whole
 * seconds.
 */
function seconds(time: number): string {
  return String(time / 1000);
}

function categories(items: Iterable<{ group: string }>): Iterable<string> {
  // The set keeps each group once, in order of first appearance. This reads the whole list before
  // any text is given out.
  const groups = new Set(Array.from(items, ({ group }) => group));
  return jsonList(groups, (group) => ({ category_id: categoryId(group), category_name: group }));
}

/**
 * The same name gives the same id each time. For "AB" it is 65, then 65 * 31 + 66 = 2081. Taking
 * the remainder at each step keeps the numbers small enough to stay exact.
 */
function categoryId(group: string): string {
  let id = 0;
  for (let index = 0; index < group.length; index++) id = (id * 31 + group.charCodeAt(index)) % 99_999_989;
  return String(id);
}

function json(value: unknown): string[] {
  return [JSON.stringify(value)];
}

/**
 * The separator is empty before the first item and a comma afterwards, so none trails, and an
 * empty list gives "[]".
 */
function* jsonList<T>(items: Iterable<T>, describe: (item: T) => unknown): Generator<string> {
  let separator = '';
  yield '[';
  for (const item of items) {
    yield separator + JSON.stringify(describe(item));
    separator = ',';
  }
  yield ']';
}
