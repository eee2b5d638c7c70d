/*
 * Sends the requests of one panel account and turns the responses into parsed JSON or entries.
 * Single answers are read whole, whereas lists are decoded, cut into items and converted while
 * they arrive, so that a large one need not be held as a text. Both share the query building, the
 * error mapping and the final parse, which reports a blank or broken body as a failure.
 */
import { IvroError, isRecord, noYield, type StreamCredentials } from '@/core/base';
import { forEachChunk } from '@/core/sources/http/byte-stream';
import type { HttpResponse } from '@/core/sources/http/http-client';
import { requestSource } from '@/core/sources/http/request-source';
import { classifyTransportError } from '@/core/sources/http/transport-errors';
import { streamToSnapshot } from '@/core/sources/playlist/read-playlist';
import type { ProviderDeps, RawEntry } from '@/core/sources/snapshot';
import { type AnswerObject, itemsOf } from './answer-values';
import { JsonListReader } from './json-list-reader';

export type XtreamConfig = {
  /** As `normalizeXtreamBase` returns it. */
  baseUrl: string;
  credentials: StreamCredentials;
};

export type CallParameters = Readonly<Record<string, string | number>>;

const CALL_TIMEOUT_MS = 90_000;
const PLAYLIST_TIMEOUT_MS = 180_000;

/** The requests of one panel account. Every failure is an `IvroError`. */
export class PanelApi {
  constructor(
    private readonly config: XtreamConfig,
    private readonly deps: ProviderDeps,
  ) {}

  /**
   * Without an action the request carries just the credentials and any parameters, which is how
   * the provider asks for the account.
   */
  async call(
    action: string | null,
    parameters: CallParameters = {},
    timeoutMs = CALL_TIMEOUT_MS,
  ): Promise<unknown> {
    const response = await this.get(
      'player_api.php',
      action ? { action, ...parameters } : parameters,
      timeoutMs,
    );
    // The connection can still break after the response has begun, so errors while reading the
    // body are classified here too.
    const text = await response.text().catch(async (error: unknown) => {
      throw await this.toReadFailure(error);
    });
    return parseAnswer(text);
  }

  /**
   * The entries that `toEntry` makes of a list's objects, read as they arrive; null when the response is not
   * a list.
   */
  async list(action: string, toEntry: (item: AnswerObject) => RawEntry | null): Promise<RawEntry[] | null> {
    const response = await this.get('player_api.php', { action }, CALL_TIMEOUT_MS);
    const { slicer = noYield } = this.deps;
    // One decoder serves the whole response: with `stream: true` it holds back a character whose
    // bytes are split between two chunks.
    const decoder = new TextDecoder();
    const reader = new JsonListReader();
    const entries: RawEntry[] = [];

    async function addAll(items: readonly unknown[]) {
      for (const item of items) {
        const entry = isRecord(item) ? toEntry(item) : null;
        if (entry) entries.push(entry);
        const pause = slicer.maybeYield();
        // Awaited only when a pause is due, so the loop otherwise runs on without giving up its
        // turn.
        if (pause) await pause;
      }
    }

    const read = (bytes: Uint8Array) => addAll(reader.push(decoder.decode(bytes, { stream: true })));
    await forEachChunk(response.body, read, this.toReadFailure);
    // What the reader could not release is parsed once the response has ended. For a list that
    // breaks off in the middle this throws, so the entries already collected are not passed off as
    // a complete list.
    const rest = parseAnswer(reader.rest());
    // An object's values are tried as items too, which covers a list written as `{"0": {…}}`.
    await addAll(itemsOf(rest));
    // Panels send their errors as objects too: one without entries is no empty list.
    return Array.isArray(rest) || entries.length > 0 ? entries : null;
  }

  /** What `select` keeps of the panel's own playlist. */
  async playlist(select: (entry: RawEntry) => RawEntry | null): Promise<RawEntry[]> {
    const { body } = await this.get('get.php', { type: 'm3u_plus', output: 'ts' }, PLAYLIST_TIMEOUT_MS);
    const { slicer } = this.deps;
    const options = {
      slicer,
      select,
      knownCredentials: this.config.credentials,
      toReadFailure: this.toReadFailure,
    };
    // The panel's own credentials are passed along in the options, and of the resulting snapshot
    // just the entries are used.
    return (await streamToSnapshot(body, options)).entries;
  }

  private get(page: string, parameters: CallParameters, timeoutMs: number): Promise<HttpResponse> {
    const { baseUrl, credentials } = this.config;
    // `URLSearchParams` does the escaping: the password "p&w" is sent as "p%26w" and a space as
    // "+".
    const query = new URLSearchParams({ username: credentials.username, password: credentials.password });
    for (const [name, value] of Object.entries(parameters)) query.set(name, String(value));
    return requestSource(this.deps, `${baseUrl}/${page}?${query}`, 'xtream', { timeoutMs });
  }

  /**
   * An arrow function in a field, since it is handed on as a bare function and must still reach
   * `deps`.
   */
  private readonly toReadFailure = (error: unknown) => classifyTransportError(error, this.deps.connectivity);
}

function parseAnswer(text: string): unknown {
  // A blank body is taken as a sign of wrong credentials, unlike a malformed one, which counts as
  // an unavailable source.
  if (text.trim() === '') throw new IvroError('invalid-credentials', 'Empty Xtream answer');
  try {
    return JSON.parse(text);
  } catch (error) {
    throw new IvroError('source-unavailable', 'Malformed Xtream answer', error);
  }
}
