/*
 * Judges a health reading and gives the one verdict to show. Failure and long waits come first,
 * then signs that the device can't keep up with HEVC, and last the stalls, which the buffer level
 * helps to explain.
 */
import { MINUTE_MS } from '@/core/base';
import type { EngineStats } from '@/core/playback/player/engine';

export type PlayerHealth = {
  failed: boolean;
  playerName: string | null;
  stats: EngineStats | null;
  stallsLastMinute: number;
  stallsTotal: number;
  playingForMs: number | null;
  startupMs: number | null;
  /** How long the attempt has been starting, or the stall has lasted. */
  waitingMs: number | null;
  canSwitchPlayer: boolean;
};

export type HealthVerdict = 'ok' | 'stutter' | 'unresponsive' | 'device';

export const VERDICT_TEXT: Record<HealthVerdict, string> = {
  ok: 'Tout va bien',
  stutter: 'Votre réseau tient, mais la source saccade',
  unresponsive: 'La source ne répond plus : essayez une autre version',
  device: 'Cet appareil décode difficilement ce flux (HEVC)',
};

const UNRESPONSIVE_WAIT_MS = 8000;
const STUTTER_STALLS = 2;
const LOW_BUFFER_MS = 1000;
// With this much media buffered, a stall is the decoder’s fault.
const HEALTHY_BUFFER_MS = 4000;
const DEVICE_DROPPED_PER_MINUTE = 120;
const MIN_RATE_WINDOW_MS = 15_000;

export function streamVerdict(health: PlayerHealth & { hevc: boolean | null }): HealthVerdict {
  // A null wait means that nothing is pending and counts as zero.
  if (health.failed || (health.waitingMs ?? 0) >= UNRESPONSIVE_WAIT_MS) return 'unresponsive';

  const isStuttering = health.stallsLastMinute >= STUTTER_STALLS;
  const bufferedMs = health.stats?.bufferedMs;
  // An unknown buffer level counts as empty here, so it can't put the blame on the device.
  const stuttersWellFed = isStuttering && (bufferedMs ?? 0) >= HEALTHY_BUFFER_MS;
  if (health.hevc && (dropsTooManyFrames(health) || stuttersWellFed)) return 'device';
  if (!isStuttering) return 'ok';
  // With 999 ms buffered the source has dried up; from 1000 ms, or with no figure, it only
  // stutters.
  return bufferedMs === undefined || bufferedMs >= LOW_BUFFER_MS ? 'stutter' : 'unresponsive';
}

export function isHevc(codec: string | null | undefined): boolean | null {
  // Null means that the codec is unknown, which rules out the device verdict just as false does.
  return codec ? /hevc|h\.?265/i.test(codec) : null;
}

function dropsTooManyFrames({ stats, playingForMs }: PlayerHealth): boolean {
  if (stats?.droppedFrames === undefined || playingForMs === null) return false;
  const perMinute = (stats.droppedFrames * MINUTE_MS) / playingForMs;
  // The minimum time also discards the meaningless rate that a playing time of zero would give.
  return playingForMs >= MIN_RATE_WINDOW_MS && perMinute >= DEVICE_DROPPED_PER_MINUTE;
}
