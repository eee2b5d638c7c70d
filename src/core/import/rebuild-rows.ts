import { chunk } from '@/core/base';
import type { Variant, VodKind } from '@/core/store';
import { GuideImporter } from './guide';
import type { ImportContext } from './import-deps';
import { channelRowFrom } from './rows/channel-row';
import { vodRowFrom } from './rows/vod-row';

const KEYS_PER_BATCH = 400;
// A series brings all its episodes along.
const SERIES_PER_BATCH = 40;

type RowRules<Row> = {
  batchSize: number;
  build(canonicalKey: string, variants: Variant[]): Row | null;
  save(rows: Row[], goneKeys: string[]): Promise<void>;
};

/** Makes the channel, film and series rows of these keys match their variants. Gives the channels written. */
export async function rebuild(context: ImportContext, canonicalKeys: readonly string[]): Promise<number> {
  const at = context.now();
  const keysOf = (prefix: string) => canonicalKeys.filter((key) => key.startsWith(prefix));
  const channelCount = await rebuildInBatches(context, keysOf('ch:'), {
    batchSize: KEYS_PER_BATCH,
    build: channelRowFrom,
    save: (rows, goneKeys) => context.store.library.applyChannels(rows, goneKeys, at),
  });
  await rebuildVod(context, 'movie', keysOf('mv:'), at);
  await rebuildVod(context, 'series', keysOf('sr:'), at);
  return channelCount;
}

/** What to rebuild after an interruption, when nobody knows any more which keys were touched. */
export async function keysInDoubt({ store }: ImportContext, sourceId: string): Promise<string[]> {
  const ownKeys = await store.library.canonicalKeysOfSource(sourceId);
  return union(ownKeys, await store.library.outOfStepKeys());
}

export function relinkGuide(context: ImportContext): Promise<number> {
  return new GuideImporter(context).relinkGuide();
}

export function union(keys: string[], moreKeys: string[]): string[] {
  return moreKeys.length === 0 ? keys : [...new Set(keys.concat(moreKeys))];
}

export function groupByKey(variants: readonly Variant[]): Map<string, Variant[]> {
  const groups = new Map<string, Variant[]>();
  for (const variant of variants) {
    const group = groups.get(variant.canonicalKey);
    if (group) group.push(variant);
    else groups.set(variant.canonicalKey, [variant]);
  }
  return groups;
}

async function rebuildVod(context: ImportContext, kind: VodKind, keys: string[], at: number): Promise<void> {
  await rebuildInBatches(context, keys, {
    batchSize: kind === 'series' ? SERIES_PER_BATCH : KEYS_PER_BATCH,
    build: (key, variants) => vodRowFrom(kind, key, variants),
    save: (rows, goneKeys) => context.store.vod.apply(kind, rows, goneKeys, at),
  });
}

async function rebuildInBatches<Row>(context: ImportContext, keys: string[], rules: RowRules<Row>) {
  let written = 0;
  for (const batch of chunk(keys, rules.batchSize)) {
    written += await context.rebuilds.enqueue(() => rebuildBatch(context, batch, rules));
    await context.slicer().maybeYield();
  }
  return written;
}

async function rebuildBatch<Row>(context: ImportContext, keys: string[], { build, save }: RowRules<Row>) {
  const slicer = context.slicer();
  const groups = groupByKey(await context.store.library.variantsForKeys(keys));
  const rows: Row[] = [];
  const goneKeys: string[] = [];
  for (const key of keys) {
    const row = build(key, groups.get(key) ?? []);
    if (row) rows.push(row);
    else goneKeys.push(key);
    const pause = slicer.maybeYield();
    if (pause) await pause;
  }
  await save(rows, goneKeys);
  return rows.length;
}
