/*
 * Loads at most twelve picks for the chosen languages, tells the parent when loading has ended,
 * and shows nothing as long as there are no picks.
 */
import { useEffect } from 'react';
import { OnAirRail } from '@/features/channels';
import { useScreenData } from '@/state';
import { space } from '@/ui';

const ON_AIR_LIMIT = 12;

type OnAirSectionProps = { languages: readonly string[]; slot: number; onSettled: () => void };

export function OnAirSection({ languages, slot, onSettled }: OnAirSectionProps) {
  const { data: picks, loading } = useScreenData(
    ({ library }) => library.onAirForYou({ limit: ON_AIR_LIMIT, languages }),
    [languages],
    { reloadOn: [slot], keepWhenLocked: true },
  );
  // Reports the end of a load even without picks. It also runs again when `onSettled` changes, so
  // the parent should pass a stable function.
  useEffect(() => {
    if (!loading) onSettled();
  }, [loading, onSettled]);

  return picks ? <OnAirRail picks={picks} top={space.s2} /> : null;
}
