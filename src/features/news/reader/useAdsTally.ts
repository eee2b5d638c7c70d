import { useState } from 'react';
import { createAdsTracker } from '@/core/rewards';
import { emitReward, useApp, useLogger } from '@/state';

/** Takes a page's running count, 0 at its start, and returns whether that makes one more blocked ad. */
export function useAdsTally(): (count: number) => boolean {
  const { rewards } = useApp().services;
  const logger = useLogger();
  const [tracker] = useState(createAdsTracker);

  return (count) => {
    // Each frame counts on its own and any script can post any number, so a message is worth one ad at most.
    if (tracker.push(count) < 1) return false;
    rewards.addAdsBlocked(1).then(
      () => emitReward({ type: 'check' }),
      (error: unknown) => logger.warn('blocked_ad_not_counted', { error }),
    );
    return true;
  };
}
