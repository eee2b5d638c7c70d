import type { Job } from '@/state/background/job';

/** Finishes what a killed run left half done, then applies rules that are newer than the stored rows. */
export const catchUpLibrary: Job = ({ services: { importer }, refresh, logger }) => {
  let isStopped = false;

  async function catchUp(): Promise<void> {
    const wasRepaired = await importer.finishInterruptedWork();
    if (isStopped) return;
    if (wasRepaired) refresh();
    const reclassified = await importer.reindexVodClassification();
    if (isStopped) return;
    if (reclassified > 0) refresh();
    importer.kickVodAudioQueue();
  }

  catchUp().catch((error: unknown) => logger.warn('library_not_caught_up', { error }));
  return () => {
    isStopped = true;
  };
};
