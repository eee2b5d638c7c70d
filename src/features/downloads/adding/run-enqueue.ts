import { type Logger, orNull } from '@/core/base';
import type { DownloadService, EnqueueResult } from '@/core/downloads';
import { enqueueMessage } from './adding-copy';

export type EnqueueJob = () => Promise<EnqueueResult>;

export type EnqueueDeps = {
  downloads: Pick<DownloadService, 'setSettings' | 'askNotifications'>;
  toast(message: string, tone?: 'ok' | 'error'): void;
  onAdded(): void;
  logger: Logger;
};

/** Runs the job and tells the user how it ended, whatever happens. */
export async function runEnqueue(job: EnqueueJob, { toast, onAdded, logger }: EnqueueDeps): Promise<void> {
  const result = await orNull(job, logger, 'download_not_added');
  if (!result) return toast('Le téléchargement n’a pas pu être ajouté. Réessayez.', 'error');
  toast(enqueueMessage(result), result.ok ? 'ok' : 'error');
  if (result.ok && result.added > 0) onAdded();
}

/** The first download: the rules are noted as read and notifications asked for before the job runs. */
export function acceptRulesAndRun(job: EnqueueJob, deps: EnqueueDeps): Promise<void> {
  const { downloads, toast } = deps;
  return runEnqueue(async () => {
    await downloads.setSettings({ explained: true });
    if ((await downloads.askNotifications()) === 'denied') {
      toast('Sans notification, Ivro vous prévient dans l’écran Téléchargements.');
    }
    return job();
  }, deps);
}
