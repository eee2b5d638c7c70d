import { useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import type { PlayerPresentation, PlayerState } from '@/core/playback';
import { useApp } from './app-context';
import { foreground, online } from './background/device-signals';
import type { ImportActivity } from './import-tracker';
import { useIsCovered } from './ScreenScope';
import { selectedSnapshot } from './stores/selected-snapshot';

/** Re-renders at every change of position. Only the player's own overlay should need that much. */
export function usePlayerState(): PlayerState {
  const { player } = useApp();
  return useSyncExternalStore(player.subscribe, player.getState);
}

/** Pass functions that keep their identity. */
export function usePlayerSelector<Slice>(
  select: (state: PlayerState) => Slice,
  equal?: (kept: Slice, next: Slice) => boolean,
): Slice {
  const { player } = useApp();
  const snapshot = useMemo(() => selectedSnapshot(player.getState, select, equal), [player, select, equal]);
  return useSyncExternalStore(player.subscribe, snapshot);
}

export function usePlayerPresentation(): PlayerPresentation {
  return usePlayerSelector(presentationOf);
}

/** A key to reload on. Like `version`, it waits for a covered screen to return. */
export function useVodLanguagesVersion(): number {
  const { vodLanguages } = useApp();
  const isCovered = useIsCovered();
  const [version, setVersion] = useState(vodLanguages.get);

  useEffect(() => {
    if (isCovered) return;
    const follow = () => setVersion(vodLanguages.get());
    follow();
    return vodLanguages.subscribe(follow);
  }, [vodLanguages, isCovered]);

  return version;
}

/** Null while no import runs. */
export function useImportActivity(): ImportActivity | null {
  const { importActivity } = useApp();
  return useSyncExternalStore(importActivity.subscribe, importActivity.get);
}

/** True until the device says otherwise. */
export function useOnline(): boolean {
  return useSyncExternalStore(online.subscribe, online.get);
}

/** False while the user is in another app. */
export function useForeground(): boolean {
  return useSyncExternalStore(foreground.subscribe, foreground.get);
}

function presentationOf({ presentation }: PlayerState): PlayerPresentation {
  return presentation;
}
