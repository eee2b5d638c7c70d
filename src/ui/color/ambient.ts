/*
 * Builds a backdrop as CSS radial gradients from up to three colours. `mixAmbient` picks the list
 * from a claim and a tint, and `ambientLayers` pairs such a list by position with `WASHES`, toning
 * each colour on the way. With no colours at all, both fall back to `AMBIENT_DEFAULT`.
 */
import { darkenUntil, luminance, type Rgb, rgba } from './rgb';

export const AMBIENT_DEFAULT: readonly Rgb[] = [
  { r: 38, g: 64, b: 128 },
  { r: 22, g: 92, b: 104 },
  { r: 60, g: 48, b: 136 },
];

export const AMBIENT_FADE_MS = 1400;

/** Any brighter, and light text would be hard to read over the washes. */
const AMBIENT_MAX_LUMINANCE = 0.05;

const WASHES = [
  { centre: '8% 0%', alpha: 0.9, reach: 62 },
  { centre: '96% 22%', alpha: 0.7, reach: 55 },
  { centre: '45% 108%', alpha: 0.6, reach: 58 },
];

/**
 * Equal colours in the same order give the same text, such as `38.64.128|22.92.104`, so lists can
 * be compared by content.
 */
export function ambientKey(colours: readonly Rgb[]): string {
  return colours.map(({ r, g, b }) => `${r}.${g}.${b}`).join('|');
}

export function toneAmbient(colour: Rgb): Rgb {
  return darkenUntil(colour, (toned) => luminance(toned) <= AMBIENT_MAX_LUMINANCE, 2, 4);
}

export function ambientLayers(colours: readonly Rgb[]): string {
  const shown = colours.length > 0 ? colours : AMBIENT_DEFAULT;
  return WASHES.flatMap(({ centre, alpha, reach }, index) => {
    const colour = shown[index];
    // A short list just draws fewer washes; a fourth colour is never reached.
    if (!colour) return [];
    const toned = toneAmbient(colour);
    return `radial-gradient(circle at ${centre}, ${rgba(toned, alpha)} 0%, ${rgba(toned, 0)} ${reach}%)`;
  }).join(', ');
}

/** What a screen claims comes first; the season's tint keeps at least the last wash. */
export function mixAmbient(claimed: readonly Rgb[] | null, tint: readonly Rgb[] | null): readonly Rgb[] {
  const [first, second] = claimed ?? [];
  const [firstTint, secondTint] = tint ?? [];
  if (!tint || !firstTint) return claimed && first ? claimed : AMBIENT_DEFAULT;
  if (!first) return tint;
  return second ? [first, second, firstTint] : [first, firstTint, secondTint ?? firstTint];
}
