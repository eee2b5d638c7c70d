/*
 * Reads a stored subtitle style with a default for each unusable field, and steps and words the
 * subtitle delay.
 */
import { clamp, isRecord, oneOf } from '@/core/base';
import type { SubtitleStyle } from '@/core/playback/player/engine';

export const DEFAULT_SUBTITLE_STYLE: SubtitleStyle = { size: 'm', background: 'shadow' };
const SUBTITLE_DELAY_STEP_MS = 100;
const SUBTITLE_DELAY_LIMIT_MS = 10_000;

const SIZES = ['s', 'm', 'l'] as const;
const BACKGROUNDS = ['none', 'shadow', 'box'] as const;

export function parseSubtitleStyle(value: unknown): SubtitleStyle {
  const stored = isRecord(value) ? value : {};
  return {
    size: oneOf(stored.size, SIZES) ?? DEFAULT_SUBTITLE_STYLE.size,
    background: oneOf(stored.background, BACKGROUNDS) ?? DEFAULT_SUBTITLE_STYLE.background,
  };
}

export function clampSubtitleDelay(ms: number): number {
  return Number.isFinite(ms) ? clamp(ms, -SUBTITLE_DELAY_LIMIT_MS, SUBTITLE_DELAY_LIMIT_MS) : 0;
}

export function stepSubtitleDelay(ms: number, steps: number): number {
  // Rounding to the grid comes before the step: 250 ms is 2.5 steps, rounds to 3, and one step
  // back gives 200. NaN passes through and becomes 0 in the clamp.
  return clampSubtitleDelay((Math.round(ms / SUBTITLE_DELAY_STEP_MS) + steps) * SUBTITLE_DELAY_STEP_MS);
}

export function subtitleDelayLabel(ms: number): string {
  const tenths = Math.round(ms / 100);
  const size = Math.abs(tenths);
  const amount = `${Math.floor(size / 10)},${size % 10} s`;
  // Tested after rounding, so -50 ms, which rounds to zero, shows no sign.
  if (tenths === 0) return amount;
  return `${tenths > 0 ? '+' : '−'}${amount}`;
}
