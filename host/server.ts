import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { accountFromEnv, type DevAccount } from '@/platform/dev-account';
import { DEV_ACCOUNT_META, DEV_ACCOUNT_PATH, RELAY_PATH, RELAY_TOKEN_META } from '@/platform/relay/protocol';
import { isFromOwnPage, isOwnHost } from './access';
import { refuse } from './refuse';
import { relay } from './relay';
import { serveBuild } from './serve-build';

export type HostServerOptions = {
  /** The folder that `buildWeb` answered. */
  root: string;
  /** Any free one by default. The browser keeps the app's data per port. */
  port?: number;
  /** By default IVRO_DEV_SERVER, IVRO_DEV_USERNAME and IVRO_DEV_PASSWORD of the environment. */
  devAccount?: DevAccount | null;
};

export type HostServer = { url: string; close(): Promise<void> };

export async function startHostServer({
  root,
  port = 0,
  devAccount = devAccountOfEnvironment(),
}: HostServerOptions): Promise<HostServer> {
  const token = randomBytes(24).toString('base64url');
  const pageHead = meta(RELAY_TOKEN_META, token) + (devAccount ? meta(DEV_ACCOUNT_META, 'true') : '');

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    if (!isOwnHost(request)) return refuse(response, 403);
    const [path = '/'] = (request.url ?? '/').split('?');
    if (path !== RELAY_PATH && path !== DEV_ACCOUNT_PATH) {
      return serveBuild({ root, path, pageHead }, request, response);
    }
    if (!isFromOwnPage(request, token)) return refuse(response, 403);
    if (path === RELAY_PATH) return relay(request, response);
    if (!devAccount) return refuse(response, 404);
    response.writeHead(200, { 'content-type': 'application/json', 'cache-control': 'no-store' });
    response.end(JSON.stringify(devAccount));
  }

  // Failures go to the page and never to a log: a relayed address holds credentials.
  const server = createServer((request, response) => {
    answer(request, response).catch(() => refuse(response, 500));
  });
  await once(server.listen(port, '127.0.0.1'), 'listening');

  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    async close() {
      const closed = once(server.close(), 'close');
      server.closeAllConnections();
      await closed;
    },
  };
}

function devAccountOfEnvironment(): DevAccount | null {
  const { IVRO_DEV_SERVER, IVRO_DEV_USERNAME, IVRO_DEV_PASSWORD } = process.env;
  return accountFromEnv({
    server: IVRO_DEV_SERVER,
    username: IVRO_DEV_USERNAME,
    password: IVRO_DEV_PASSWORD,
  });
}

function meta(name: string, content: string): string {
  return `<meta name="${name}" content="${content}">`;
}
