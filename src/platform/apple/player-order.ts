import type { MediaSource, PlayerScoreboard } from '@/core/playback';
import type { Container } from '@/core/sources';

export type PlayerName = 'avplayer' | 'vlc';

/** The players that can read a container, the likelier first. */
export function playersFor(container: Container): readonly [PlayerName, ...PlayerName[]] {
  if (container === 'mpegts') return ['vlc', 'avplayer'];
  return container === 'hls' || container === 'mp4' ? ['avplayer', 'vlc'] : ['vlc'];
}

/** @public */
export function playerFor(container: Container): PlayerName {
  return playersFor(container)[0];
}

/** A reload of the same item is not a new start, so it never tries out a less-known player. */
export function orderFor(
  scoreboard: PlayerScoreboard,
  { container, itemKey }: MediaSource,
  previousItemKey: string | undefined,
): readonly PlayerName[] {
  const ranked = scoreboard.rank(container, playersFor(container));
  const order = itemKey && itemKey === previousItemKey ? ranked : scoreboard.explore(container, ranked);
  const preferred = itemKey && order.find((player) => player === scoreboard.preferred(itemKey));
  return preferred ? putFirst(preferred, order) : order;
}

export function putFirst(first: PlayerName, order: readonly PlayerName[]): PlayerName[] {
  return [first, ...order.filter((player) => player !== first)];
}
