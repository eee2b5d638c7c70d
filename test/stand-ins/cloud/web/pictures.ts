/*
 * Gives each picture an address and draws the SVG when that address is asked for. `pictureUrl`
 * puts the format, the motif and a hash of the name into the path; `pictureAt` reads them back and
 * seeds the dice with the hash, so no picture has to be stored.
 */
import { Dice, hashText } from '@test/stand-ins/random';
import { LANDSCAPES } from './landscapes';
import { PRODUCTS } from './products';
import { STAGES } from './stages';
import { disc, glow, gradient, hsl, placed, rect, shape, svgDocument } from './svg';

export const PICTURES_HOST = 'images.ivro.example';

export type Product = keyof typeof PRODUCTS;
export type Motif = keyof typeof LANDSCAPES | keyof typeof STAGES | Product;

/** "wide" is 16:9. "packshot" shows a product on a light square, as shops do. */
type Format = 'wide' | 'packshot';

/**
 * A map and not a plain object, as the motif comes from a path: a word like "constructor" finds
 * nothing here.
 */
const SCENES = new Map<string, (dice: Dice) => string[]>(Object.entries({ ...LANDSCAPES, ...STAGES }));
const PRODUCT_PARTS = new Map(Object.entries(PRODUCTS));

/** The same name always gives the same light and colours. */
export function pictureUrl(motif: Motif, name: string, format: Format = 'wide'): string {
  return `https://${PICTURES_HOST}/images/${format}/${motif}/${hashText(name)}.svg`;
}

export function pictureAt(path: string): string | undefined {
  // A path that doesn't match leaves the motif empty, so both lookups fail and the result is
  // undefined.
  const [, format, motif = '', seed] = /^\/images\/(wide|packshot)\/(\w+)\/(\d+)\.svg$/.exec(path) ?? [];
  const dice = new Dice(Number(seed));
  const scene = SCENES.get(motif);
  // Scenes ignore the format and come out wide even as a packshot.
  if (scene) return svgDocument(640, 360, scene(dice));
  const product = PRODUCT_PARTS.get(motif);
  if (!product) return undefined;

  // The range runs past a full turn to take in the reds: 380 is the same angle as 20.
  const hue = dice.whole(160, 380);
  // Products refer to this gradient by its id, so both formats below must include it.
  const accent = gradient('accent', hsl(hue + 45, 90, 66), hsl(hue, 75, 48));
  if (format === 'packshot') {
    return svgDocument(320, 320, [
      accent,
      rect(0, 0, 320, 320, '#f4f5f8'),
      placed(160, 160, 1.35, ...product),
    ]);
  }
  return svgDocument(640, 360, [
    accent,
    gradient('studio', hsl(hue + 20, 62, 80), hsl(hue, 48, 52)) + rect(0, 0, 640, 360, 'url(#studio)'),
    disc(70, 330, 150, '#fff', 0.1) + disc(590, 30, 120, '#fff', 0.14) + glow(320, 170, 230, '#fff'),
    shape('M200 322a120 9 0 1 0 240 0a120 9 0 1 0-240 0', '#140f38', 0.2),
    placed(320, 172, 1.4, ...product),
  ]);
}
