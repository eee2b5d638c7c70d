import { startStandIns } from '@test/stand-ins';
import { nodeScrypt } from '@test/support/node-scrypt';
import { openNodeSqlite } from '@test/support/node-sqlite';
import { tempFolder } from '@test/support/temp-folder';
import { expect, onTestFinished, test } from 'vitest';
import { memorySecretStore, secretKeyFor } from './device';
import { createIvroServices, type PlatformAdapters } from './services';
import { createFetchHttpClient } from './sources';

/**
 * Pass the same secret store and path twice to imitate a restart; by default each call has fresh
 * secrets.
 */
function adaptersAt(path: string, secrets = memorySecretStore()): PlatformAdapters {
  return {
    sql: openNodeSqlite(path),
    secrets,
    http: createFetchHttpClient(),
    scrypt: nodeScrypt,
    connectivity: null,
    capabilities: () => ({ hevc: 'unknown', maxQuality: '4K' }),
  };
}

test('a source that a cut-off restore left without its secret is gone at the next start', async () => {
  using folder = tempFolder();
  const secrets = memorySecretStore();
  const provider = await startStandIns({ entries: 20 });
  onTestFinished(() => provider.close());
  const before = await createIvroServices(adaptersAt(folder.file('ivro.db'), secrets));
  for (const name of ['whole', 'half']) {
    await before.importer.addSource({ type: 'm3u-url', name, url: `${provider.playlistUrl()}&copy=${name}` });
  }
  const sourceIds = (await before.store.sources.list()).map(({ id }) => id);
  // The second source, `half`, loses its secret but keeps its row, as after a restore that stopped
  // midway.
  await secrets.delete(secretKeyFor(sourceIds[1] ?? ''));
  // The number 7 among the text ids must not keep the others from being checked.
  await before.store.kv.set('backup.pending_restore', { sourceIds: [...sourceIds, 7] });
  // The next start opens the same file, so this connection has to go first.
  await before.store.close();

  const { store } = await createIvroServices(adaptersAt(folder.file('ivro.db'), secrets));
  expect((await store.sources.list()).map(({ name }) => name)).toEqual(['whole']);
  expect(await store.kv.get('backup.pending_restore')).toBeNull();
  await store.close();
});

test('a failing migration gives its own error and leaves no connection open', async () => {
  const adapters = adaptersAt(':memory:');
  // A table that is already there makes a migration fail. The caller must see that error, and the
  // driver must then refuse queries because it was closed.
  await adapters.sql.exec('CREATE TABLE downloads (in_the_way)');
  await expect(createIvroServices(adapters)).rejects.toThrow('table downloads already exists');
  await expect(adapters.sql.get('SELECT 1')).rejects.toThrow('database is not open');
});

test('the library sees the parental lock open and close at once', async () => {
  const provider = await startStandIns();
  onTestFinished(() => provider.close());
  const url = provider.serve(
    '/tv.m3u',
    '#EXTM3U\n#EXTINF:-1 group-title="FR | XXX",FR| Nuit XXX\nhttp://tv.example/1.ts\n',
  );
  const { importer, library, adult } = await createIvroServices(adaptersAt(':memory:'));
  await importer.addSource({ type: 'm3u-url', name: 'TV', url });
  // Asks the library afresh each time. Nothing is imported or rebuilt between the counts, so a
  // change can only come from the lock.
  const countShown = async () => (await library.liveChannels({ category: 'adultes' })).length;

  await adult.setPin('1234');
  expect(await countShown()).toBe(0);
  await adult.unlock('1234');
  expect(await countShown()).toBe(1);
  adult.lock();
  expect(await countShown()).toBe(0);
});
