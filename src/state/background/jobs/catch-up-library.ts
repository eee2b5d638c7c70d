import type { OnImportProgress } from '@/core/import';
import { follow, type Job } from '@/state/background/job';

/**
 * Finishes what a killed run left half done, applies rules that are newer than the stored rows, and takes up
 * the first imports that were cut off.
 */
export const catchUpLibrary: Job = ({ services, online, runImport, refresh, logger }) => {
  const { importer, library } = services;
  let isStopped = false;
  let stopWaiting = () => {};

  async function catchUp(): Promise<void> {
    const wasRepaired = await importer.finishInterruptedWork();
    if (isStopped) return;
    if (wasRepaired) refresh();
    const wasRenewed = await importer.renewChannels();
    if (isStopped) return;
    if (wasRenewed) refresh();
    const reclassified = await importer.reindexVodClassification();
    if (isStopped) return;
    if (reclassified > 0) refresh();
    importer.kickVodAudioQueue();
    await takeUpImports();
  }

  async function takeUpImports(): Promise<void> {
    // At the welcome, the user is about to type the account again, which continues its source.
    if (!(await library.preferences()).onboardingCompleted) return;
    for (const { id, name } of await importer.sourcesToTakeUp()) {
      await comingOnline();
      if (isStopped) return;
      // One that the user refreshed or removed in the meantime needs no banner.
      if (!(await importer.sourcesToTakeUp()).some((source) => source.id === id)) continue;
      await runImport(name, (onProgress) => takeUp(id, onProgress)).catch((error: unknown) =>
        logger.warn('import_not_taken_up', { error }),
      );
    }
  }

  function takeUp(sourceId: string, onProgress: OnImportProgress): Promise<void> {
    let isShown = false;
    return importer.takeUpImport(sourceId, (progress) => {
      onProgress(progress);
      // The list of sources still says that it was cut off.
      if (!isShown) refresh();
      isShown = true;
    });
  }

  /** Without a network the import would fail, and no later start would try again. */
  function comingOnline(): Promise<void> {
    return new Promise<void>((resolve) => {
      stopWaiting = follow(online, (isOnline) => isOnline && resolve());
    }).finally(stopWaiting);
  }

  catchUp().catch((error: unknown) => logger.warn('library_not_caught_up', { error }));
  return () => {
    isStopped = true;
    stopWaiting();
  };
};
