import { useEffect } from 'react';
import { emitReward } from '@/state';

/** Shows the app's wave emblem while a manual refresh runs. */
export function useRefreshWave(on: boolean): void {
  useEffect(() => {
    emitReward({ type: 'wave', on });
    return on ? () => emitReward({ type: 'wave', on: false }) : undefined;
  }, [on]);
}
