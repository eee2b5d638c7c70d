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

export function zapPreviewOf(id: number, move: ZapMove<DecoratedChannel>): ZapPreviewEvent {
  const { name, logoUrl, now, next } = move.channel;
  return { id, direction: move.direction, name, logoUrl, now, next, skipped: move.skipped };
}
