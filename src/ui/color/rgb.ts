/**
 * Reads, measures, darkens and writes colours whose channels run from 0 to 255. Text comes in
 * through `parseColor`, and the contrast functions rest on `luminance`. An `Rgba` fits wherever an
 * `Rgb` is taken, but its alpha is then ignored: `rgba` writes the alpha it is given, and
 * `composite` reads one only from text.
 */
export type Rgb = { readonly r: number; readonly g: number; readonly b: number };
export type Rgba = Rgb & { readonly a: number };

const HEX_COLOR = /^#([\da-f]{3}|[\da-f]{6}|[\da-f]{8})$/i;
const RGB_COLOR = /^rgba?\(\s*(\d{1,3})\s*,\s*(\d{1,3})\s*,\s*(\d{1,3})\s*(?:,\s*([\d.]+)\s*)?\)$/i;

/** Relative luminance as WCAG defines it: 0 for black, 1 for white. */
export function luminance({ r, g, b }: Rgb): number {
  return 0.2126 * linear(r) + 0.7152 * linear(g) + 0.0722 * linear(b);
}

export function contrastRatio(a: Rgb, b: Rgb): number {
  const first = luminance(a);
  const second = luminance(b);
  return (Math.max(first, second) + 0.05) / (Math.min(first, second) + 0.05);
}

export function scaleRgb({ r, g, b }: Rgb, factor: number): Rgb {
  return { r: Math.round(r * factor), g: Math.round(g * factor), b: Math.round(b * factor) };
}

/** Darkens in steps of `step` percent until the colour is dark enough, and never below `floor` percent. */
export function darkenUntil(
  color: Rgb,
  isDarkEnough: (color: Rgb) => boolean,
  step: number,
  floor: number,
): Rgb {
  // Each try scales the original colour, not the last result, so rounding doesn't build up. A
  // colour already dark enough comes back as it is; one that never gets there ends at the last
  // step not under `floor`.
  let darkened = color;
  for (let share = 100 - step; share >= floor && !isDarkEnough(darkened); share -= step) {
    darkened = scaleRgb(color, share / 100);
  }
  return darkened;
}

export function rgbTriplet({ r, g, b }: Rgb): string {
  return `${r}, ${g}, ${b}`;
}

export function rgba(color: Rgb, alpha: number): string {
  return `rgba(${rgbTriplet(color)}, ${alpha})`;
}

export function toHex({ r, g, b }: Rgb): string {
  const digits = [r, g, b].map((channel) => Math.round(channel).toString(16).padStart(2, '0'));
  return `#${digits.join('').toUpperCase()}`;
}

export function parseColor(text: string): Rgba {
  const hex = HEX_COLOR.exec(text.trim())?.[1];
  // Doubles each digit, so `abc` is read as `aabbcc`.
  if (hex) return parseHex(hex.length === 3 ? hex.replace(/./g, '$&$&') : hex);
  // Without a match `r` stays undefined, which the next line turns into an error. The pattern lets
  // `0.4.1` through as an alpha, hence the number check.
  const [, r, g, b, alpha = '1'] = RGB_COLOR.exec(text.trim()) ?? [];
  if (r === undefined || Number.isNaN(Number(alpha))) throw new Error(`Unreadable colour: ${text}`);
  return { r: Number(r), g: Number(g), b: Number(b), a: Number(alpha) };
}

export function composite(top: string | Rgb, bottom: string | Rgb): Rgb {
  const over = toRgba(top);
  const under = toRgba(bottom);
  // `bottom` counts as opaque, so its own alpha has no say and the result is opaque too.
  const mix = (channel: keyof Rgb) => Math.round(over[channel] * over.a + under[channel] * (1 - over.a));
  return { r: mix('r'), g: mix('g'), b: mix('b') };
}

/** The contrast of two possibly translucent colours, as seen over black. */
export function contrast(foreground: string | Rgb, background: string | Rgb): number {
  const ground = composite(background, '#000000');
  return contrastRatio(composite(foreground, ground), ground);
}

function linear(channel: number): number {
  // Undoes the sRGB gamma, as luminance adds up light and not channel values: 128 is half of 255
  // but gives about 0.22.
  const share = channel / 255;
  return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
}

function parseHex(digits: string): Rgba {
  const byte = (index: number) => Number.parseInt(digits.slice(index * 2, index * 2 + 2), 16);
  // Two decimals are kept: `80` is 128, and 128 / 255 rounds to 0.5.
  const a = digits.length === 8 ? Math.round((byte(3) / 255) * 100) / 100 : 1;
  return { r: byte(0), g: byte(1), b: byte(2), a };
}

function toRgba(color: string | Rgb): Rgba {
  return typeof color === 'string' ? parseColor(color) : { ...color, a: 1 };
}
