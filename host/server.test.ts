/*
 * Runs the real host server over a small build folder and talks to it on loopback, both with raw
 * requests and through the page's own relay client. Each test starts the target servers it needs,
 * which answer with what they were sent or with something awkward. The shared host, its token and
 * the folder live for the whole run, so the token is read from the served page before any test
 * begins.
 */
import { once } from 'node:events';
import { mkdirSync, writeFileSync } from 'node:fs';
import { createServer, get, type IncomingMessage, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { gzipSync } from 'node:zlib';
import { tempFolder } from '@test/support/temp-folder';
import { afterAll, describe, expect, onTestFinished, test } from 'vitest';
import {
  DEV_ACCOUNT_PATH,
  RELAY_PATH,
  RELAY_TARGET_HEADER,
  RELAY_TOKEN_HEADER,
} from '@/platform/relay/protocol';
import { fetchDevAccount, relayFetch } from '@/platform/relay/relay-client';
import { startHostServer } from './server';

const folder = tempFolder();
mkdirSync(folder.file('root'));
writeFileSync(folder.file('root/index.html'), '<head></head>page');
writeFileSync(folder.file('root/app.js'), 'script');
// Lies beside the root, and its path begins with the root's: a check by bare prefix would let it
// through.
writeFileSync(folder.file('root-secret.txt'), 'secret');

const devAccount = { server: 'http://tv.example', username: 'jean', password: 'S3cret' };
const host = await startHostServer({ root: folder.file('root'), devAccount });
const token = await tokenOf(host.url);
const relayed = relayFetch(token, host.url);

// The host goes first, as it serves from the folder.
afterAll(async () => {
  await host.close();
  folder[Symbol.dispose]();
});

/**
 * Reads the token as the page does, from its head. Without a match it is empty.
 */
async function tokenOf(url: string): Promise<string> {
  return /ivro-relay-token" content="([^"]+)/.exec(await (await fetch(url)).text())?.[1] ?? '';
}

/** Unlike `fetch`, sends the path and the headers just as they are. */
async function ask(path: string, headers: Record<string, string> = {}) {
  const [answer] = (await once(get(host.url, { path, headers }), 'response')) as [IncomingMessage];
  return { status: answer.statusCode, body: await text(answer) };
}

/**
 * Listens on a port that the system picks. Open connections are cut when the test finishes, since
 * some targets never end their answers.
 */
async function startTarget(listener: RequestListener): Promise<string> {
  const server = createServer(listener);
  await once(server.listen(0, '127.0.0.1'), 'listening');
  onTestFinished(() => server.close().closeAllConnections());
  return `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
}

// The dots in the person's name look like a file extension, yet the path is a route. The last
// three paths lead outside the root or can't be decoded, and get the page like any unknown route.
test.each([
  ['/app.js', 200, /^script$/],
  ['/person/J.R.?tab=1', 200, /page$/],
  ['/_expo/static/gone.js', 404, /^$/],
  ['/../root-secret.txt', 200, /page$/],
  ['/..%2froot-secret.txt', 200, /page$/],
  ['/%E0%00', 200, /page$/],
])('%s answers %d with %s', async (path, status, body) => {
  expect(await ask(path)).toEqual({ status, body: expect.stringMatching(body) });
});

// The wrong token has the right length, so that its content has to be compared and not just its
// size.
test.each([
  ['another host', { host: 'rebound.example' }],
  ['another origin', { origin: 'http://127.0.0.1:1' }],
  ['a wrong token', { [RELAY_TOKEN_HEADER]: 'x'.repeat(token.length) }],
  ['no token', { [RELAY_TOKEN_HEADER]: '' }],
])('a request with %s gets neither the relay nor the account', async (_, spoilt) => {
  const target = await startTarget((_, response) => response.end());
  // The spoilt header comes last and replaces the good one, so each case differs from a valid
  // request in one point.
  const headers = { [RELAY_TOKEN_HEADER]: token, [RELAY_TARGET_HEADER]: target, ...spoilt };
  for (const path of [RELAY_PATH, DEV_ACCOUNT_PATH])
    expect(await ask(path, headers)).toEqual({ status: 403, body: '' });
});

// The token is part of the page, so whoever may read the page has the token too.
test('the page and its token are not served under another name', async () => {
  expect(await ask('/', { host: 'rebound.example' })).toEqual({ status: 403, body: '' });
});

test('the page gets the development account', async () => {
  expect(await fetchDevAccount(token, host.url)).toEqual(devAccount);
});

describe('the relay', () => {
  test('passes on the request’s method, headers and body, and nothing of its own', async () => {
    const target = await startTarget(async (request, response) => {
      const seen = JSON.stringify({
        method: request.method,
        headers: request.headers,
        body: await text(request),
      });
      // A 401 has to reach the page as the target's answer, and a packed body together with the
      // header that says how to unpack it.
      response.writeHead(401, { 'content-encoding': 'gzip', 'set-cookie': 'a=b' }).end(gzipSync(seen));
    });
    // The plus sign and the spaces would change if the headers weren't escaped on their way to the
    // relay, and "é" takes two bytes, so its length in characters would be wrong.
    const answer = await relayed(target, {
      method: 'POST',
      body: 'é',
      headers: { 'User-Agent': 'Box/3 (a+b)' },
    });
    const seen = await answer.text();
    expect([answer.status, answer.headers.get('set-cookie')]).toEqual([401, null]);
    expect(JSON.parse(seen)).toMatchObject({
      method: 'POST',
      body: 'é',
      headers: { 'user-agent': 'Box/3 (a+b)' },
    });
    // The target sees every header it got, so a leftover of the relay's protocol would show here.
    expect(seen).not.toMatch(/relay/);
  });

  test('holds back the headers that a browser would act on', async () => {
    // The first is held back by its family, the other two by name. The etag shows that ordinary
    // headers do pass.
    const headers = { 'access-control-allow-origin': '*', refresh: '0; url=/', link: '</a>; rel=preload' };
    const target = await startTarget((_, response) =>
      response.writeHead(200, { ...headers, etag: 'a' }).end(),
    );
    const answer = await relayed(target);
    expect([...Object.keys(headers), 'etag'].filter((name) => answer.headers.has(name))).toEqual(['etag']);
  });

  test.each(['', 'Connection: Upgrade\r\nUpgrade: websocket\r\n'])(
    'refuses a target that changes protocol with the headers %j',
    async (headers) => {
      // Written straight to the socket, so that the target sends just these bytes.
      const target = await startTarget(({ socket }) =>
        socket.write(`HTTP/1.1 101 Switching\r\n${headers}\r\n`),
      );
      await expect(relayed(target)).rejects.toThrow('relay 502');
    },
  );

  test('serves a page whose token is of an earlier start, and doesn’t repeat what a target refuses', async () => {
    let requests = 0;
    // The host refuses a stale token with 403 as well. The count in the body tells the two apart:
    // "1" means that the target itself answered, and was asked once.
    const target = await startTarget((_, response) => response.writeHead(403).end(String(++requests)));
    const answer = await relayFetch('stale', host.url)(target, { method: 'POST', body: 'é' });
    expect([answer.status, await answer.text(), requests]).toEqual([403, '1', 1]);
    expect(await (await relayed(target)).text()).toBe('2');
  });

  test('follows a redirect to another server without the first one’s login', async () => {
    const second = await startTarget(({ headers }, response) =>
      response.end(`${headers.range} ${headers.authorization}`),
    );
    // The two servers differ only in their port, which is enough for the login to be dropped,
    // while the range goes along.
    const first = await startTarget((_, response) => response.writeHead(307, { location: second }).end());
    const answer = await relayed(first, { headers: { Range: 'bytes=5-', Authorization: 'Basic abc' } });
    expect([answer.url, await answer.text()]).toEqual([`${second}/`, 'bytes=5- undefined']);
  });

  test.each(['file:///etc/passwd', '/again'])('fails on a redirect to %s', async (location) => {
    // The target answers every path this way, so "/again" leads back to itself without end.
    const target = await startTarget((_, response) => response.writeHead(302, { location }).end());
    await expect(relayed(target)).rejects.toThrow('relay 502');
  });

  test('leads a host name to its stand-in, through redirects too, and is sealed against the rest', async () => {
    const standIn = await startTarget(({ url, headers }, response) =>
      url === '/old'
        ? response.writeHead(302, { location: 'https://scores.example//new?day=1' }).end()
        : response.end(`${headers.host} ${url}`),
    );
    const leads = new Map([['scores.example', standIn]]);
    const led = await startHostServer({ root: folder.file('root'), leads, isSealed: true });
    onTestFinished(() => led.close());
    const ledFetch = relayFetch(await tokenOf(led.url), led.url);

    const answer = await ledFetch('https://scores.example/old');
    expect([answer.url, await answer.text()]).toEqual([
      'https://scores.example//new?day=1',
      'scores.example //new?day=1',
    ]);
    // This address reaches the stand-in too, without being one of loopback's names.
    const other = standIn.replace('127.0.0.1', '0.0.0.0');
    // The unsealed host gets through, so the failure below comes from the seal.
    expect((await relayed(other)).ok).toBe(true);
    await expect(ledFetch(other)).rejects.toThrow('relay 502');
  });

  test('takes web addresses only', async () => {
    // A 400, not a 502: the address is turned down before anything is asked.
    await expect(relayed('file:///etc/passwd')).rejects.toThrow('relay 400');
  });

  test('streams an endless answer, and hangs up when the page does', async () => {
    const hungUp = Promise.withResolvers<void>();
    // The answer is never ended, so a relay that waited for the whole body would never deliver
    // "first".
    const target = await startTarget((_, response) => response.on('close', hungUp.resolve).write('first'));
    const stop = new AbortController();
    const first = await (await relayed(target, { signal: stop.signal })).body?.getReader().read();
    expect(new TextDecoder().decode(first?.value)).toBe('first');
    stop.abort();
    // Resolves only if the page's hanging up travels through the relay to the target's connection.
    await hungUp.promise;
  });
});
