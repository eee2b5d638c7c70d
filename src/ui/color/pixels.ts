/*
 * Finds the colours that stand out in raw RGBA pixels. Both exports go through `forEachColourful`,
 * which drops see-through and greyish pixels, and weigh each remaining one by its chroma, so vivid
 * pixels count for more. `dominantFromPixels` averages them all into one colour, while
 * `extractAmbient` averages per slice of the hue circle and keeps the slices that differ enough.
 */
import { sumBy } from '@/core/base';
import type { Rgb } from './rgb';

/** RGBA bytes, four per pixel. */
type Pixels = ArrayLike<number>;
type WeightedSum = { r: number; g: number; b: number; weight: number };

const MIN_ALPHA = 128;
const MIN_CHROMA = 48;
const HUE_BUCKETS = 12;
const MIN_BUCKET_SHARE = 0.04;
const MIN_HUE_DISTANCE = 36;

/** The strongest distinct hues of a picture, heaviest first. */
export function extractAmbient(pixels: Pixels, count = 3): Rgb[] {
  const buckets = Array.from({ length: HUE_BUCKETS }, emptySum);
  forEachColourful(pixels, (colour, chroma) => {
    const bucket = buckets[Math.floor(hueOf(colour) / (360 / HUE_BUCKETS)) % HUE_BUCKETS];
    if (bucket) add(bucket, colour, chroma);
  });
  const total = sumBy(buckets, (bucket) => bucket.weight);
  // With no colourful pixel the total is 0 and the share test alone would pass; `weight > 0` keeps
  // `meanOf` from dividing by zero.
  const means = buckets
    .filter(({ weight }) => weight > 0 && weight >= total * MIN_BUCKET_SHARE)
    .sort((a, b) => b.weight - a.weight)
    .map(meanOf);
  const taken: Rgb[] = [];
  // Heaviest first, so of two close hues the heavier stays. Neighbouring buckets can hold nearly
  // the same hue on either side of their border.
  for (const mean of means) {
    if (taken.every((other) => hueDistance(mean, other) > MIN_HUE_DISTANCE)) taken.push(mean);
  }
  return taken.slice(0, count);
}

export function dominantFromPixels(pixels: Pixels): Rgb | null {
  const sum = emptySum();
  forEachColourful(pixels, (colour, chroma) => add(sum, colour, chroma));
  return sum.weight > 0 ? meanOf(sum) : null;
}

function forEachColourful(pixels: Pixels, visit: (colour: Rgb, chroma: number) => void): void {
  // Stops before a trailing pixel with fewer than four bytes.
  for (let at = 0; at + 3 < pixels.length; at += 4) {
    if ((pixels[at + 3] ?? 0) < MIN_ALPHA) continue;
    const colour = { r: pixels[at] ?? 0, g: pixels[at + 1] ?? 0, b: pixels[at + 2] ?? 0 };
    const chroma = chromaOf(colour);
    if (chroma >= MIN_CHROMA) visit(colour, chroma);
  }
}

function chromaOf({ r, g, b }: Rgb): number {
  return Math.max(r, g, b) - Math.min(r, g, b);
}

function hueOf(colour: Rgb): number {
  const { r, g, b } = colour;
  const chroma = chromaOf(colour);
  if (chroma === 0) return 0;
  const largest = Math.max(r, g, b);
  // Between red and blue the value is negative: (255, 0, 128) gives about -30, turned into 330.
  if (largest === r) return (((g - b) / chroma) * 60 + 360) % 360;
  return largest === g ? ((b - r) / chroma + 2) * 60 : ((r - g) / chroma + 4) * 60;
}

function hueDistance(a: Rgb, b: Rgb): number {
  const distance = Math.abs(hueOf(a) - hueOf(b));
  // The short way round the circle: 350 and 10 are 20 apart, not 340.
  return Math.min(distance, 360 - distance);
}

function emptySum(): WeightedSum {
  return { r: 0, g: 0, b: 0, weight: 0 };
}

function add(sum: WeightedSum, { r, g, b }: Rgb, weight: number): void {
  sum.r += r * weight;
  sum.g += g * weight;
  sum.b += b * weight;
  sum.weight += weight;
}

function meanOf({ r, g, b, weight }: WeightedSum): Rgb {
  return { r: Math.round(r / weight), g: Math.round(g / weight), b: Math.round(b / weight) };
}
