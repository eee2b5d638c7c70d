import { createFetchHttpClient } from '@/core/sources';

type Item = Record<string, unknown>;

/** A panel in memory, for tests that choose every film, file and failure. */
export class ScriptedPanel {
  readonly url = 'http://panel.test';
  readonly username = 'jean';
  readonly password = 'S3cret-99';
  readonly http = createFetchHttpClient((url, init) => this.answer(new URL(url), init));

  /** The groups of films and series. */
  categories: Item[] = [];
  films: Item[] = [];
  series: Item[] = [];
  /** What the panel at that address tells of the account. */
  account: (origin: string) => Item = () => ({});
  /** By film or series id: what the panel tells about it, or the status it fails with. */
  readonly details = new Map<number, Item | number>();
  /** By stream id: the file, or the status it fails with. Other files are not Matroska. */
  readonly files = new Map<number, Uint8Array | number | 'hang'>();
  /** The ids of the files read, and of the works asked about, in order. */
  readonly reads: number[] = [];
  readonly asked: number[] = [];

  addFilm(id: number, name: string, fields: Item = {}): void {
    this.films.push({ stream_id: id, name, container_extension: 'mkv', ...fields });
  }

  /** An episode's stream id is the series id, then its season and number: 7 and [1, 2] give 712. */
  addSeries(
    id: number,
    name: string,
    episodes: [season: number, episode: number, title?: string][],
    fields: Item = {},
  ): void {
    this.series.push({ series_id: id, name, ...fields });
    const listed = episodes.map(([season, episode, title]) => ({
      id: id * 100 + season * 10 + episode,
      season,
      episode_num: episode,
      title,
      container_extension: 'mkv',
    }));
    this.details.set(id, { episodes: { all: listed } });
  }

  private async answer({ origin, pathname, searchParams: query }: URL, init: RequestInit): Promise<Response> {
    const streamId = new RegExp(`/${this.username}/${this.password}/(\\d+)\\.mkv$`).exec(pathname)?.[1];
    if (streamId) return this.file(Number(streamId), init);
    if (pathname !== '/player_api.php') return new Response(null, { status: 404 });

    const action = query.get('action');
    if (action === null) return Response.json({ user_info: { auth: 1, ...this.account(origin) } });
    if (!action.endsWith('_info')) {
      const lists = {
        get_vod_categories: this.categories,
        get_series_categories: this.categories,
        get_vod_streams: this.films,
        get_series: this.series,
      };
      return Response.json(lists[action as keyof typeof lists] ?? []);
    }
    const id = Number(query.get('vod_id') ?? query.get('series_id'));
    this.asked.push(id);
    const details = this.details.get(id) ?? {};
    return typeof details === 'number' ? new Response(null, { status: details }) : Response.json(details);
  }

  private async file(id: number, { signal, headers }: RequestInit): Promise<Response> {
    this.reads.push(id);
    const file = this.files.get(id) ?? Buffer.from('\0\0\0 ftypisom');
    if (file === 'hang') return new Promise((_, reject) => signal?.addEventListener('abort', reject));
    if (typeof file === 'number') return new Response(null, { status: file });
    return new Response(new Uint8Array(file), { status: new Headers(headers).has('Range') ? 206 : 416 });
  }
}
