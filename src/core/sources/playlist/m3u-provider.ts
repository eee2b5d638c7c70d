/*
 * Turns an M3U playlist, reached by link or picked as a file, into one snapshot and answers every
 * list request from it. The list getters go through `filtered` to `load`, which keeps the promise
 * of the first `fetchAndParse`, so later calls share the same download and the same outcome. A
 * link is requested over HTTP and parsed as a stream, while a file may come as text or as bytes.
 * Both routes end in `read-playlist`, and this code supplies what that needs to name a failure.
 */
import { type EntryKind, IvroError } from '@/core/base';
import { bodyLengthOf } from '@/core/sources/http/byte-stream';
import { toHeaderValue } from '@/core/sources/http/header-value';
import { requestSource } from '@/core/sources/http/request-source';
import { classifyTransportError } from '@/core/sources/http/transport-errors';
import { linkCredentialsOf } from '@/core/sources/locators/shared-credentials';
import type { AccountState } from '@/core/sources/panel/account';
import type { GuideAddress, OnProviderProgress, ProviderDeps, Snapshot } from '@/core/sources/snapshot';
import { playlistToSnapshot, streamToSnapshot } from './read-playlist';

type PlaylistContent = string | ReadableStream<Uint8Array>;

/** Opens a picked file. Its bytes are better than its text: they are never held whole, and need not be UTF-8. */
export type PlaylistReader = () => PlaylistContent | Promise<PlaylistContent>;

type PlaylistLink = { kind: 'url'; url: string; userAgent?: string };
export type PlaylistOrigin = PlaylistLink | { kind: 'text'; read: PlaylistReader };

const LINK_TIMEOUT_MS = 120_000;
/**
 * Looks at query parameters alone: "?username=a" and "&password=b" match, while a name or password
 * written as a path segment does not.
 */
const CREDENTIAL_PARAMETER = /[?&](?:username|password)=/i;

/** Reads its playlist once, whatever is asked of it; a new import makes a new provider. */
export class M3UProvider {
  private snapshot: Promise<Snapshot> | null = null;

  constructor(
    private readonly origin: PlaylistOrigin,
    private readonly deps: ProviderDeps,
  ) {}

  /**
   * Makes no request, so its success tells nothing about whether the playlist can be read.
   */
  async authenticate(): Promise<AccountState> {
    return {
      status: 'unknown',
      expiresAt: null,
      maxConnections: null,
      activeConnections: null,
      isTrial: null,
      createdAt: null,
    };
  }

  getLiveChannels(progress?: OnProviderProgress): Promise<Snapshot> {
    return this.filtered('live', progress);
  }

  getMovies(progress?: OnProviderProgress): Promise<Snapshot> {
    return this.filtered('movie', progress);
  }

  getSeries(progress?: OnProviderProgress): Promise<Snapshot> {
    return this.filtered('series-episode', progress);
  }

  async getEPG(): Promise<GuideAddress | null> {
    return (await this.load()).epg;
  }

  load(progress?: OnProviderProgress): Promise<Snapshot> {
    // Assigned before anything is awaited, so calls made at the same moment share one read. Only
    // the first caller's `progress` is used. A rejected promise is kept as well: trying again
    // takes a new provider.
    this.snapshot ??= this.fetchAndParse(progress);
    return this.snapshot;
  }

  async filtered(kind: EntryKind, progress?: OnProviderProgress): Promise<Snapshot> {
    const snapshot = await this.load(progress);
    // Copies the snapshot, because the shared one must keep its full list for the other kinds.
    // Credentials, guide and warnings remain those of the whole playlist.
    return { ...snapshot, entries: snapshot.entries.filter((entry) => entry.kind === kind) };
  }

  async fetchAndParse(progress?: OnProviderProgress): Promise<Snapshot> {
    progress?.({ stage: 'download', done: 0, total: null });
    const { origin } = this;
    return origin.kind === 'url' ? this.readLink(origin, progress) : this.readFile(origin.read, progress);
  }

  private async readLink(link: PlaylistLink, onProgress?: OnProviderProgress): Promise<Snapshot> {
    // When nothing is left of the user agent, no `headers` are passed at all rather than an empty
    // one.
    const userAgent = toHeaderValue(link.userAgent ?? '');
    const response = await requestSource(this.deps, link.url, 'playlist', {
      timeoutMs: LINK_TIMEOUT_MS,
      headers: userAgent ? { 'User-Agent': userAgent } : undefined,
    });
    // Panels respond to a wrong password with an empty page.
    const blankKind = CREDENTIAL_PARAMETER.test(link.url) ? 'invalid-credentials' : 'invalid-playlist';
    // Relative addresses are resolved against the address that answered, which differs from the
    // link after a redirect. The known credentials still come from the link as it was given.
    return streamToSnapshot(response.body, {
      slicer: this.deps.slicer,
      playlistUrl: response.url || link.url,
      knownCredentials: linkCredentialsOf(link.url),
      onProgress,
      expectedBytes: bodyLengthOf(response),
      toReadFailure: (error) => classifyTransportError(error, this.deps.connectivity),
      toBlankFailure: () => new IvroError(blankKind, 'Empty playlist'),
    });
  }

  private async readFile(read: PlaylistReader, onProgress?: OnProviderProgress): Promise<Snapshot> {
    let content: PlaylistContent;
    try {
      // Awaited inside the `try`, so that a reader that throws and one whose promise rejects both
      // end as an unreadable file.
      content = await read();
    } catch (error) {
      throw unreadableFile(error);
    }
    const options = { slicer: this.deps.slicer, onProgress };
    // Text is already decoded and skips the byte decoder. Neither branch gives a meaning to a
    // blank file, so it fails as 'invalid-playlist' in the builder.
    if (typeof content === 'string') return playlistToSnapshot(content, options);
    return streamToSnapshot(content, { ...options, toReadFailure: unreadableFile });
  }
}

function unreadableFile(cause: unknown): IvroError {
  return new IvroError('invalid-playlist', 'Unreadable playlist file', cause);
}
