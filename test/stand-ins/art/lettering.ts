import { readFileSync } from 'node:fs';
import opentype, { type Font, type PathCommand } from 'opentype.js';
import type { Canvas } from './canvas';

const FACES = {
  poster: ['anton', '400-normal'],
  condensed: ['oswald', '300-normal'],
  condensedBold: ['oswald', '600-normal'],
  engraved: ['cinzel', '700-normal'],
  serif: ['playfair-display', '600-normal'],
  serifItalic: ['playfair-display', '500-italic'],
  serifBlack: ['playfair-display', '900-normal'],
  plump: ['lilita-one', '400-normal'],
  wide: ['michroma', '400-normal'],
  script: ['pacifico', '400-normal'],
  light: ['outfit', '300-normal'],
  plain: ['outfit', '500-normal'],
  heavy: ['outfit', '800-normal'],
} as const;

export type Lettering = {
  face: keyof typeof FACES;
  isUpper?: boolean;
  /** Added between letters, as a share of the size. */
  spacing?: number;
  /** How far letters lean to the right, as a share of their height. */
  slant?: number;
};

const fonts = new Map<string, Font>();

/** The width of a line at size 1. */
export function widthOf(text: string, lettering: Lettering): number {
  return layOut(text, lettering).width;
}

/** The height of capitals at size 1. */
export function capHeightOf({ face }: Lettering): number {
  const font = fontOf(face);
  return font.charToGlyph('H').getBoundingBox().y2 / font.unitsPerEm;
}

export type Line = {
  x: number;
  y: number;
  size: number;
  paint: string;
  maxWidth?: number;
  opacity?: number;
  /** The colour of a line around the letters. */
  edge?: string;
};

/** Draws a line as outlines, centred on `x`, with its baseline at `y`; smaller if it would be too wide. */
export function write(canvas: Canvas, text: string, lettering: Lettering, line: Line): void {
  const { glyphs, width } = layOut(text, lettering);
  if (glyphs.length === 0) return;
  const size = Math.min(line.size, (line.maxWidth ?? Number.POSITIVE_INFINITY) / width);
  const slant = lettering.slant ?? 0;
  const left = line.x - (size * (width + slant * 0.7)) / 2;
  const point = (x: number, y: number) => `${(left + x - y * slant).toFixed(1)} ${(line.y + y).toFixed(1)}`;
  const outline = glyphs.flatMap(({ glyph, x }) =>
    glyph.getPath(x * size, 0, size).commands.map((command) => pathText(command, point)),
  );
  if (line.edge) canvas.stroke(outline.join(''), line.edge, 5);
  canvas.path(outline.join(''), line.paint, line.opacity);
}

/** The way to break a text that lets it be written largest in a box. */
export function fitLines(
  text: string,
  lettering: Lettering,
  box: { width: number; height: number; maxSize: number },
) {
  const lineHeight = capHeightOf(lettering) * (lettering.isUpper ? 1.4 : 1.45);
  let best = { lines: [text], size: 0, lineHeight };
  // Punctuation and a last number stay with the word before it.
  for (const lines of waysToBreak(text.split(/ (?![!?:]|\d+$)/), 3)) {
    const widest = Math.max(...lines.map((line) => widthOf(line, lettering)));
    const size = Math.min(box.maxSize, box.width / widest, box.height / (lines.length * lineHeight));
    const gainNeeded = lines.length > best.lines.length ? 1.15 : 1;
    if (size > best.size * gainNeeded) best = { lines, size, lineHeight };
  }
  return best;
}

function waysToBreak(words: string[], maxLines: number): string[][] {
  const ways = [[words.join(' ')]];
  for (let cut = 1; maxLines > 1 && cut < words.length; cut++) {
    const first = words.slice(0, cut).join(' ');
    ways.push(...waysToBreak(words.slice(cut), maxLines - 1).map((rest) => [first, ...rest]));
  }
  return ways.sort((a, b) => a.length - b.length);
}

function layOut(text: string, { face, isUpper, spacing = 0 }: Lettering) {
  const font = fontOf(face);
  let end = 0;
  const glyphs = Array.from(isUpper ? text.toUpperCase() : text, (letter) => font.charToGlyph(letter)).map(
    (glyph, index, all) => {
      const next = all[index + 1];
      const x = end;
      end +=
        ((glyph.advanceWidth ?? 0) + (next ? font.getKerningValue(glyph, next) : 0)) / font.unitsPerEm +
        (next ? spacing : 0);
      return { glyph, x };
    },
  );
  return { glyphs, width: end };
}

function pathText(command: PathCommand, point: (x: number, y: number) => string): string {
  switch (command.type) {
    case 'Z':
      return 'Z';
    case 'Q':
      return `Q${point(command.x1, command.y1)} ${point(command.x, command.y)}`;
    case 'C':
      return `C${point(command.x1, command.y1)} ${point(command.x2, command.y2)} ${point(command.x, command.y)}`;
    default:
      return command.type + point(command.x, command.y);
  }
}

function fontOf(face: Lettering['face']): Font {
  const [family, style] = FACES[face];
  const font =
    fonts.get(face) ??
    opentype.parse(
      // From the project's root, where every command runs: benches run this file from a bundle.
      new Uint8Array(readFileSync(`node_modules/@fontsource/${family}/files/${family}-latin-${style}.woff`))
        .buffer,
    );
  fonts.set(face, font);
  return font;
}
