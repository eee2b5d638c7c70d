import { useSyncExternalStore } from 'react';
import type { SeasonMoment } from '@/core/cloud';
import { createValueStore } from '@/state';

const current = createValueStore<SeasonMoment | null>(null);

/** Null while seasonal themes are off. */
export function useSeasonMoment(): SeasonMoment | null {
  return useSyncExternalStore(current.subscribe, current.get);
}

/** Publishing a moment equal to the current one causes no re-render. */
export function publishSeasonMoment(moment: SeasonMoment | null): void {
  if (summaryOf(moment) !== summaryOf(current.get())) current.set(moment);
}

function summaryOf(moment: SeasonMoment | null): string | null {
  return moment && [moment.theme.id, moment.theme.phase, moment.theme.daysUntil, moment.season.id].join();
}
