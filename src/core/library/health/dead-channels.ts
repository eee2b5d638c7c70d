import { counted, DAY_MS } from '@/core/base';
import type { DeadChannel } from '@/core/store';

/** `sinceDays` counts from the channel that died last, so it is true of all of them. */
export type DeadChannelsSummary = { count: number; sinceDays: number; text: string };

export function summariseDeadChannels(dead: readonly DeadChannel[], now: number): DeadChannelsSummary | null {
  if (dead.length === 0) return null;
  const latest = dead.reduce((time, { failingSince }) => Math.max(time, failingSince), 0);
  const sinceDays = Math.floor((now - latest) / DAY_MS);
  return { count: dead.length, sinceDays, text: deadChannelsCopy(dead.length, sinceDays) };
}

function deadChannelsCopy(count: number, days: number): string {
  const channels = counted(count, 'chaîne ne répond', 'chaînes ne répondent');
  return `${channels} plus depuis ${counted(Math.max(1, days), 'jour')}`;
}
