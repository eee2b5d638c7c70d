import type { IncomingHttpHeaders, OutgoingHttpHeaders } from 'node:http';

/** A request as the service received it. */
export type CloudRequest = {
  method: string;
  /** Path and query, as sent. */
  target: string;
  path: string;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  text: string;
  /** undefined when the body isn't JSON. */
  json: unknown;
  /** By the service's clock. */
  now: number;
};

export type Reply = { json: unknown; status?: number; headers?: OutgoingHttpHeaders };

export type Route = (request: CloudRequest) => Reply | Promise<Reply>;

/** The calls of one subject. They are only reached with the right key. */
export type Routes = Record<`${'GET' | 'POST'} /v1/${string}`, Route>;

export function refusal(status: number, error: string): Reply {
  return { status, json: { error } };
}
