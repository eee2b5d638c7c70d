import type { LiveMatch } from '@/core/base';
import type { MatchChannels } from '@/core/library';
import { useKeyed } from '@/features/matches';
import { useScreenData } from '@/state';

/** Undefined until the first result. Looked up again when the match changes status, not at each read. */
export function useMatchChannels(latest: LiveMatch): MatchChannels | undefined {
  const match = useKeyed(latest, latest.status);
  return useScreenData(({ matchFollow }) => matchFollow.channels(match), [match]).data;
}
