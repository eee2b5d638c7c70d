import { describeError } from '@/core/base';
import { secretKeyFor } from '@/core/device';
import { relinkGuide } from './guide';
import type { ImportContext } from './import-deps';
import { saveMergeNote } from './merge-note';
import { leftRowsBehind, markPending } from './pending-work';
import { keysInDoubt, rebuild, union } from './rebuild-rows';

/** Every step can be run again, so a removal that was cut short is finished by starting it over. */
export async function removeSource(context: ImportContext, sourceId: string): Promise<void> {
  const { kv, library, sources, vod } = context.store;
  const found = await markPending(kv, sourceId, 'removal');
  await saveMergeNote(kv, sourceId, null);
  // Emptied in short steps first: deleting the entries along with the source's row would block every write
  // for seconds.
  const { touchedKeys: keys } = await library.syncEntries(sourceId, [], context.now());
  await sources.remove(sourceId);
  await context.secrets.delete(secretKeyFor(sourceId));
  context.enrichment.forgetQueueRows();
  await rebuild(context, union(keys, leftRowsBehind(found) ? await keysInDoubt(context, sourceId) : []));
  await vod.followFilmTitles();
  await relinkGuide(context);
  await markPending(kv, sourceId, 'space');
  // The source is gone all the same, and the mark has the next start try again.
  await giveSpaceBack(context, sourceId).catch((error: unknown) =>
    context.logger.warn('space not given back', { message: describeError(error) }),
  );
}

export async function giveSpaceBack({ store, slicer }: ImportContext, sourceId: string): Promise<void> {
  await store.database.shrinkFile(slicer());
  await markPending(store.kv, sourceId, null);
}
