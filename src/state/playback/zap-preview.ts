import type { DecoratedChannel } from '@/core/library';
import type { ZapDirection, ZapMove } from '@/core/playback';
import type { Program } from '@/core/store';
import { createBus } from '@/state/stores/bus';

export type ZapPreviewEvent = {
  /** One higher for each preview, so that the same channel twice is two events. */
  id: number;
  direction: ZapDirection;
  name: string;
  logoUrl: string | null;
  now: Program | null;
  next: Program | null;
  /** Avoided or recently failed channels that were stepped over. */
  skipped: number;
};

export const zapPreviewBus = createBus<ZapPreviewEvent>();

export function zapPreviewOf(id: number, move: ZapMove<DecoratedChannel>, at: number): ZapPreviewEvent {
  const { direction, skipped, channel } = move;
  const { name, logoUrl } = channel;
  // The list may have been loaded hours ago, when other programmes were on.
  const programmes = [channel.now, channel.next].filter((programme) => programme !== null);
  const now = programmes.find(({ start, end }) => start <= at && at < end) ?? null;
  const next = programmes.find(({ start }) => start > at) ?? null;
  return { id, direction, name, logoUrl, now, next, skipped };
}
