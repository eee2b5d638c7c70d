/*
 * Checks that data from outside the program, a notification's or a stored secret's, is read back
 * as a usable value or as null.
 */
import { expect, test } from 'vitest';
import { parseAlertTarget } from './notifications';
import { memorySecretStore } from './secret-store';
import { readSourceSecret, type SourceSecret, writeSourceSecret } from './source-secret';

// A key that isn't a string becomes empty, while a missing or empty `channelId` voids the whole
// target.
test.each([
  [
    { channelId: 'dl:', key: 'expiry' },
    { channelId: 'dl:', key: 'expiry' },
  ],
  [
    { channelId: 'ch_1', key: 4 },
    { channelId: 'ch_1', key: '' },
  ],
  [{ channelId: '' }, null],
  ['ch_1', null],
  [null, null],
])('the notification data %j leads to %j', (data, target) => {
  expect(parseAlertTarget(data)).toEqual(target);
});

test('a source secret reads back as written, and a damaged one as absent', async () => {
  const secrets = memorySecretStore();
  const secret: SourceSecret = {
    origin: { kind: 'm3u-file', fileName: 'tv.m3u' },
    streamCredentials: null,
    epgUrl: null,
  };
  await writeSourceSecret(secrets, 'a', secret);
  expect(await readSourceSecret(secrets, 'a')).toEqual(secret);

  // "12" and "{}" are valid JSON, so parsing alone wouldn't turn them down.
  for (const damaged of ['', '{', '12', '{}']) {
    await secrets.set('ivro.source.a', damaged);
    expect(await readSourceSecret(secrets, 'a')).toBeNull();
  }
});
