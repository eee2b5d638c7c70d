import { type Content, cycleThrough, generate, type Work } from './content';
import { programmesOf } from './guide';
import { type Account, pictureUrlOf } from './playlist';
import { PEOPLE } from './words';

const ADDED_AT_S = 1_700_000_000;
const YEAR_S = 365 * 86_400;

/** What "player_api.php" answers to a query, as pieces of JSON text. */
export function panelAnswer(query: URLSearchParams, content: Content, account: Account): Iterable<string> {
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
      return jsonList(channels(), ({ id, name, group, tvgId }) => ({
        num: id,
        name,
        stream_id: id,
        stream_icon: pictureUrlOf(account, `live-${id}`),
        epg_channel_id: tvgId,
        category_id: categoryId(group),
        tv_archive: id % 4 === 1 ? 1 : 0,
        tv_archive_duration: '7',
      }));
    case 'get_vod_streams':
      return jsonList(films(), (film) => ({
        ...details(film),
        stream_id: film.id,
        stream_icon: pictureUrlOf(account, `movie-${film.id}`),
        container_extension: film.extension,
        added: String(ADDED_AT_S + film.id),
      }));
    case 'get_series':
      return jsonList(series(), (show) => ({
        ...details(show),
        series_id: show.id,
        cover: pictureUrlOf(account, `series-${show.id}`),
        last_modified: String(ADDED_AT_S + show.id),
      }));
    case 'get_vod_info':
      return json({ info: { ...details(content.film(indexOf('vod_id'))), audio: FRENCH_AUDIO } });
    case 'get_series_info':
      return json(seriesInfo(content, indexOf('series_id')));
    case 'get_short_epg':
    case 'get_simple_data_table':
      return json({ epg_listings: listings(indexOf('stream_id'), Number(query.get('limit') ?? 48)) });
    default:
      return json([]);
  }
}

const FRENCH_AUDIO = { index: 1, tags: { language: 'fre' }, disposition: { default: 1 } };

function userInfo({ username, password }: Account) {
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

function details({ id, name, group, genre, year }: Work) {
  return {
    name,
    genre,
    category_id: categoryId(group),
    plot: 'Après des années d’absence, une femme revient dans la ville de son enfance et découvre un secret.',
    rating_5based: (20 + (id % 30)) / 10,
    release_date: `${year}-06-01`,
    director: cycleThrough(PEOPLE, id),
    cast: `${cycleThrough(PEOPLE, id + 1)}, ${cycleThrough(PEOPLE, id + 3)}`,
  };
}

function seriesInfo(content: Content, index: number) {
  const show = content.series(index);
  const episodes = content.episodes(index).map(({ id, season, episode, extension }) => ({
    id: String(id),
    season,
    episode_num: episode,
    title: `${show.name} - S0${season}E0${episode} - Chapitre ${episode}`,
    container_extension: extension,
    info: { duration_secs: 20, audio: FRENCH_AUDIO },
  }));
  return { info: details(show), episodes: Object.groupBy(episodes, ({ season }) => season) };
}

function listings(stream: number, count: number) {
  const base64 = (text: string) => Buffer.from(text).toString('base64');
  return Array.from(programmesOf(stream, count, Date.now()), ({ start, stop, title, description }) => ({
    title: base64(title),
    description: base64(description),
    start_timestamp: String(start / 1000),
    stop_timestamp: String(stop / 1000),
  }));
}

function categories(items: Iterable<{ group: string }>): Iterable<string> {
  const groups = new Set(Array.from(items, ({ group }) => group));
  return jsonList(groups, (group) => ({ category_id: categoryId(group), category_name: group }));
}

function categoryId(group: string): string {
  let id = 0;
  for (let index = 0; index < group.length; index++) id = (id * 31 + group.charCodeAt(index)) % 99_999_989;
  return String(id);
}

function json(value: unknown): string[] {
  return [JSON.stringify(value)];
}

function* jsonList<T>(items: Iterable<T>, describe: (item: T) => unknown): Generator<string> {
  let separator = '';
  yield '[';
  for (const item of items) {
    yield separator + JSON.stringify(describe(item));
    separator = ',';
  }
  yield ']';
}
