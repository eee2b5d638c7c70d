/*
 * Computes the rows of channels, films and series anew from the variants stored under their
 * canonical keys. The prefix of a key decides its kind, and each kind brings its own rules for
 * reading, building and saving to the same batch loop. A batch is read in small slices but saved
 * once, inside one job of the shared rebuild queue.
 */
import { chunk, forEachSliced, groupBy } from '@/core/base';
import { roughlyInKeyOrder, type VodKind } from '@/core/store';
import type { ImportContext } from './import-deps';
import { channelRowFrom } from './rows/channel-row';
import { vodRowFrom } from './rows/vod-row';

// Commits are expensive, so many rows go into one; reads block the event loop, so they stay short.
const KEYS_PER_WRITE = 2400;
/**
 * A full write of 2400 keys takes 12 reads of this size, or 96 for series at 25 each.
 */
const KEYS_PER_READ = 200;
// A series brings all its episodes along.
const SERIES_PER_READ = 25;

type Keyed = { canonicalKey: string };

type RowRules<Variant, Row> = {
  keysPerRead: number;
  read(canonicalKeys: string[]): Promise<Variant[]>;
  /**
   * Null means that the key has no row any more; it is then passed to save among the gone keys.
   */
  build(canonicalKey: string, variants: Variant[]): Row | null;
  save(rows: Row[], goneKeys: string[]): Promise<void>;
};

/** Makes the channel, film and series rows of these keys match their variants. Returns the channels written. */
export async function rebuild(context: ImportContext, canonicalKeys: readonly string[]): Promise<number> {
  // One time for the whole rebuild, however many batches it takes.
  const at = context.now();
  // A key with none of the three prefixes is left out.
  const keysOf = (prefix: string) => canonicalKeys.filter((key) => key.startsWith(prefix));
  const channelCount = await rebuildInBatches(context, keysOf('ch:'), {
    keysPerRead: KEYS_PER_READ,
    read: (slice) => context.store.library.channelVariantsForKeys(slice),
    build: channelRowFrom,
    save: (rows, goneKeys) => context.store.library.applyChannels(rows, goneKeys, at),
  });
  await rebuildVod(context, 'movie', keysOf('mv:'), at);
  await rebuildVod(context, 'series', keysOf('sr:'), at);
  return channelCount;
}

/** What to rebuild after an interruption, when the affected keys are no longer known. */
export async function keysInDoubt({ store }: ImportContext, sourceId: string): Promise<string[]> {
  const ownKeys = await store.library.canonicalKeysOfSource(sourceId);
  return union(ownKeys, await store.library.outOfStepKeys());
}

export function union(keys: string[], moreKeys: string[]): string[] {
  // Without more keys the caller gets the same array back, not a copy, and duplicates in it stay.
  return moreKeys.length === 0 ? keys : [...new Set(keys.concat(moreKeys))];
}

async function rebuildVod(context: ImportContext, kind: VodKind, keys: string[], at: number): Promise<void> {
  await rebuildInBatches(context, keys, {
    keysPerRead: kind === 'series' ? SERIES_PER_READ : KEYS_PER_READ,
    read: (slice) => context.store.library.workVariantsForKeys(slice),
    build: (key, variants) => vodRowFrom(kind, key, variants, at),
    save: (rows, goneKeys) => context.store.vod.apply(kind, rows, goneKeys, at),
  });
}

async function rebuildInBatches<Variant extends Keyed, Row>(
  context: ImportContext,
  keys: string[],
  rules: RowRules<Variant, Row>,
) {
  let written = 0;
  for (const batch of chunk(await roughlyInKeyOrder(keys, context.slicer()), KEYS_PER_WRITE)) {
    // Each batch is queued only after the one before it is done, so other rebuilds can get their
    // turn in between.
    written += await context.rebuilds.enqueue(() => rebuildBatch(context, batch, rules));
  }
  return written;
}

async function rebuildBatch<Variant extends Keyed, Row>(
  { slicer }: ImportContext,
  keys: string[],
  rules: RowRules<Variant, Row>,
) {
  const rows: Row[] = [];
  const goneKeys: string[] = [];
  for (const slice of chunk(keys, rules.keysPerRead)) {
    const variantsByKey = groupBy(await rules.read(slice), (variant) => variant.canonicalKey);
    // Goes through the keys asked for, not the groups found: a key without variants appears in no
    // group, yet its row may have to go.
    await forEachSliced(slice, slicer(), (key) => {
      const row = rules.build(key, variantsByKey.get(key) ?? []);
      if (row) rows.push(row);
      else goneKeys.push(key);
    });
  }
  // If a read fails, nothing of this batch is saved, while earlier batches remain.
  await rules.save(rows, goneKeys);
  return rows.length;
}
