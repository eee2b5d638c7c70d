import { isRecord } from '@/core/base';
import type { Source } from '@/core/store';
import type { ImportContext } from './import-deps';
import type { ImportRun } from './import-run';
import { resync } from './refresh-source';

const TAKE_UPS_KEY = 'import.take_ups';
// An import may itself end the app, by filling the memory for instance: not at every start, then.
const MAX_TAKE_UPS = 2;

/** Whether the end of the app cut off the source's first import: only that leaves an error without a reason. */
export function isCutOff({ status, lastErrorKind }: Pick<Source, 'status' | 'lastErrorKind'>): boolean {
  return status === 'error' && lastErrorKind === null;
}

/** The sources whose first import a start should take up again. A picked file can't be read without the user. */
export async function sourcesToTakeUp({ store }: ImportContext): Promise<Source[]> {
  // The phone is full, most likely.
  if (!store.isCleanedUp) return [];
  const takeUps = takeUpsFrom(await store.kv.get(TAKE_UPS_KEY));
  return (await store.sources.list()).filter(
    (source) =>
      isCutOff(source) && source.type !== 'm3u-file' && (takeUps.get(source.id) ?? 0) < MAX_TAKE_UPS,
  );
}

export async function takeUpImport(run: ImportRun): Promise<void> {
  const { sources, kv } = run.context.store;
  const source = await sources.get(run.sourceId);
  // The user may have refreshed or removed it in the meantime.
  if (!source || !isCutOff(source)) return;
  await kv.update(TAKE_UPS_KEY, (stored) => {
    const takeUps = takeUpsFrom(stored);
    return Object.fromEntries(takeUps.set(source.id, (takeUps.get(source.id) ?? 0) + 1));
  });
  await resync(run);
}

function takeUpsFrom(stored: unknown): Map<string, number> {
  const counts = Object.entries(isRecord(stored) ? stored : {});
  return new Map(counts.filter((entry): entry is [string, number] => typeof entry[1] === 'number'));
}
