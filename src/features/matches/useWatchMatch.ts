import { type LiveMatch, orNull } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import { useApp, useLogger } from '@/state';

/** Plays one of a match's channels, with all of them to zap through, and has its goals announced from then on. */
export function useWatchMatch(match: LiveMatch, rows: readonly { channel: DecoratedChannel }[]) {
  const { services, playChannel } = useApp();
  const logger = useLogger();

  return (chosen: DecoratedChannel): void => {
    void orNull(() => services.liveAlerts.follow(match), logger, 'follow_failed');
    void playChannel(
      chosen,
      rows.map(({ channel }) => channel),
    );
  };
}
