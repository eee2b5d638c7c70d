import { hashString } from '@/core/base';
import type { ParticleSpec, SeasonTheme } from '@/core/cloud';

export const CLOCK_MS = 60_000;

const EDGE_FADE = 6;
const BASE_COUNTS = { season: 6, soon: 9, now: 13 };
const MAX_PARTICLES = 24;
const BASE_WIDTH = 400;
const WIDTH_PER_EXTRA = 160;

export type ParticlePlan = {
  /** A share of the window's width. */
  left: number;
  glyph: number;
  size: number;
  opacity: number;
  /** Crossings of the window in `CLOCK_MS`. */
  cycles: number;
  /** How far into its crossing it starts. */
  phase: number;
  sway: number;
  swayCycles: number;
  /** Turns in one crossing. */
  spin: number;
};

export function particleCount(phase: SeasonTheme['phase'], width: number): number {
  const extra = Math.max(0, Math.floor((width - BASE_WIDTH) / WIDTH_PER_EXTRA));
  return Math.min(MAX_PARTICLES, BASE_COUNTS[phase] + extra);
}

/**
 * Each particle keeps to a lane of its own, so that they never bunch. The plan depends on the order of the
 * random calls.
 */
export function planParticles({
  seed,
  count,
  glyphs,
}: {
  seed: string;
  count: number;
  glyphs: number;
}): ParticlePlan[] {
  const draw = xorshift(hashString(seed) || 1);
  const hundredths = (value: number) => Math.round(value * 100) / 100;
  return Array.from({ length: glyphs > 0 ? count : 0 }, (_, lane) => ({
    left: 0.02 + ((lane + (0.1 + draw() * 0.8)) / count) * 0.96,
    glyph: Math.floor(draw() * glyphs),
    size: Math.round(14 + draw() * 12),
    opacity: hundredths(0.3 + draw() * (0.7 - 0.3)),
    cycles: 2 + Math.floor(draw() * 3),
    phase: draw() * 0.999,
    sway: Math.round(6 + draw() * 16),
    swayCycles: 2 + Math.floor(draw() * 3),
    spin: hundredths(-0.25 + draw() * 0.5),
  }));
}

/** Where a particle is at `progress`, from 0 to 1, of its crossing. */
export function particleStyle(
  plan: ParticlePlan,
  motion: ParticleSpec['motion'],
  height: number,
  progress: number,
) {
  const travelled = progress * (height + 2 * plan.size);
  return {
    opacity: plan.opacity * Math.min(1, progress * EDGE_FADE, (1 - progress) * EDGE_FADE),
    transform: [
      { translateY: motion === 'rise' ? height + plan.size - travelled : travelled - plan.size },
      { translateX: Math.sin(progress * plan.swayCycles * 2 * Math.PI) * plan.sway },
      { rotate: `${progress * plan.spin * 360}deg` },
    ],
  };
}

function xorshift(seed: number): () => number {
  let state = seed;
  return () => {
    state ^= state << 13;
    state ^= state >>> 17;
    state ^= state << 5;
    return (state >>> 0) / 2 ** 32;
  };
}
