import type { LiveMatch } from '@/core/base';
import { channelsAfterMatch, type MatchChannels } from '@/core/library';
import { useKeyed } from '@/features/matches';
import { useNow, useScreenData } from '@/state';

/** Undefined until the first result. Looked up again when the match changes status, not at each read. */
export function useMatchChannels(latest: LiveMatch): MatchChannels | undefined {
  const match = useKeyed(latest, latest.status);
  const { data } = useScreenData(({ matchFollow }) => matchFollow.channels(match), [match]);
  const now = useNow();
  return data && match.status === 'finished' ? channelsAfterMatch(data, now) : data;
}
