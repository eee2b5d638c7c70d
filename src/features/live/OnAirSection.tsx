import { OnAirRail } from '@/features/channels';
import { useNow, useScreenData } from '@/state';
import { space } from '@/ui';

const ON_AIR_LIMIT = 12;
const ON_AIR_SLOT_MS = 300_000;

export function OnAirSection({ languages }: { languages: readonly string[] }) {
  const slot = Math.floor(useNow() / ON_AIR_SLOT_MS);
  const { data: picks } = useScreenData(
    ({ library }) => library.onAirForYou({ limit: ON_AIR_LIMIT, languages }),
    [languages],
    [slot],
  );
  return picks ? <OnAirRail picks={picks} top={space.s2} /> : null;
}
