import { useMemo, useSyncExternalStore } from 'react';
import { isSameJson } from '@/core/base';
import type { DownloadsView } from '@/core/downloads';
import { selectedSnapshot, useApp } from '@/state';
import { type DownloadItemState, itemStateOf } from './item-state';

/** Re-renders at every progress update: cards and buttons should use one of the narrower hooks. */
export function useDownloads(): DownloadsView {
  const { downloads } = useApp().services;
  return useSyncExternalStore(downloads.subscribe, downloads.getView);
}

/** A part of the view, made of plain data. Re-renders only when that part changes. */
export function useDownloadsSlice<Slice>(select: (view: DownloadsView) => Slice): Slice {
  const { downloads } = useApp().services;
  const snapshot = useMemo(
    () => selectedSnapshot(downloads.getView, select, isSameJson),
    [downloads, select],
  );
  return useSyncExternalStore(downloads.subscribe, snapshot);
}

export function useItemDownload(itemId: string | null): DownloadItemState {
  return useDownloadsSlice(({ items }) => itemStateOf(items.find(({ row }) => row.itemId === itemId)));
}

export function useIsDownloaded(itemId: string | null): boolean {
  const { downloads } = useApp().services;
  return useSyncExternalStore(
    downloads.subscribe,
    () => itemId !== null && downloads.getView().readyIds.has(itemId),
  );
}

export function useDownloadsSupported(): boolean {
  return useApp().services.downloads.supported;
}
