/*
 * Filters the untyped figures of a player down to finite numbers in a sensible range, rounded.
 * When none is left the result is null, so callers need not test for an empty object.
 */
import { isFiniteNumber } from '@/core/base';
import type { EngineStats } from '@/core/playback/player/engine';

const POSITIVE_FIGURES = ['videoWidth', 'videoHeight', 'bitrateKbps'] as const;
/**
 * Zero is a real reading here, whereas a zero size or bitrate is dropped.
 */
const COUNTED_FIGURES = ['droppedFrames', 'bufferedMs'] as const;

/** Keeps the player's meaningful statistics, as whole numbers. */
export function cleanStats(raw: { [Figure in keyof EngineStats]?: unknown }): EngineStats | null {
  const stats: EngineStats = {};
  for (const figure of POSITIVE_FIGURES) {
    const value = raw[figure];
    if (isFiniteNumber(value) && value > 0) stats[figure] = Math.round(value);
  }
  for (const figure of COUNTED_FIGURES) {
    const value = raw[figure];
    if (isFiniteNumber(value) && value >= 0) stats[figure] = Math.round(value);
  }
  return Object.keys(stats).length > 0 ? stats : null;
}
