/*
 * Derives the salon's measurements from the window alone, so that scenes and bars share one set.
 * Shares of the window are clamped and then rounded to whole numbers.
 */
import { clamp } from '@/core/base';

/** How far channel and match scenes zoom in. */
export const ZOOM_SCALE = 1.05;

const MAX_POSTER_HEIGHT = 620;
const POSTER_RATIO = 0.705;

export type SalonSizes = {
  wide: boolean;
  pad: number;
  logoWidth: number;
  logoHeight: number;
  kicker: number;
  title: number;
  sub: number;
  clock: number;
  score: number;
  crest: number;
};

export function salonSizes(width: number, height: number): SalonSizes {
  const wide = width >= height;
  // Keeps type from growing with width alone: 1280 × 720 gives a base of 1080, and a title of 1080
  // × 0.06 = 65.
  const base = Math.min(width, 1.5 * height);
  const scaled = (share: number, min: number, max: number) => Math.round(clamp(base * share, min, max));
  const pad = Math.round(clamp(width * 0.05, 20, 72));
  // The room between the margins is applied last and beats the minimum of 160.
  const logoWidth = Math.round(Math.min(Math.max(width * (wide ? 0.32 : 0.62), 160), 560, width - 2 * pad));
  return {
    wide,
    pad,
    logoWidth,
    logoHeight: Math.round(logoWidth * 0.45),
    kicker: scaled(0.024, 14, 26),
    title: scaled(0.06, 26, 76),
    sub: scaled(0.028, 15, 30),
    clock: scaled(0.034, 18, 34),
    score: scaled(0.15, 56, 190),
    crest: scaled(0.16, 64, 200),
  };
}

type PosterRoom = { windowHeight: number; wide: boolean; room: number };

/**
 * The width follows from the rounded height: 200 gives 141.
 */
export function posterSize({ windowHeight, wide, room }: PosterRoom): { width: number; height: number } {
  const height = Math.round(Math.min(windowHeight * (wide ? 0.62 : 0.34), MAX_POSTER_HEIGHT, room));
  return { width: Math.round(height * POSTER_RATIO), height };
}
