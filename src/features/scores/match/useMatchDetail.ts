import { useState } from 'react';
import { systemClock } from '@/core/base';
import type { MatchDetailResult } from '@/core/sports';
import { usePolled } from '@/features/matches';
import { useApp } from '@/state';
import { nextReadMs } from './page-rules';

type MatchDetailState = {
  /** Null when nothing is known of the match, undefined until that is clear. */
  result: MatchDetailResult | null | undefined;
  /** The result is the copy kept from an earlier visit, while the first read is pending. */
  isKept: boolean;
};

/** For one match: key the calling component by the match's id. */
export function useMatchDetail(matchId: string): MatchDetailState {
  const { matchFollow } = useApp().services;
  const [kept] = useState(() => matchFollow.cached(matchId));
  const read = usePolled<MatchDetailResult | null>(
    async (previous) => {
      const last = previous ?? kept;
      const answer = (await matchFollow.detail(matchId)) ?? (last && { ...last, stale: true });
      // A copy, since the service may give the same one twice: each answer is a reading of its own.
      return answer && { ...answer };
    },
    (last) => nextReadMs(last ?? null, systemClock()),
    `match:${matchId}`,
  );
  return { result: read ?? kept ?? read, isKept: !read };
}
