import { MINUTE_MS } from '@/core/base';
import { type DownloadEvent, failureLine } from '@/core/downloads';
import { followPlayer, type Job, onForeground, stopAll } from '@/state/background/job';
import type { Toast } from '@/ui';

const SWEEP_MS = MINUTE_MS;

export const runDownloads: Job = ({ services: { downloads }, player, foreground, timers, toast, logger }) => {
  if (!downloads.supported) return () => {};
  let announcedCount = 0;

  function announceExpired(): void {
    const { summary } = downloads.getView();
    if (summary && summary.count !== announcedCount) toast(summary.line);
    announcedCount = summary?.count ?? 0;
  }
  const announceAfter = (work: Promise<unknown>) =>
    work.then(announceExpired).catch((error: unknown) => logger.warn('downloads_not_run', { error }));
  const start = () => void announceAfter(downloads.start());

  start();
  return stopAll([
    onForeground(foreground, start),
    timers.every(SWEEP_MS, () => {
      if (foreground.get()) void announceAfter(downloads.sweep());
    }),
    // Once the user has acknowledged a summary, the next one is news whatever its count.
    downloads.subscribe(() => {
      if (!downloads.getView().summary) announcedCount = 0;
    }),
    downloads.onEvent((event) => announceEvent(event, toast)),
    followPlayer(player, ({ status, liveRetry, variantId, item }) =>
      downloads.onPlayerState({ status, liveRetry, variantId, itemId: item?.id ?? null }),
    ),
    () => downloads.stop(),
  ]);
};

function announceEvent(event: DownloadEvent, toast: Toast): void {
  if (event.type === 'paused-for-playback')
    toast('Téléchargement en pause pendant la lecture. Il reprendra ensuite.');
  if (event.type === 'completed') toast(`« ${event.title} » est prêt, même sans connexion.`);
  if (event.type === 'failed') toast(`« ${event.title} » : ${failureLine(event.reason)}`, 'error');
}
