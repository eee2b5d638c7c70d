/*
 * Turns a download into what its button shows, in two steps. `itemStateOf` reduces the stored row
 * and its progress to a small state, and `downloadButtonLook` words that state with a label, a
 * short text and an icon. Keeping the steps apart lets callers also act on the state itself, as
 * when choosing what a press does.
 */
import { NARROW_NO_BREAK_SPACE, withDe } from '@/core/base';
import type { DownloadHold, DownloadViewItem } from '@/core/downloads';
import type { IconName } from '@/ui';

export type DownloadItemState = {
  kind: 'none' | 'waiting' | 'running' | 'paused' | 'ready' | 'failed' | 'expired';
  /**
   * A whole number from 0 to 100, or null when there is no figure to show.
   */
  percent: number | null;
  hold: DownloadHold | null;
};

/** `label` is the whole sentence, for a screen reader; `short` is what the wide button shows. */
export type DownloadButtonLook = { label: string; short: string; icon: IconName; on: boolean };

/**
 * One shared object for every item without a download, so it must not be changed in place.
 */
const NO_DOWNLOAD: DownloadItemState = { kind: 'none', percent: null, hold: null };

const OPEN = 'Ouvrir les téléchargements';

export function itemStateOf(item: DownloadViewItem | undefined): DownloadItemState {
  if (!item) return NO_DOWNLOAD;
  // 100 is kept for a file that can be played.
  const percent = item.progress === null ? null : Math.min(99, Math.floor(item.progress * 100));
  // The percentage is rounded down: a progress of 0.456 gives 45, and 0.999 gives 99.
  switch (item.row.status) {
    case 'queued':
      // A queued item at 0 shows no figure, while one that had already reached 45 keeps it. Only
      // this state passes on the reason for a hold.
      return { kind: 'waiting', percent: percent || null, hold: item.hold };
    case 'downloading':
      return { kind: 'running', percent, hold: null };
    case 'paused':
      return { kind: 'paused', percent, hold: null };
    case 'completed':
      // The recorded progress is ignored, so a completed file reads 100 even if none was stored.
      return { kind: 'ready', percent: 100, hold: null };
    case 'failed':
    case 'expired':
      return { kind: item.row.status, percent: null, hold: null };
  }
}

/**
 * `on` is true only for a finished download. Labels end with what a press will do wherever it
 * isn't to start a download.
 */
export function downloadButtonLook({ kind, percent }: DownloadItemState, title: string): DownloadButtonLook {
  const look = (label: string, short: string, icon: IconName) => ({
    label,
    short,
    icon,
    on: kind === 'ready',
  });
  switch (kind) {
    case 'none':
      return look(`Télécharger ${title}`, 'Télécharger', 'download');
    case 'expired':
      return look(`Télécharger ${title} à nouveau`, 'Télécharger', 'download');
    case 'waiting':
      return look(`${title} attend son tour. ${OPEN}`, 'En attente', 'clock');
    case 'running':
      // Progress may be unknown while running, so a plain word replaces the figure; a known 0 is
      // still shown as a percentage.
      return percent === null
        ? look(`${title} se télécharge. ${OPEN}`, 'Téléchargement', 'download')
        : look(
            `${title} se télécharge, ${percent} pour cent. ${OPEN}`,
            `${percent}${NARROW_NO_BREAK_SPACE}%`,
            'download',
          );
    case 'paused':
      return look(`Téléchargement ${withDe(title)} en pause. ${OPEN}`, 'En pause', 'pause');
    case 'ready':
      return look(`${title} est téléchargé. ${OPEN}`, 'Téléchargé', 'check');
    case 'failed':
      return look(`Le téléchargement ${withDe(title)} a échoué. Réessayer`, 'Réessayer', 'refresh');
  }
}
