import { type LiveMatch, systemClock } from '@/core/base';
import { useApp } from '@/state';
import { boardIntervalMs, pollIntervalMs } from './poll-delays';
import { usePolled } from './usePolled';

/**
 * Follows the match that `load` finds, also when the scores no longer tell of the one followed so far. Null
 * when there is none, undefined before the first result.
 */
export function useLiveMatch(
  load: (previous: LiveMatch | null) => Promise<LiveMatch | null>,
  key: string,
): LiveMatch | null | undefined {
  const { sports } = useApp().services;
  return usePolled<LiveMatch | null>(
    async (previous) => {
      const match = (previous && (await sports.refresh(previous))) ?? (await load(previous ?? null));
      // A copy, since the board in memory may serve twice: each answer is a reading of its own.
      return match && { ...match };
    },
    (match) => pollIntervalMs(match ?? null, systemClock()),
    key,
  );
}

export function useBoard(limit?: number, days?: number): LiveMatch[] | undefined {
  const { sports } = useApp().services;
  return usePolled<LiveMatch[]>(
    () => sports.todayBoard({ limit, days }),
    boardIntervalMs,
    `board:${limit ?? 'all'}:${days ?? 0}`,
  );
}

export function usePredictionsEnabled(): boolean {
  return useApp().prefs.showPredictions;
}
