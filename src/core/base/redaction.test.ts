import { expect, test } from 'vitest';
import { describeError, IvroError, parseFailureKind, toFailureKind } from './errors';
import { failureCopy } from './failure-copy';
import { displayHost, redactText, redactUrl } from './redaction';

test.each([
  [
    '/player_api.php?username=jean&password=x&action=get_series',
    '/player_api.php?username=•••&password=•••&action=get_series',
  ],
  [
    '/a?Password=1&api-key=2&access_token=3&Password=4&q=5',
    '/a?Password=•••&api-key=•••&access_token=•••&q=5',
  ],
  ['/a?q=a%20b', '/a?q=a%20b'],
  ['/proxy?url=http%3A%2F%2Ftv.example%2Fx%3Fpassword%3Dsecret&q=5', '/proxy?url=•••&q=5'],
  ['/proxy?http://tv.example/x?username=jean&q=5', '/proxy?•••=•••&q=5'],
  ['/user12/secret/789', '/•••/•••/789'],
  ['/live/jean/secret/12.ts', '/live/•••/•••/12.ts'],
  ['/live/jean.dupont@mail.fr/secret99/12.ts', '/live/•••/•••/12.ts'],
  ['/panel2/movie/jean/secret/12.mkv', '/•••/•••/•••/•••/12.mkv'],
  ['/timeshift/jean/secret/60/2026-01-01:20-00/12.ts', '/timeshift/•••/•••/60/2026-01-01:20-00/12.ts'],
  ['/playlist/user12/secret99/m3u_plus', '/playlist/•••/•••/m3u_plus'],
  ['/get/jean/secret', '/get/•••/•••'],
  ['/images/logos/big.png', '/images/logos/big.png'],
  ['/v1.2/logo1/big.png', '/v1.2/logo1/big.png'],
  ['/live/news/index.m3u8', '/live/news/index.m3u8'],
])('the address %s shows as %s', (path, masked) => {
  expect(redactUrl(`http://tv.example${path}`)).toBe(`http://tv.example${masked}`);
});

test.each([
  ['cannot open rtsp://jean:secret@cam.example/a today', 'cannot open rtsp://•••@cam.example/a today'],
  ['"http://[broken/jean/secret" and more', '"•••" and more'],
  ['error: http://tv.example/live/jean/secret/1.ts', 'error: http://tv.example/live/•••/•••/1.ts'],
  ['no address here', 'no address here'],
])('the text %s shows as %s', (text, masked) => {
  expect(redactText(text)).toBe(masked);
  expect(redactUrl(text)).toBe(masked);
});

test.each([
  ['https://TV.Example:443/a', 'tv.example'],
  ['http://tv.example:8080/a', 'tv.example:8080'],
  ['tv', ''],
])('the host of %s is "%s"', (address, host) => {
  expect(displayHost(address)).toBe(host);
});

test('a failure that quotes a playlist link has its French text, and no password', () => {
  const link = 'http://tv.example/get.php?username=jean&password=secret';
  const error = new IvroError('invalid-credentials', `HTTP 401 for ${link}`, new Error(link));

  expect(failureCopy(toFailureKind(error)).title).toBe(
    'Le serveur n’accepte pas cet identifiant ou ce mot de passe.',
  );
  expect(describeError(error)).toBe(
    'IvroError: HTTP 401 for http://tv.example/get.php?username=•••&password=•••',
  );
  expect(describeError(error.cause)).not.toContain('secret');
  expect(toFailureKind(error.cause)).toBe('unexpected');
});

test('only the exact name of a kind reads as that kind', () => {
  expect(['storage', 'Storage', 'timeout', null].map(parseFailureKind)).toEqual([
    'storage',
    null,
    null,
    null,
  ]);
});
