import { useEffect, useSyncExternalStore } from 'react';
import { castBlockedCopy, type PlayerController } from '@/core/playback';
import type { TvOutput, TvRoute } from '@/platform';
import type { Toast } from '@/ui';

/**
 * Tracks where the video plays, sends the receiver the item's details, and tells the user when it can't be
 * cast.
 */
export function useTvBridge(tv: TvOutput, player: PlayerController, toast: Toast): TvRoute {
  const route = useSyncExternalStore(tv.watch, tv.route);

  useEffect(() => {
    tv.describeWith(() => {
      const { item } = player.getState();
      return item && { title: item.title, subtitle: item.subtitle, artworkUrl: item.artworkUrl };
    });
  }, [tv, player]);

  const blocked = route.kind === 'here' ? route.blocked : null;
  useEffect(() => {
    if (blocked) toast(castBlockedCopy(blocked), 'error');
  }, [blocked, toast]);

  return route;
}
