import type { DownloadsView } from '@/core/downloads';
import type { DownloadStatus } from '@/core/store';
import { isOngoing, statusLine } from './list-rules';

/** All that a card shows, as plain values, so that it re-renders only when one of them changes. */
export type CardFace = {
  title: string;
  subtitle: string | null;
  artworkUri: string | null;
  /** The provider's artwork, for when the saved copy can't be shown. */
  artworkUrl: string | null;
  status: DownloadStatus;
  statusLine: string;
  progress: number | null;
  isHeldBack: boolean;
  kept: boolean;
  expiryLine: string | null;
  expiryWhy: string | null;
  /** In its last day before deletion. */
  soon: boolean;
};

export function cardFaceOf({ items, banner }: DownloadsView, itemId: string): CardFace | null {
  const item = items.find(({ row }) => row.itemId === itemId);
  if (!item) return null;
  const { title, subtitle, status, kept } = item.row;
  return {
    title,
    subtitle,
    artworkUri: item.artworkUri,
    artworkUrl: item.row.artworkUrl,
    status,
    statusLine: statusLine(item),
    progress: isOngoing(status) ? item.progress : null,
    isHeldBack: item.hold !== null,
    kept,
    expiryLine: item.expiryLine,
    expiryWhy: status === 'completed' ? item.expiryWhy : null,
    soon: banner?.itemIds.includes(itemId) ?? false,
  };
}
