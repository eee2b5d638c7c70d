/*
 * Draws a work's poster, backdrop and episode stills as SVG text. styleOf() turns the title and
 * genre into a style, stage() paints that style's scene on a new canvas, and the poster then lays
 * shading and words over it. Both steps take their dice from a hash of the title, so the order in
 * which values are drawn is part of the result: an extra draw in the middle changes what follows
 * it.
 */
import type { Work } from '@test/stand-ins/offer';
import { Dice, hashText } from '@test/stand-ins/random';
import { Canvas, mix, type Palette } from './canvas';
import { capHeightOf, fitLines, type Lettering, write } from './lettering';
import { lookOf, OPEN_SKIES } from './looks';
import { WHITE } from './scenes/props';

const HEIGHT = 900;
const POSTER_WIDTH = 600;
const BACKDROP_WIDTH = 1600;
/** What is left of a scene without the sky that its poster keeps for the title. */
const UNDER_SKY_SHARE = 0.62;
const TEXT_WIDTH = 510;
/** How far a scene moves down under a title. */
const TITLE_ROOM = 90;
/** The middle of a title that stands low. The app's marks lie below it, over the small print. */
const LOW_TITLE_Y = 640;

const CREDITS: Lettering = { face: 'condensed', isUpper: true, spacing: 0.12 };
const SMALL_PRINT: Lettering = { face: 'plain', isUpper: true, spacing: 0.16 };

type Subject = Pick<Work, 'title' | 'genre' | 'tagline' | 'director' | 'cast'>;
type Style = ReturnType<typeof styleOf>;

export function drawPoster(work: Subject, kind: 'film' | 'series'): string {
  const style = styleOf(work);
  const { palette, isCheerful } = style;
  // The scene moves down only for a title on top of a poster that isn't cheerful. Cheerful posters
  // also have their title on top, but their scene stays where it is.
  const canvas = stage(style, POSTER_WIDTH, 0, style.isTitleOnTop && !isCheerful ? TITLE_ROOM : 0);
  const small = { x: canvas.middle, paint: WHITE, maxWidth: TEXT_WIDTH };
  const stars = work.cast.slice(0, 3).join('     ');

  if (isCheerful) {
    write(canvas, stars, SMALL_PRINT, { ...small, y: 48, size: 15, paint: palette.dark });
    writeTitle(canvas, work.title, style, 200, 250);
  } else {
    // Shades the scene behind the words, so it has to come after stage() and before the first
    // write(). A stop is offset, colour, opacity: the upper band fades out downwards over 170, the
    // lower one fades in from 490 and ends at 490 + 410 = 900, the full height.
    canvas.rect(0, 0, canvas.width, 170, canvas.downwards([0, palette.dark, 0.6], [1, palette.dark, 0]));
    canvas.rect(0, 490, canvas.width, 410, canvas.downwards([0, palette.dark, 0], [0.55, palette.dark, 0.9]));
    write(canvas, stars, CREDITS, { ...small, y: 54, size: 21 });
    // The tagline takes the end that the title leaves free: 832 under a high title, 104 above a
    // low one.
    write(canvas, work.tagline, SMALL_PRINT, {
      ...small,
      y: style.isTitleOnTop ? 832 : 104,
      size: 16,
      paint: palette.light,
    });
    writeTitle(canvas, work.title, style, style.isTitleOnTop ? 180 : LOW_TITLE_Y, 150);
    const credit = `${kind === 'film' ? 'Un film de' : 'Une série de'} ${work.director}`;
    write(canvas, credit, CREDITS, { ...small, y: 872, size: 17, opacity: 0.7 });
  }
  return canvas.toSvg(work.title);
}

/** The poster's scene, wider and without words: the app writes the title over it. */
export function drawBackdrop(work: Subject): string {
  const style = styleOf(work);
  const shownShare = OPEN_SKIES.has(style.scene) ? UNDER_SKY_SHARE : 1;
  return stage(style, BACKDROP_WIDTH, 0).toSvg(work.title, shownShare);
}

