/*
 * Kills a process that imports and taps at the same time, once it has confirmed a given number of
 * taps, then looks for those taps in the reopened store. The three runs share one database, and
 * their number marks what each wrote.
 */
import { on } from 'node:events';
import { kill, runBundled } from '@test/support/run-bundled';
import { openTestStore } from '@test/support/store';
import { newSource } from '@test/support/store-rows';
import { tempFolder } from '@test/support/temp-folder';
import { expect, test } from 'vitest';

test('what the user did during an import is all there after the app is killed', {
  timeout: 60_000,
}, async () => {
  using folder = tempFolder();
  const path = folder.file('ivro.db');
  const first = await openTestStore(path);
  await first.sources.insert(newSource('a'));
  await first.close();

  for (const run of [3, 8, 20]) {
    const app = await runBundled('test/crashes/busy-user.ts', { input: { path, run } });
    let taps = 0;
    // The loop also ends if the process exits by itself. Too few taps have then come, and the next
    // line fails.
    for await ([taps] of on(app, 'message', { close: ['exit'] })) if (taps >= run) break;
    expect(taps).toBe(run);
    await kill(app);

    const store = await openTestStore(path);
    const favorites = (await store.favorites.list('live')).map(({ itemId }) => itemId);
    const preferences = await store.kv.preferences();
    expect(favorites).toEqual(
      expect.arrayContaining(Array.from({ length: taps }, (_, tap) => `${run}.${tap + 1}`)),
    );
    // The process goes on tapping until the kill lands, so later values than the last confirmed
    // one are fine.
    expect((await store.history.progress('movie', `${run}`))?.positionMs).toBeGreaterThanOrEqual(taps);
    expect(preferences.uiLanguage).toBe(`${run}`);
    expect(Number(preferences.units)).toBeGreaterThanOrEqual(taps);
    expect((await store.library.counts()).live).toBeGreaterThan(0);
    await store.close();
  }
});
