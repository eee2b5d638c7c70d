import type { IncomingMessage, ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import { type Answer, send, statusAnswer } from '@test/stand-ins/answer';
import { LoopbackServer } from '@test/stand-ins/loopback-server';
import { type Clock, parseJson } from '@/core/base';
import type { WorkerEndpoint } from '@/core/device';
import { type CloudFault, sendReply } from './faults';
import { type CloudRequest, type Reply, type Route, refusal } from './route';
import { createSubjects } from './subjects';
import { webAnswer } from './web/web';

export type CloudOptions = {
  key?: string;
  port?: number;
  /** Hand in a `DrivenClock`'s to keep the service and the app at the same time. */
  now?: Clock;
};

export async function startCloud(options: CloudOptions = {}): Promise<Cloud> {
  const cloud = new Cloud(options);
  await cloud.listen(options.port ?? 0);
  return cloud;
}

/** The Ivro cloud service on loopback, and the sites that its feeds link to. */
export class Cloud extends LoopbackServer {
  /** Change it to have the app's key refused. */
  key: string;
  /** Where the invitations to its rooms of picks lead. */
  appUrl: string | null = null;
  readonly subjects = createSubjects();
  /** Every call so far, the refused ones too. */
  readonly requests: CloudRequest[] = [];

  private readonly clock: Clock;
  private aheadMs = 0;
  private readonly faults = new Map<string, { fault: CloudFault; times: number }>();
  private readonly routes = new Map(
    Object.values(this.subjects).flatMap(({ routes }) => Object.entries<Route>(routes)),
  );

  constructor({ key = 'cle-demo-ivro', now = Date.now }: CloudOptions) {
    super();
    this.key = key;
    this.clock = now;
  }

  get endpoint(): WorkerEndpoint {
    return { baseUrl: this.url, key: this.key };
  }

  readonly now: Clock = () => this.clock() + this.aheadMs;

  advance(durationMs: number): void {
    this.aheadMs += durationMs;
  }

  /** Spoils the calls whose path and query begin with `prefix`; "/" spoils them all. */
  misbehave(prefix: `/${string}`, fault: CloudFault, times = Number.POSITIVE_INFINITY): void {
    this.faults.set(prefix, { fault, times });
  }

  behave(): void {
    this.faults.clear();
  }

  protected async handle(message: IncomingMessage, response: ServerResponse): Promise<void> {
    const { method = 'GET', url: target = '/', headers } = message;
    const { pathname: path, searchParams: query } = new URL(target, this.url);
    if (!path.startsWith('/v1/')) return send(response, this.invitationAt(path) ?? webAnswer(path));
    const body = await text(message);
    const request = {
      method,
      target,
      path,
      query,
      headers,
      text: body,
      json: parseJson(body),
      now: this.now(),
    };
    this.requests.push(request);
    return sendReply(response, () => this.reply(request), this.takeFault(target));
  }

  private invitationAt(path: string): Answer | null {
    const [, code] = /^\/j\/(\w+)$/.exec(path) ?? [];
    if (!code || !this.appUrl) return null;
    return statusAnswer(302, { location: `${this.appUrl}/pronostics?salon=${code}` });
  }

  private reply(request: CloudRequest): Reply | Promise<Reply> {
    if (request.headers['x-ivro-key'] !== this.key) return refusal(401, 'unauthorized');
    const route = this.routes.get(`${request.method} ${request.path}`);
    return route ? route(request) : refusal(404, 'not_found');
  }

  private takeFault(target: string): CloudFault | undefined {
    for (const [prefix, order] of this.faults) {
      if (target.startsWith(prefix) && order.times-- > 0) return order.fault;
    }
    return undefined;
  }
}