/** One of the genre's scenes in the work's colours, without words: an episode's picture. */
export function drawStill(work: Pick<Subject, 'title' | 'genre'>, number: number): string {
  // The scene depends on the episode number and genre alone, and replaces the one from styleOf(),
  // while the colours stay the work's own. The number is also passed as the take, so that episodes
  // sharing a scene can differ in detail.
  const scene = new Dice(number).pick(lookOf(work.genre).scenes);
  return stage({ ...styleOf(work), scene }, BACKDROP_WIDTH, number).toSvg(work.title);
}

/** The parts of a saga look alike. */
function styleOf({ title, genre }: Pick<Subject, 'title' | 'genre'>) {
  const { scenes, palettes, letterings, isCheerful = false } = lookOf(genre);
  const seed = hashText(title);
  const dice = new Dice(seed);
  // Lettering hangs on the first six characters, so 'Lagoon' and 'Lagoon : Le retour' get the same
  // one within a genre. Scene and palette come from the whole title and may differ.
  const lettering = new Dice(hashText(title.slice(0, 6))).pick(letterings);
  const [scene, palette] = [dice.pick(scenes), dice.pick(palettes)];
  const isTitleOnTop = OPEN_SKIES.has(scene) && dice.chance(0.55);
  return { seed, isCheerful, lettering, scene, palette, isTitleOnTop };
}

/**
 * Starts new dice from the seed, so the scene doesn't depend on how many draws styleOf() made. The
 * fill comes first because a scene moved down by 90 leaves a strip at the top, which then shows
 * the sky colour.
 */
function stage({ seed, scene, palette }: Style, width: number, take: number, drop = 0): Canvas {
  const canvas = new Canvas(width, HEIGHT, new Dice(seed, take));
  canvas.fill(palette.sky);
  canvas.at(0, drop, 1, () => scene(canvas, palette));
  return canvas;
}

function writeTitle(
  canvas: Canvas,
  title: string,
  { lettering, palette, isCheerful }: Style,
  centre: number,
  height: number,
): void {
  const [name = '', subtitle] = title.split(' : ');
  // A subtitle takes 44 from the height of the name: 150 becomes 106.
  const subtitleRoom = subtitle ? 44 : 0;
  const box = { width: TEXT_WIDTH, height: height - subtitleRoom, maxSize: 140 };
  const { lines, size, lineHeight } = fitLines(name, lettering, box);
  const capHeight = capHeightOf(lettering) * size;
  // Finds the first baseline that centres the block. With one line, no subtitle, a capital height
  // of 70 and centre 200, y is 235: the capitals span 165 to 235. Further lines and a subtitle
  // move it up by half the room they need.
  let y = centre - (subtitleRoom + (lines.length - 1) * lineHeight * size - capHeight) / 2;
  const x = canvas.middle;
  // Chosen once before the loop, so that the lines of a title share one paint.
  const paint = titlePaint(canvas, palette, isCheerful);
  for (const line of lines) {
    // The dark copy goes first, shifted by a few units, so that the title painted next leaves it
    // showing as a shadow.
    write(canvas, line, lettering, {
      x: x + (isCheerful ? 3 : 0),
      y: y + (isCheerful ? 6 : 3),
      size,
      paint: palette.dark,
      opacity: isCheerful ? 0.9 : 0.55,
    });
    write(canvas, line, lettering, { x, y, size, paint });
    y += lineHeight * size;
  }
  if (!subtitle) return;
  // The loop has moved y one line past the last baseline, so that step is taken back before adding
  // 44: a last baseline of 300 puts the subtitle at 344.
  const line = { x, y: y - lineHeight * size + subtitleRoom, size: 26, maxWidth: TEXT_WIDTH };
  write(canvas, subtitle, SMALL_PRINT, { ...line, paint: isCheerful ? palette.dark : palette.accent });
}

function titlePaint(canvas: Canvas, { light, accent }: Palette, isCheerful: boolean): string {
  if (isCheerful || canvas.dice.chance(0.45)) return WHITE;
  return canvas.downwards(
    [0.2, mix(light, WHITE, 0.7)],
    [1, canvas.dice.chance(0.5) ? light : mix(accent, light, 0.25)],
  );
}
