/*
 * Loads the followed interests and today's board at intervals, then picks the evening's match from
 * them. Loading and planning are separate: the clock alone can change the plan, while the data
 * stays as last read.
 */
import type { LiveMatch } from '@/core/base';
import type { IvroServices } from '@/core/services';
import { followedTeams, type MatchEvening, planMatchEvening } from '@/core/sports';
import type { Interest } from '@/core/store';
import { boardIntervalMs } from '@/features/matches/polling/poll-delays';
import { usePolled } from '@/features/matches/polling/usePolled';
import { useApp, useNow } from '@/state';
import { useStable } from '@/ui';

const BOARD_LIMIT = 80;
const CLOCK_MS = 15_000;

export type EveningData = { evening: MatchEvening; interests: readonly Interest[]; now: number };

type Followed = { interests: readonly Interest[]; board: readonly LiveMatch[] };

/** The match of a followed team that matters most now, if there is one. */
export function useEveningData(): EveningData | null {
  const { services, version, prefs } = useApp();
  const enabled = prefs.matchNight;
  // Each tick plans again from the loaded board, so a match can change phase between two polls.
  const now = useNow(CLOCK_MS);
  // When the preference is off, the loader returns null and so does the delay. Both `enabled` and
  // `version` are in the key, so a change of either asks for a new load.
  const polled = usePolled<Followed | null>(
    async () => (enabled ? loadFollowed(services) : null),
    (last) => (enabled ? boardIntervalMs(last?.board) : null),
    `evening:${enabled}:${version}`,
  );
  const followed = useStable(polled);
  if (!followed) return null;

  const { interests, board } = followed;
  const evening = planMatchEvening({ enabled, interests, matches: board, now });
  return evening && { evening, interests, now };
}

async function loadFollowed(services: IvroServices): Promise<Followed> {
  const interests = await services.interests.list();
  const hasTeam = followedTeams(interests).length > 0;
  // Without a followed team no match could be chosen, so the board is not requested.
  return { interests, board: hasTeam ? await services.sports.todayBoard({ limit: BOARD_LIMIT }) : [] };
}
