import { hashString } from '@/core/base';
import { stage } from '@/ui/tokens/colors';
import { contrastRatio, darkenUntil, parseColor, type Rgb, rgba, rgbTriplet, scaleRgb } from './rgb';

export type HeroPalette = {
  base: Rgb;
  /** A background colour, to lie under `wash`. */
  surface: string;
  /** A CSS gradient. */
  wash: string;
  ambient: readonly Rgb[];
};

const HERO_HUES = [
  { name: 'nuit', color: { r: 38, g: 64, b: 128 } },
  { name: 'pétrole', color: { r: 22, g: 92, b: 104 } },
  { name: 'forêt', color: { r: 34, g: 96, b: 70 } },
  { name: 'ambre', color: { r: 138, g: 84, b: 28 } },
  { name: 'grenat', color: { r: 128, g: 34, b: 52 } },
  { name: 'prune', color: { r: 92, g: 44, b: 112 } },
  { name: 'indigo', color: { r: 60, g: 48, b: 136 } },
  { name: 'cuivre', color: { r: 132, g: 62, b: 40 } },
] as const;

const TEXT_COLOR = parseColor(stage.fg);
const MIN_TEXT_CONTRAST = 4.5;

// Every card of a list asks for its palette, and there are only eight.
const paletteByHue = new Map<number, HeroPalette>();

/** The same seed gives the same palette, on every device and at every start. */
export function heroPalette(seed: string): HeroPalette {
  const index = hashString(seed) % HERO_HUES.length;
  const palette = paletteByHue.get(index) ?? buildPalette(hueAt(index), [hueAt(index + 3), hueAt(index + 5)]);
  paletteByHue.set(index, palette);
  return palette;
}

/** The picture plays no part, so a page has its colours before its picture arrives. */
export function useHeroPalette(_picture: string | null, seed: string): HeroPalette {
  return heroPalette(seed);
}

export function heroPaletteFromColors([first, ...others]: readonly Rgb[]): HeroPalette | null {
  return first ? buildPalette(first, others) : null;
}

function hueAt(index: number): Rgb {
  return (HERO_HUES[index % HERO_HUES.length] ?? HERO_HUES[0]).color;
}

function buildPalette(color: Rgb, others: readonly Rgb[]): HeroPalette {
  const base = darkenUntil(color, (tried) => contrastRatio(tried, TEXT_COLOR) >= MIN_TEXT_CONTRAST, 5, 10);
  const surface = scaleRgb(base, 0.35);
  return {
    base,
    surface: `rgb(${rgbTriplet(surface)})`,
    wash: `linear-gradient(135deg, ${rgba(base, 0.85)} 0%, ${rgba(surface, 0.9)} 55%, rgba(7, 11, 15, 1) 100%)`,
    ambient: [base, ...others],
  };
}
