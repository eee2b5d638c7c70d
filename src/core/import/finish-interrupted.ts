import { describeError } from '@/core/base';
import { relinkGuide } from './guide';
import type { ImportContext } from './import-deps';
import { itemCounts } from './item-counts';
import { readMergeNote } from './merge-note';
import { markPending, type PendingWork, readPendingWork } from './pending-work';
import { keysInDoubt, rebuild, union } from './rebuild-rows';
import { giveSpaceBack, removeSource } from './remove-source';
import type { SourceQueue } from './source-queue';

/** Returns whether the library may have changed. What fails is logged and keeps its mark for the next time. */
export async function finishInterruptedWork(context: ImportContext, queue: SourceQueue): Promise<boolean> {
  const logFailure = (error: unknown) => {
    context.logger.error('interrupted import not finished', { message: describeError(error) });
  };
  const marks = await readPendingWork(context.store.kv).catch(logFailure);
  for (const subject of marks?.keys() ?? []) {
    await queue.run(subject, () => finish(context, subject)).catch(logFailure);
  }
  return (marks?.size ?? 0) > 0;
}

async function finish(context: ImportContext, subject: string): Promise<void> {
  const { kv, sources } = context.store;
  // An operation queued before this one may have done the work.
  const work = (await readPendingWork(kv)).get(subject);
  if (!work) return;

  const isOfSource = work !== 'series' && work !== 'languages';
  if (work === 'space') {
    await giveSpaceBack(context, subject);
  } else if (work === 'removal' || (isOfSource && !(await sources.get(subject)))) {
    await removeSource(context, subject);
  } else {
    await finishRows(context, subject, work);
    await markPending(kv, subject, null);
  }
  context.logger.info('interrupted import finished', { work });
}

async function finishRows(context: ImportContext, subject: string, work: PendingWork): Promise<void> {
  const { kv, library, sources, vod } = context.store;
  if (work === 'series') {
    await rebuild(context, union([subject], await vod.settleEpisodes({ canonicalKey: subject })));
  } else if (work === 'languages') {
    const file = await library.variant(subject);
    if (file) await rebuild(context, [file.canonicalKey]);
  } else {
    if (work === 'rows') {
      const settledKeys = await vod.settleEpisodes({ sourceId: subject });
      await rebuild(context, union(await keysInDoubt(context, subject), settledKeys));
      // Of a list that is only half there, the one film of a title may not be the only one.
      if ((await readMergeNote(kv, subject))?.state === 'merged') await vod.followFilmTitles();
    }
    await relinkGuide(context);
    await sources.saveCounts(subject, await itemCounts(context.store, subject));
  }
}
