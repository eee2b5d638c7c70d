/*
 * Plays a television provider over HTTP, with faults on demand. A request is recorded, then given
 * a fault from its query or from those ordered with `misbehave`, and either redirected or
 * answered. `answer` sorts it by path into playlist, panel, guide or media and checks the sign-in
 * where that kind needs one. Content, account and faults are shared by all requests, so a change
 * by a test shows from the next one on.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Answer, FAULTS, type Fault, send, statusAnswer } from './answer';
import { Content } from './content';
import { guideParts } from './guide';
import { longMediaAnswer } from './long-media';
import { LoopbackServer } from './loopback-server';
import { CLIP_FILES, type ClipFormat, clipAnswer } from './media';
import type { GuideSize, Offer } from './offer';
import { panelAnswer } from './panel';
import { pictureAnswer } from './pictures';
import { type Account, guideUrlOf, playlistParts } from './playlist';
import { SampleContent } from './sample/sample-content';

const MAX_GUIDE_CHANNELS = 300;
const CLIP_PATH = /\/(?:clip|segment-\d)\.\w+$/;
/**
 * The two captured segments are the user name and password, and something has to follow them.
 */
const STREAM_PATH = /^\/(?:live|movie|series|timeshift)\/([^/]+)\/([^/]+)\//;

export type StandInOptions = {
  /** Offers the sample, made to be looked at, instead of the regular content, made to be counted. */
  isSample?: boolean;
  /** Of the regular content, a fifth are live streams, half are films, the rest episodes. */
  entries?: number;
  seed?: number;
  guide?: Partial<GuideSize>;
  username?: string;
  password?: string;
  port?: number;
};

/** What can be told to misbehave: a kind of request, one action of the panel, or a path given to `serve`. */
export type Target = 'playlist' | 'guide' | 'media' | 'panel' | `get_${string}` | `/${string}`;

export async function startStandIns(options: StandInOptions = {}): Promise<StandIns> {
  const standIns = new StandIns(options);
  await standIns.listen(options.port ?? 0);
  return standIns;
}

/**
 * A television provider on loopback: a playlist, a panel with the same content, a guide and streams.
 * `url` is also the panel's address. Besides `misbehave`, any address takes "fault=…" in its query.
 */
export class StandIns extends LoopbackServer implements Account {
  username: string;
  password: string;
  /** Replace it to change what the provider offers. */
  content: Offer;
  /** Path and query of every request so far. */
  readonly requests: string[] = [];
  /** Answers that are still being sent. */
  openAnswers = 0;

  /**
   * Long media is given the time elapsed since this moment.
   */
  private readonly startedAt = Date.now();
  private readonly guideSize: GuideSize;
  private readonly faults = new Map<string, { fault: Fault; times: number }>();
  private readonly files = new Map<string, Answer>();

  constructor({ isSample, entries, seed, guide, username = 'jean', password = 'S3cret-99' }: StandInOptions) {
    super();
    this.username = username;
    this.password = password;
    this.content = isSample ? new SampleContent(entries, seed) : new Content(entries ?? 200, seed);
    // Sized once from the initial content; replacing `content` later leaves the number of guide
    // channels as it is.
    const channels = Math.min(this.content.channelCount, MAX_GUIDE_CHANNELS);
    // The caller's sizes come last, so they can also go beyond the cap.
    this.guideSize = { channels, programmesPerChannel: 24, ...guide };
  }

  playlistUrl(fault?: Fault): string {
    const query = new URLSearchParams({ username: this.username, password: this.password, type: 'm3u_plus' });
    return withFault(`${this.url}/get.php?${query}`, fault);
  }

  /**
   * The compressed guide's address carries no account, and `answer` asks for none there.
   */
  guideUrl({ gzip, fault }: { gzip?: boolean; fault?: Fault } = {}): string {
    return withFault(gzip ? `${this.url}/guide.xml.gz` : guideUrlOf(this), fault);
  }

  mediaUrl(format: ClipFormat, fault?: Fault): string {
    return withFault(`${this.url}/live/${this.username}/${this.password}/${CLIP_FILES[format]}`, fault);
  }

  /** Serves a body of the caller's own, and returns its address. */
  serve(path: `/${string}`, body: string | Uint8Array, type = 'text/plain'): string {
    // Found by path alone, whatever the query, and ahead of the built-in addresses. A second call
    // with the same path replaces the first.
    this.files.set(path, { type, body: [body] });
    return this.url + path;
  }

