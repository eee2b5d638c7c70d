import { systemTimers, type Timers } from '@/core/base';
import { isWebAddress } from '@/core/sources/locators/schemes';
import { liftAccount } from './basic-account';
import { readAllBytes } from './byte-stream';
import type { HttpClient, HttpOptions, HttpResponse } from './http-client';
import {
  carriesAccessKey,
  fetchWithinHost,
  type PlatformFetch,
  type PlatformRequest,
} from './keyed-redirects';
import { limitSilence } from './silence-limit';

type ByteStream = ReadableStream<Uint8Array>;

const DEFAULT_TIMEOUT_MS = 60_000;
const BODY_SILENCE_MS = 60_000;

export function createFetchHttpClient(
  request: PlatformFetch = (url, init) => fetch(url, init),
  timers: Timers = systemTimers,
  bufferBody: (body: ByteStream, signal: AbortSignal) => ByteStream = (body) => body,
): Required<HttpClient> {
  async function send(
    address: string,
    content: Pick<PlatformRequest, 'method' | 'body'>,
    { timeoutMs = DEFAULT_TIMEOUT_MS, headers: ownHeaders, signal, redirect }: HttpOptions,
  ): Promise<HttpResponse> {
    // Android's fetch also opens "file://", and a playlist chooses the address of its guide.
    if (!isWebAddress(address)) throw new TypeError('Not a web address');
    const { url, headers } = liftAccount(address, ownHeaders);
    const controller = new AbortController();
    const abort = () => controller.abort();
    const release = () => signal?.removeEventListener('abort', abort);
    if (signal?.aborted) abort();
    signal?.addEventListener('abort', abort);

    const init: PlatformRequest = {
      ...content,
      signal: controller.signal,
      headers,
      ...(redirect && { redirect }),
    };
    const isConfined = redirect !== 'manual' && carriesAccessKey(headers);
    const stopTimer = timers.after(timeoutMs, abort);
    try {
      const response = await (isConfined ? fetchWithinHost(request, url, init) : request(url, init));
      const source = response.body && bufferBody(response.body, controller.signal);
      if (!source) release();
      const body =
        source && limitSilence(source, { limitMs: BODY_SILENCE_MS, timers, abort, onEnd: release });
      return toHttpResponse(response, body);
    } catch (error) {
      release();
      throw error;
    } finally {
      stopTimer();
    }
  }

  return {
    get: (url, options = {}) => send(url, { method: 'GET' }, options),
    post: (url, body, options = {}) => send(url, { method: 'POST', body }, options),
  };
}

function toHttpResponse(response: Response, body: ByteStream | null): HttpResponse {
  return {
    status: response.status,
    ok: response.status >= 200 && response.status <= 299,
    url: response.url,
    header: (name) => response.headers.get(name),
    body,
    text: async () => new TextDecoder().decode(await readAllBytes(body)),
    bytes: () => readAllBytes(body),
  };
}
