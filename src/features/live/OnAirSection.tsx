import { useEffect } from 'react';
import { OnAirRail } from '@/features/channels';
import { useNow, useScreenData } from '@/state';
import { space } from '@/ui';

const ON_AIR_LIMIT = 12;
const ON_AIR_SLOT_MS = 300_000;

type OnAirSectionProps = { languages: readonly string[]; onSettled: () => void };

export function OnAirSection({ languages, onSettled }: OnAirSectionProps) {
  const slot = Math.floor(useNow() / ON_AIR_SLOT_MS);
  const { data: picks, loading } = useScreenData(
    ({ library }) => library.onAirForYou({ limit: ON_AIR_LIMIT, languages }),
    [languages],
    { reloadOn: [slot], keepWhenLocked: true },
  );
  useEffect(() => {
    if (!loading) onSettled();
  }, [loading, onSettled]);

  return picks ? <OnAirRail picks={picks} top={space.s2} /> : null;
}
