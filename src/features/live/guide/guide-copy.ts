/*
 * Turns a timestamp or a programme into the guide's French texts, and keeps no state.
 */
import { dottedLine } from '@/core/base';
import { frenchMainCategory } from '@/core/catalogue';
import type { Program } from '@/core/store';
import type { ProgramState } from '@/core/time-axis';
import { hhmm } from '@/ui';

const EVENING_HOUR = 17;

/** "replay" is a past programme that the channel's archive still holds. */
export type BlockKind = ProgramState | 'replay';

/**
 * The hour is the device's local one: 16:59 still gives the first text, 17:00 the second, until
 * midnight.
 */
export function dayPart(now: number): string {
  return new Date(now).getHours() < EVENING_HOUR ? 'Aujourd’hui' : 'Ce soir';
}

/**
 * A kind other than replay or now gets the bare title and times, without the channel.
 */
export function blockLabel({ title, start, end }: Program, kind: BlockKind, channelName: string): string {
  const label = `${title}, ${hhmm(start)} à ${hhmm(end)}`;
  if (kind === 'replay') return `Revoir ${label} en replay sur ${channelName}`;
  return kind === 'now' ? `${label}, en cours sur ${channelName}` : label;
}

export function blockMeta({ start, category }: Program): string {
  return dottedLine(hhmm(start), frenchMainCategory(category));
}