  /**
   * Replaces an earlier order for the same target. By default it lasts until `behave`, as counting
   * down from infinity never reaches an end.
   */
  misbehave(target: Target, fault: Fault, times = Number.POSITIVE_INFINITY): void {
    this.faults.set(target, { fault, times });
  }

  behave(): void {
    this.faults.clear();
  }

  protected async handle(request: IncomingMessage, response: ServerResponse): Promise<void> {
    this.openAnswers++;
    // `close` comes both after a complete answer and after a broken connection, so the count goes
    // down in either case.
    response.once('close', () => this.openAnswers--);
    const url = new URL(request.url ?? '/', this.url);
    const query = url.searchParams;
    this.requests.push(url.pathname + url.search);
    // A fault named in the address wins, and leaves the ordered ones uncounted.
    const fault = FAULTS.find((known) => known === query.get('fault')) ?? this.takeFault(url);
    // The marker in the query ends a plain redirect after one hop. A loop ignores it and sends the
    // client back to the same address again.
    if (fault === 'redirect-loop' || (fault === 'redirect' && !query.has('redirected'))) {
      query.set('redirected', '1');
      return send(response, statusAnswer(302, { location: url.href }));
    }
    return send(
      response,
      this.answer(url, fault === 'ignore-ranges' ? undefined : request.headers.range),
      fault,
    );
  }

  private takeFault({ pathname, searchParams }: URL): Fault | undefined {
    // The narrowest target comes first: the path, then the panel's action, then the kind of
    // request. An order that is used up is passed over, so a wider one can still apply.
    for (const target of [pathname, searchParams.get('action') ?? '', kindOf(pathname)]) {
      const order = this.faults.get(target);
      if (order && order.times-- > 0) return order.fault;
    }
    return undefined;
  }

  private answer({ pathname, searchParams: query }: URL, range: string | undefined): Answer {
    const file = this.files.get(pathname);
    if (file) return file;
    if (pathname.startsWith('/pictures/')) return pictureAnswer(pathname, this.content);
    // Stream addresses carry the account in their path, percent-encoded. For other paths both stay
    // undefined, and the query is consulted instead.
    const [, user, password] = STREAM_PATH.exec(pathname)?.map(decodeURIComponent) ?? [];
    const isSignedIn =
      (user ?? query.get('username')) === this.username &&
      (password ?? query.get('password')) === this.password;

    switch (kindOf(pathname)) {
      case 'playlist':
        if (!isSignedIn) return statusAnswer(401);
        return { type: 'audio/x-mpegurl', body: playlistParts(this.content, this), empty: '#EXTM3U\n' };
      case 'panel': {
        // A failed sign-in to the panel is told in the body, not by a 401 as for the playlist.
        const body = isSignedIn ? panelAnswer(query, this.content, this) : ['{"user_info":{"auth":0}}'];
        return { type: 'application/json', body, empty: '[]' };
      }
      case 'guide': {
        const isGzip = pathname.endsWith('.gz');
        if (!isGzip && !isSignedIn) return statusAnswer(401);
        const type = isGzip ? 'application/gzip' : 'application/xml';
        // Built anew for each request, around the present time.
        return {
          type,
          isGzip,
          body: guideParts(this.guideSize, Date.now(), this.content),
          empty: '<tv></tv>',
        };
      }
      case 'media':
        return isSignedIn ? (this.mediaAnswer(pathname, range) ?? statusAnswer(404)) : statusAnswer(401);
      default:
        return statusAnswer(404);
    }
  }

  /**
   * Clip paths are answered with clips even when the content has long media. Null means that
   * nothing matches, which the caller turns into a 404.
   */
  private mediaAnswer(path: string, range: string | undefined): Answer | null {
    if (!this.content.hasLongMedia || CLIP_PATH.test(path)) return clipAnswer(path, range);
    return longMediaAnswer(path, range, this.content, Date.now() - this.startedAt);
  }
}

function kindOf(path: string): 'playlist' | 'panel' | 'guide' | 'media' | 'unknown' {
  if (path === '/get.php') return 'playlist';
  if (path === '/player_api.php') return 'panel';
  if (path === '/xmltv.php' || path === '/guide.xml.gz') return 'guide';
  return STREAM_PATH.test(path) ? 'media' : 'unknown';
}

/**
 * Playlist addresses already have a query, the compressed guide's does not, hence the choice of
 * separator.
 */
function withFault(address: string, fault?: Fault): string {
  return fault ? `${address}${address.includes('?') ? '&' : '?'}fault=${fault}` : address;
}
