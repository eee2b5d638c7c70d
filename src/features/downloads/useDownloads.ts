import { useMemo, useSyncExternalStore } from 'react';
import type { DownloadsView } from '@/core/downloads';
import { selectedSnapshot, useApp } from '@/state';
import { type DownloadItemState, itemStateOf } from './item-state';

/** Redraws at every tick of progress: cards and buttons take one of the narrower hooks. */
export function useDownloads(): DownloadsView {
  const { downloads } = useApp().services;
  return useSyncExternalStore(downloads.subscribe, downloads.getView);
}

export function useItemDownload(itemId: string | null): DownloadItemState {
  const { downloads } = useApp().services;
  const snapshot = useMemo(() => {
    const select = ({ items }: DownloadsView) => itemStateOf(items.find(({ row }) => row.itemId === itemId));
    return selectedSnapshot(downloads.getView, select, isSameState);
  }, [downloads, itemId]);
  return useSyncExternalStore(downloads.subscribe, snapshot);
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

function isSameState(a: DownloadItemState, b: DownloadItemState): boolean {
  return a.kind === b.kind && a.percent === b.percent && a.hold === b.hold;
}
