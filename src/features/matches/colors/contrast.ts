import { parseColor, type Rgb, contrastRatio as rgbContrast, toHex } from '@/ui';

/** What text needs to be readable, and what a graphic needs to be seen. */
const AA_RATIO = 4.5;
const GRAPHIC_RATIO = 3;

/** The text colour of every sport surface. */
export const INK = '#f1f4f6';

const DARK_INK = '#0b0f14';
const WHITE = '#ffffff';
const BLACK = '#000000';
const HEX_COLOR = /^#(?:[\da-f]{3}){1,2}$/i;

const WASH_PERCENT = { strongest: 70, faintest: 4, step: 2 };
const LIFT_STEPS = 10;

/** Scoreboards send anything as a colour: only "#rgb" and "#rrggbb" count. */
export function parseHex(color: string): Rgb | null {
  return HEX_COLOR.test(color) ? parseColor(color) : null;
}

export function contrastRatio(a: string, b: string): number {
  return rgbContrast(rgbOf(a), rgbOf(b));
}

function blend(top: string, bottom: string, alpha: number): string {
  const [over, under] = [rgbOf(top), rgbOf(bottom)];
  const mix = (channel: keyof Rgb) => under[channel] + (over[channel] - under[channel]) * alpha;
  return toHex({ r: mix('r'), g: mix('g'), b: mix('b') }).toLowerCase();
}

export function distance(a: string, b: string): number {
  const [first, second] = [rgbOf(a), rgbOf(b)];
  return Math.hypot(first.r - second.r, first.g - second.g, first.b - second.b);
}

/** The strongest wash of `color` over `base` on which `text` stays readable. */
export function ensureContrast(
  color: string,
  base: string,
  text: string,
  ratio = AA_RATIO,
): { alpha: number } {
  const { strongest, faintest, step } = WASH_PERCENT;
  let percent = strongest;
  while (percent > faintest && contrastRatio(text, blend(color, base, percent / 100)) < ratio)
    percent -= step;
  return { alpha: percent / 100 };
}

/** The app's own inks where one of them is readable, else pure white or black. */
export function readableOn(background: string): string {
  const betterOf = (light: string, dark: string) =>
    contrastRatio(light, background) >= contrastRatio(dark, background) ? light : dark;
  const ink = betterOf(INK, DARK_INK);
  return contrastRatio(ink, background) >= AA_RATIO ? ink : betterOf(WHITE, BLACK);
}

/** Lightens a colour just enough for it to stand out on a dark background. */
export function lift(color: string, background: string, ratio = GRAPHIC_RATIO): string {
  for (let step = 0; step < LIFT_STEPS; step++) {
    const lifted = blend(WHITE, color, step / LIFT_STEPS);
    if (contrastRatio(lifted, background) >= ratio) return lifted;
  }
  return WHITE;
}

function rgbOf(color: string): Rgb {
  return parseHex(color) ?? { r: 0, g: 0, b: 0 };
}
