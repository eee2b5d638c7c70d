import { parseJson, systemTimers, type Timers } from '@/core/base';
import type { WorkerEndpoint } from '@/core/device';
import { discardBody } from './byte-stream';
import type { HttpClient, HttpResponse } from './http-client';
import { ACCESS_KEY_HEADER } from './keyed-redirects';

export type CloudCall = {
  /** Begins with "/", and may hold a query. */
  path: string;
  /** JSON text. With it the call is a POST, without it a GET. */
  body?: string;
  headers?: Readonly<Record<string, string>>;
  /** Limits the whole response, so that a body that trickles doesn't hold the caller. */
  timeoutMs: number;
  /** Also reads the body of a response outside 200 to 299, for the calls whose refusals give a reason. */
  readsRefusal?: boolean;
  signal?: AbortSignal;
  timers?: Timers;
};

export type CloudAnswer = Pick<HttpResponse, 'status' | 'ok' | 'header'> & {
  /** undefined when the body isn't JSON, or wasn't read. */
  json: unknown;
};

/** One request to the cloud service. Rejects only when no complete response came in time. */
export async function callCloud(
  http: HttpClient,
  endpoint: WorkerEndpoint,
  call: CloudCall,
): Promise<CloudAnswer> {
  const { timeoutMs, signal, timers = systemTimers } = call;
  if (signal?.aborted) throw new Error('Call abandoned');
  const controller = new AbortController();
  // Not every platform fails a pending read on abort, so the wait ends here too.
  const interrupted = new Promise<never>((_, reject) => {
    controller.signal.addEventListener('abort', () =>
      reject(new Error(signal?.aborted ? 'Call abandoned' : `No whole answer within ${timeoutMs} ms`)),
    );
  });
  const abort = () => controller.abort();
  const stopTimer = timers.after(timeoutMs, abort);
  signal?.addEventListener('abort', abort);
  try {
    return await Promise.race([interrupted, exchange(http, endpoint, call, controller.signal)]);
  } finally {
    stopTimer();
    signal?.removeEventListener('abort', abort);
  }
}

export function isKeyRefused({ status }: Pick<CloudAnswer, 'status'>): boolean {
  return status === 401 || status === 403;
}

async function exchange(
  http: HttpClient,
  { baseUrl, key }: WorkerEndpoint,
  { path, body, headers, timeoutMs, readsRefusal }: CloudCall,
  signal: AbortSignal,
): Promise<CloudAnswer> {
  const format = { [body === undefined ? 'accept' : 'content-type']: 'application/json' };
  const options = { timeoutMs, signal, headers: { ...format, ...headers, [ACCESS_KEY_HEADER]: key } };
  const url = baseUrl + path;
  const response = await (body === undefined ? http.get(url, options) : http.post?.(url, body, options));
  if (!response) throw new TypeError('This HTTP client cannot post');
  const isRead = response.ok || readsRefusal;
  if (!isRead) discardBody(response);
  return {
    status: response.status,
    ok: response.ok,
    header: (name) => response.header(name),
    json: isRead ? parseJson(await response.text()) : undefined,
  };
}
