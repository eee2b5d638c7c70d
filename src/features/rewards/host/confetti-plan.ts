/*
 * Plans a confetti shower as plain data: a colour, a path, a timing and a size for each piece,
 * drawn from a seeded generator within the ranges of the chosen mode. The drawing code only has to
 * follow the plan, and the longest piece tells how long it lasts.
 */
import { clamp, seededRandom } from '@/core/base';

const CONFETTI_COLORS = ['#59A0F9', '#9CC6FF', '#8B5CF6', '#FFD166', '#FF6B8A', '#4ADE80'] as const;

const MAX_PIECES = 120;

export type ConfettiMode = 'burst' | 'rain';

export type ConfettiOrder = { seed: number; count: number; mode: ConfettiMode; emojis?: readonly string[] };

/** Places and travels are fractions of the window, times are milliseconds, and `spin` is in degrees. */
export type ConfettiPlanPiece = Record<Drawn, number> & { color: string; emoji: string | null };

type Drawn = 'x' | 'y' | 'vx' | 'vy' | 'gravity' | 'delay' | 'duration' | 'spin' | 'size';
type Range = readonly [low: number, high: number];
type Ranges = Record<Drawn | 'emojiSize', Range>;

/**
 * Places grow downwards, so the negative `vy` throws pieces up before gravity, which grows with
 * the square of the progress, brings them down.
 */
const BURST: Ranges = {
  x: [0.35, 0.65],
  y: [0.55, 0.7],
  vx: [-0.55, 0.55],
  vy: [-0.95, -0.35],
  gravity: [1.1, 1.5],
  delay: [0, 260],
  duration: [1700, 2600],
  spin: [-720, 720],
  size: [7, 12],
  emojiSize: [7, 12],
};

/**
 * Pieces start above the window, and their wide spread of delays makes them fall over time instead
 * of together.
 */
const RAIN: Ranges = {
  x: [0.02, 0.98],
  y: [-0.2, -0.04],
  vx: [-0.08, 0.08],
  vy: [0.35, 0.55],
  gravity: [0.5, 0.9],
  delay: [0, 1400],
  duration: [2200, 3400],
  spin: [-360, 360],
  size: [8, 13],
  emojiSize: [22, 34],
};

/** The same options always give the same pieces. */
export function confettiPlan({ seed, count, mode, emojis = [] }: ConfettiOrder): ConfettiPlanPiece[] {
  // Each piece takes its numbers from this one sequence, so adding or moving a draw changes what a
  // given seed produces.
  const random = seededRandom(seed);
  const draw = ([low, high]: Range) => low + random() * (high - low);
  const ranges = mode === 'burst' ? BURST : RAIN;

  return Array.from({ length: clamp(Math.trunc(count), 0, MAX_PIECES) }, (_, index) => {
    // With no emojis the index is NaN, which finds nothing and gives null.
    const emoji = emojis[index % emojis.length] ?? null;
    return {
      color: CONFETTI_COLORS[Math.floor(random() * CONFETTI_COLORS.length)] ?? CONFETTI_COLORS[0],
      emoji,
      x: draw(ranges.x),
      y: draw(ranges.y),
      vx: draw(ranges.vx),
      vy: draw(ranges.vy),
      gravity: draw(ranges.gravity),
      delay: Math.floor(draw(ranges.delay)),
      duration: Math.floor(draw(ranges.duration)),
      spin: draw(ranges.spin),
      size: draw(emoji === null ? ranges.size : ranges.emojiSize),
    };
  });
}

export function planDurationMs(pieces: readonly ConfettiPlanPiece[]): number {
  // The 0 covers an empty plan, where the maximum would be -Infinity. A delay of 200 with a
  // duration of 3400 outlasts 1000 with 2200.
  return Math.max(0, ...pieces.map(({ delay, duration }) => delay + duration));
}
