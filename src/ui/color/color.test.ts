/*
 * Pins the exact output of the colour modules, from parsing and contrast to backdrops, palettes,
 * picture sampling and category chips. The expected values are literal results, so changing a
 * darkening step, a wash or a pixel threshold means working them out again. The pictures are small
 * pixel lists built by hand.
 */
import { describe, expect, test } from 'vitest';
import { AMBIENT_DEFAULT, ambientLayers, mixAmbient, toneAmbient } from './ambient';
import { categoryChipFor } from './category-chips';
import { heroPalette, heroPaletteFromColors } from './hero-palette';
import { dominantFromPixels, extractAmbient } from './pixels';
import { contrast, parseColor, toHex } from './rgb';

const rgb = (r: number, g: number, b: number) => ({ r, g, b });

describe('colour texts', () => {
  test.each([
    [' #abc ', { r: 170, g: 187, b: 204, a: 1 }],
    ['#FFFFFF80', { r: 255, g: 255, b: 255, a: 0.5 }],
    ['RGBA(10,20, 30, 0.4)', { r: 10, g: 20, b: 30, a: 0.4 }],
  ])('"%s" is read', (text, expected) => expect(parseColor(text)).toEqual(expected));

  // Four hex digits fit no accepted length, and `0.4.1` passes the pattern's digits and dots but
  // isn't a number.
  test.each(['hsl(0, 0%, 0%)', '#abcd', 'rgba(1, 2, 3, 0.4.1)'])('"%s" is refused', (text) => {
    expect(() => parseColor(text)).toThrow(`Unreadable colour: ${text}`);
  });

  test('channels are written as two digits', () => expect(toHex(rgb(7, 10.6, 255))).toBe('#070BFF'));

  test('contrast is that of what the eye sees', () => {
    // A clear background over black is black, hence 21 again; clear text leaves only the ground,
    // hence 1.
    expect([contrast('#000', '#FFF'), contrast('#FFF', '#FFFFFF00'), contrast('#FFFFFF00', '#123')]).toEqual([
      21, 21, 1,
    ]);
  });
});

describe('the backdrop', () => {
  test('has three washes by default, darkened for text', () => {
    // Split only before `radial`, since each layer holds commas of its own. The first colour stops
    // at 94 percent (38 becomes 36), the third is dark enough as it is.
    expect(ambientLayers([]).split(/, (?=radial)/)).toEqual([
      'radial-gradient(circle at 8% 0%, rgba(36, 60, 120, 0.9) 0%, rgba(36, 60, 120, 0) 62%)',
      'radial-gradient(circle at 96% 22%, rgba(16, 68, 77, 0.7) 0%, rgba(16, 68, 77, 0) 55%)',
      'radial-gradient(circle at 45% 108%, rgba(60, 48, 136, 0.6) 0%, rgba(60, 48, 136, 0) 58%)',
    ]);
    // White stops at 24 percent and red at 52, as red adds far less luminance.
    expect([rgb(255, 255, 255), rgb(255, 0, 0)].map(toneAmbient)).toEqual([rgb(61, 61, 61), rgb(133, 0, 0)]);
  });

  const [a, b, c, t1, t2] = [rgb(1, 0, 0), rgb(2, 0, 0), rgb(3, 0, 0), rgb(0, 1, 0), rgb(0, 2, 0)];
  test.each([
    ['nothing', [], [], AMBIENT_DEFAULT],
    ['a claim alone', [a], null, [a]],
    ['a tint alone', [], [t1, t2], [t1, t2]],
    ['one of each', [a], [t1], [a, t1, t1]],
    ['one claimed and two of the tint', [a], [t1, t2], [a, t1, t2]],
    ['a full claim and a tint', [a, b, c], [t1, t2], [a, b, t1]],
  ])('mixes %s', (_, claimed, tint, expected) => expect(mixAmbient(claimed, tint)).toEqual(expected));
});

describe('palettes', () => {
  test('a seed always gives the same one', () => {
    // `abc` lands on the fourth hue; the two other ambient ones lie three and five places on,
    // wrapping past the end.
    expect(heroPalette('abc')).toEqual({
      base: rgb(138, 84, 28),
      surface: 'rgb(48, 29, 10)',
      wash: 'linear-gradient(135deg, rgba(138, 84, 28, 0.85) 0%, rgba(48, 29, 10, 0.9) 55%, rgba(7, 11, 15, 1) 100%)',
      ambient: [rgb(138, 84, 28), rgb(60, 48, 136), rgb(38, 64, 128)],
    });
  });

  test('a bright colour is darkened just until it carries light text', () => {
    // Stops at 40 percent of white: 255 * 0.4 = 102.
    expect(heroPaletteFromColors([rgb(255, 255, 255)])?.base).toEqual(rgb(102, 102, 102));
    expect(heroPaletteFromColors([])).toBeNull();
  });

  test('a picture gives its distinct strong hues, heaviest first', () => {
    const pixels = (count: number, ...pixel: number[]) => Array.from({ length: count }, () => pixel).flat();
    // Neither half counts: the first has a chroma of 30, under 48, and the second an alpha of 100,
    // under 128.
    const dull = [...pixels(50, 90, 90, 120, 255), ...pixels(50, 0, 255, 0, 100)];
    const [blue, red, orange, speck] = [
      pixels(20, 0, 0, 255, 255),
      pixels(30, 255, 0, 0, 255),
      pixels(25, 255, 128, 0, 255),
      pixels(1, 0, 255, 0, 255),
    ];
    // Orange outweighs blue but sits about 30 degrees from red, within 36, so it goes. The speck
    // weighs 255 of 19380, under 4 percent.
    expect(extractAmbient([...dull, ...blue, ...red, ...orange, ...speck])).toEqual([
      rgb(255, 0, 0),
      rgb(0, 0, 255),
    ]);
    // Red has 30 pixels and blue 20, equally vivid, so the mean is 60 percent red and 40 percent
    // blue.
    expect(dominantFromPixels([...dull, ...blue, ...red])).toEqual(rgb(153, 0, 102));
    expect([extractAmbient(dull), dominantFromPixels(dull)]).toEqual([[], null]);
  });
});

test.each([
  ['Comédie dramatique', 'comedy'],
  ['Aventure & Action', 'action'],
  ['FANTASTIQUE', 'scifi'],
  ['À la une', 'special'],
  ['Western', undefined],
])('the genre "%s" gets the chip %s', (name, id) => expect(categoryChipFor(name)?.id).toBe(id));
