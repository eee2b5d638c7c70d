import type { ServerResponse } from 'node:http';
import { send } from '@test/stand-ins/answer';
import { isRecord } from '@/core/base';
import { type Reply, refusal } from './route';

const TRICKLE_PAUSE_MS = 200;
const RETRY_AFTER_SECONDS = '120';
const JUNK = [null, 'junk', [], {}, { key: 7, id: 7, symbol: 7, url: 'javascript:void(0)' }];

const REFUSALS = {
  '401': refusal(401, 'unauthorized'),
  '403': refusal(403, 'forbidden'),
  '429': { ...refusal(429, 'quota'), headers: { 'retry-after': RETRY_AFTER_SECONDS } },
  '500': refusal(500, 'internal'),
  '502': refusal(502, 'upstream'),
  '503': refusal(503, 'not_configured'),
} satisfies Record<string, Reply>;

/**
 * A status or a reply is answered in place of the route, which doesn't run. With the others the route
 * does its work, and its answer is spoilt:
 * - hang: the head never comes; stall: the head comes, then nothing;
 * - cut: the connection drops in the middle of the body;
 * - trickle: a byte every 200 ms, for ever;
 * - html: a web page with status 200;
 * - malformed: junk is slipped into every list of the answer's top level.
 */
export type CloudFault =
  keyof typeof REFUSALS | Reply | 'hang' | 'stall' | 'cut' | 'trickle' | 'html' | 'malformed';

export async function sendReply(
  response: ServerResponse,
  work: () => Reply | Promise<Reply>,
  fault?: CloudFault,
): Promise<void> {
  if (typeof fault === 'object') return sendReply(response, () => fault);
  if (isRefusal(fault)) return sendReply(response, () => REFUSALS[fault]);
  const { json, status, headers } = await work();
  if (fault === 'trickle') return trickle(response);
  const body = [JSON.stringify(fault === 'malformed' ? withJunk(json) : json)];
  const answer = { status, headers, type: 'application/json', body };
  return send(response, answer, fault === 'malformed' ? undefined : fault);
}

function isRefusal(fault: string | undefined): fault is keyof typeof REFUSALS {
  return fault !== undefined && fault in REFUSALS;
}

function trickle(response: ServerResponse): void {
  response.writeHead(200, { 'content-type': 'application/json' }).write('{');
  const timer = setInterval(() => response.write(' '), TRICKLE_PAUSE_MS);
  response.on('close', () => clearInterval(timer));
}

function withJunk(json: unknown): unknown {
  if (!isRecord(json)) return json;
  return Object.fromEntries(
    Object.entries(json).map(([name, value]) => [
      name,
      Array.isArray(value) ? [...value.slice(0, 1), ...JUNK, ...value.slice(1)] : value,
    ]),
  );
}
