import { bundledInput } from '@test/support/run-bundled';
import { openTestStore } from '@test/support/store';
import { entryRow } from '@test/support/store-rows';
import { createTimeSlicer, systemSleep } from '@/core/base';

// Imports without end while a user keeps tapping, and tells of each tap that the store has confirmed.
const { path, run } = bundledInput<{ path: string; run: number }>();
const store = await openTestStore(path, createTimeSlicer());

async function importForever(): Promise<never> {
  for (let round = 0; ; round++) {
    const rows = Array.from({ length: 5000 }, (_, index) =>
      entryRow(`e${index}`, { rawName: `${run}.${round}` }),
    );
    await store.library.syncEntries('a', rows, round);
  }
}

async function tapForever(): Promise<never> {
  // On a busy machine, the first taps could otherwise all come before the import has written anything.
  while ((await store.library.counts()).live === 0) await systemSleep(1);
  for (let tap = 1; ; tap++) {
    await systemSleep(5);
    await Promise.all([
      store.favorites.toggle('live', `${run}.${tap}`, tap),
      store.history.saveProgress({
        itemType: 'movie',
        itemId: `${run}`,
        positionMs: tap,
        durationMs: null,
        updatedAt: tap,
      }),
      store.kv.updatePreferences({ uiLanguage: `${run}` }),
      store.kv.updatePreferences({ units: `${tap}` }),
    ]);
    process.send?.(tap);
  }
}

await Promise.all([importForever(), tapForever()]);
