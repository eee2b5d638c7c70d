import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import type { WorkerEndpoint } from '@/core/device';
import type { DevAccount } from '@/platform/dev-account';
import {
  CLOUD_ADDRESS_META,
  CLOUD_KEY_META,
  DEV_ACCOUNT_META,
  DEV_ACCOUNT_PATH,
  RELAY_PATH,
  RELAY_TOKEN_META,
} from '@/platform/relay/protocol';
import { isFromOwnPage, isOwnHost, isOwnOrigin } from './access';
import { createRouter, type Leads, leadingScript } from './leads';
import { refuse } from './refuse';
import { relay } from './relay';
import { serveBuild } from './serve-build';
import { joinBundler, serveBundler } from './serve-bundler';

export type HostServerOptions = {
  /** The folder that `buildWeb` returned, or the address of a running bundler. */
  root: string | URL;
  /** Any free one by default. The browser keeps the app's data per port. */
  port?: number;
  /** The account that the source form is filled with. */
  devAccount?: DevAccount | null;
  /** What the app takes as its cloud service when its build has none. */
  cloud?: WorkerEndpoint;
  leads?: Leads;
  /** Keeps the relay from reaching anything but loopback and the leads. */
  isSealed?: boolean;
};

export type HostServer = { url: string; close(): Promise<void> };

export async function startHostServer({
  root,
  port = 0,
  devAccount,
  cloud,
  leads = new Map(),
  isSealed = false,
}: HostServerOptions): Promise<HostServer> {
  const token = randomBytes(24).toString('base64url');
  const pageHead = [
    meta(RELAY_TOKEN_META, token),
    devAccount ? meta(DEV_ACCOUNT_META, 'true') : '',
    cloud ? meta(CLOUD_ADDRESS_META, cloud.baseUrl) + meta(CLOUD_KEY_META, cloud.key) : '',
    leadingScript(leads),
  ].join('');
  const route = createRouter(leads, isSealed);

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    if (!isOwnHost(request)) return refuse(response, 403);
    const [path = '/'] = (request.url ?? '/').split('?');
    if (path !== RELAY_PATH && path !== DEV_ACCOUNT_PATH) {
      return root instanceof URL
        ? serveBundler({ bundler: root, pageHead }, request, response)
        : serveBuild({ root, path, pageHead }, request, response);
    }
    if (!isFromOwnPage(request, token)) return refuse(response, 403);
    if (path === RELAY_PATH) return relay(request, response, route);
    if (!devAccount) return refuse(response, 404);
    response.writeHead(200, { 'content-type': 'application/json', 'cache-control': 'no-store' });
    response.end(JSON.stringify(devAccount));
  }

  // Failures go to the page and never to a log: a relayed address holds credentials.
  const server = createServer((request, response) => {
    answer(request, response).catch(() => refuse(response, 500));
  });
  const webSockets = new Set<Duplex>();
  server.on('upgrade', (request, socket) => {
    if (!(root instanceof URL) || !isOwnHost(request) || !isOwnOrigin(request)) return socket.destroy();
    webSockets.add(socket.once('close', () => webSockets.delete(socket)));
    return joinBundler(root, request, socket);
  });
  await once(server.listen(port, '127.0.0.1'), 'listening');

  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    async close() {
      const closed = once(server.close(), 'close');
      server.closeAllConnections();
      for (const socket of webSockets) socket.destroy();
      await closed;
    },
  };
}

function meta(name: string, content: string): string {
  return `<meta name="${name}" content="${content}">`;
}
