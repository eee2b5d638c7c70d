/*
 * Checks the reading of single words as tags, the spacing of superscripts, and the upper-casing
 * that the tag lookup rests on.
 */
import { expect, test } from 'vitest';
import { unsuperscript } from './superscript';
import { classifyToken, normalizeToken } from './tokens';

// Superscripts are not decoded here: "ᴺᴱᵂ" is noise as it stands. The null rows hold near misses,
// such as "B12" beside the backup tag "B2".
test.each([
  [['(FHD)', '{FHD}', '((FHD]', '1080p', '1080i', 'FHD+'], { type: 'quality', value: 'FHD' }],
  [['HDR', '720'], { type: 'quality', value: 'HD' }],
  [['UHD', '2160', '(4K+)'], { type: 'quality', value: '4K' }],
  [['x265', 'HEVC'], { type: 'codec', value: 'HEVC' }],
  [['h.264'], { type: 'codec', value: 'H264' }],
  [['vostfr', 'VOST-FR'], { type: 'audio', value: 'VOSTFR' }],
  [['FRENCH'], { type: 'audio', value: 'VF' }],
  [['TRUEFRENCH'], { type: 'audio', value: 'VFF' }],
  [['B2', 'BK12', 'ALT', 'ALT3', 'BACKUP2', 'back-up', 'SECOURS'], { type: 'backup' }],
  [['MULTISUB', 'MULTI-SUBS'], { type: 'subs', value: 'multi' }],
  [['60fps'], { type: 'noise', value: '60FPS' }],
  [['***'], { type: 'noise', value: '***' }],
  [['ᴺᴱᵂ'], { type: 'noise', value: 'ᴺᴱᵂ' }],
  [['()', '', 'B12', '120FPS', 'PLUS', 'TF1HD', 'HDTV', 'M6+', 'constructor'], null],
])('%j are read as %j', (words, expected) => {
  // The word is passed as the message, so a failure tells which spelling of the row broke.
  for (const word of words) expect(classifyToken(word), word).toEqual(expected);
});

test.each([
  ['TF1ᴴᴰ', 'TF1 HD'],
  ['ᴴᴰTF1', 'HD TF1'],
  ['ᴴᴰ ᶠᴴᴰ', 'HD FHD'],
  ['M6⁺¹ ⁴ᴷ', 'M6 +1 4K'],
  ['Ciné+', 'Ciné+'],
])('superscripts in %s become words of their own', (text, expected) => {
  expect(unsuperscript(text)).toBe(expected);
});

// Covers letters whose upper case is longer, "straße" becoming "STRASSE", and letters outside the
// basic plane.
test.each(['Télé-hd', 'straße', 'ſd', 'ᴺᴱᵂ', 'ως', '𐐨a😀'])(
  '"%s" is upper-cased as the standard does',
  (word) => {
    expect(normalizeToken(word)).toBe(word.toUpperCase());
  },
);
