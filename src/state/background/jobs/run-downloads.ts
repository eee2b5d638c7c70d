/*
 * Starts the downloads at launch and on each return to the foreground, and sweeps them every
 * minute while the app is in front. Player states are passed on to the downloads, and leaving an
 * item that has a local file arms one more sweep. Each start or sweep ends by announcing the
 * expiry summary, while download events become toasts of their own.
 */
import { MINUTE_MS, TimerSlot } from '@/core/base';
import { type DownloadEvent, failureLine } from '@/core/downloads';
import { AFTER_PLAYBACK_MS, followPlayer, type Job, onForeground, stopAll } from '@/state/background/job';
import type { Toast } from '@/ui';

const SWEEP_MS = MINUTE_MS;

export const runDownloads: Job = ({ services: { downloads }, player, foreground, timers, toast, logger }) => {
  if (!downloads.supported) return () => {};
  const afterPlayback = new TimerSlot(timers);
  let announcedCount = 0;
  let playingId: string | null = null;

  function announceExpired(): void {
    const { summary } = downloads.getView();
    // With a count of 2 already announced, a later sweep that still finds 2 stays silent, and one
    // that finds 3 shows the new line.
    if (summary && summary.count !== announcedCount) toast(summary.line);
    announcedCount = summary?.count ?? 0;
  }
  const announceAfter = (work: Promise<unknown>) =>
    work.then(announceExpired).catch((error: unknown) => logger.warn('downloads_not_run', { error }));
  const start = () => void announceAfter(downloads.start());
  const sweep = () => void announceAfter(downloads.sweep());

  start();
  return stopAll([
    onForeground(foreground, start),
    timers.every(SWEEP_MS, () => {
      if (foreground.get()) sweep();
    }),
    // Once the user has acknowledged a summary, the next one is news whatever its count.
    downloads.subscribe(() => {
      if (!downloads.getView().summary) announcedCount = 0;
    }),
    downloads.onEvent((event) => announceEvent(event, toast)),
    followPlayer(player, ({ status, liveRetry, variantId, item }) => {
      const itemId = item?.id ?? null;
      downloads.onPlayerState({ status, liveRetry, variantId, itemId });
      // Going straight from one film to another counts as leaving the first, even though the
      // player never turns idle.
      const isLeft = status === 'idle' || itemId !== playingId;
      // Who closes the app right after a film must have been told that its file will go.
      if (isLeft && playingId && downloads.hasLocal(playingId)) afterPlayback.arm(sweep, AFTER_PLAYBACK_MS);
      // Must come last: the check above compares the new item with the one that played before this
      // state.
      playingId = status === 'idle' ? null : itemId;
    }),
    () => {
      afterPlayback.cancel();
      downloads.stop();
    },
  ]);
};

function announceEvent(event: DownloadEvent, toast: Toast): void {
  if (event.type === 'paused-for-playback')
    toast('Téléchargement en pause pendant la lecture. Il reprendra ensuite.');
  if (event.type === 'completed') toast(`« ${event.title} » est prêt, même sans connexion.`);
  if (event.type === 'failed') toast(`« ${event.title} » : ${failureLine(event.reason)}`, 'error');
}
