/*
 * Draws a channel's logo as SVG from nothing but its name and theme. The name is split into a
 * brand and a rest, the brand's hash chooses a design from the theme's list, and dice seeded with
 * the whole name choose the colour and details. Designs paint shapes onto the shared canvas in
 * order, later ones on top, and leave fitting of text to `label`.
 */
import type { Theme } from '@test/stand-ins/offer';
import { cycleThrough, Dice, hashText } from '@test/stand-ins/random';
import { Canvas, mix } from './canvas';
import { capHeightOf, fitLines, type Lettering, widthOf, write } from './lettering';
import { BLACK, WHITE } from './scenes/props';

/**
 * The designs use fixed coordinates laid out around the centre (160, 100), so changing these sizes
 * alone would not rescale them.
 */
const WIDTH = 320;
const HEIGHT = 200;
const COLORS = ['#e5322d', '#1f7ae0', '#f08a00', '#12a672', '#9b4de0', '#e6378c', '#00a5c4'];
const GOLD = '#e3b95f';
/** Unseen on a dark plate, it keeps white letters legible on the salon's white one. */
const EDGE = '#1b2430';

const HEAVY: Lettering = { face: 'heavy', isUpper: true };
const FAST: Lettering = { face: 'heavy', isUpper: true, slant: 0.2 };
const TAG: Lettering = { face: 'plain', isUpper: true, spacing: 0.1 };

/** "Canal+ Sport 360" is the brand "Canal+" and the rest "Sport 360". */
type Name = { whole: string; brand: string; rest: string };
type Design = (canvas: Canvas, name: Name, color: string) => void;

/** An invented logo on a clear ground, to stand on a dark plate. The channels of a brand share a design. */
export function drawLogo(channel: string, theme: Theme): string {
  const [brand = '', ...others] = channel.split(' ');
  // A first word that is too short or too common to be a brand keeps the name whole: "La Mer" gets
  // the brand "La Mer" and an empty rest.
  const isOneName = brand.length < 3 || /^(La|Das|Sky|Toute)$/.test(brand);
  const name = isOneName
    ? { whole: channel, brand: channel, rest: '' }
    : { whole: channel, brand, rest: others.join(' ') };
  const canvas = new Canvas(WIDTH, HEIGHT, new Dice(hashText(channel)));
  // The hash takes the first word even when the name was kept whole, so "La Mer" and "La Vie"
  // share a design within a theme. The colour comes from the channel's own dice and can differ
  // within a brand.
  cycleThrough(DESIGNS[theme], hashText(brand))(canvas, name, canvas.dice.pick(COLORS));
  return canvas.toSvg(channel);
}

const tile: Design = (canvas, { whole }, color) => {
  canvas.rect(
    40,
    40,
    240,
    120,
    canvas.slantwise([0, mix(color, WHITE, 0.15)], [1, mix(color, BLACK, 0.35)]),
    1,
    canvas.dice.pick([6, 26, 60]),
  );
  label(canvas, whole, HEAVY, { y: 100, width: 190, height: 92 });
};

/**
 * The label's box of 124 by 96 has a diagonal of about 157, so its corners stay inside the disc's
 * diameter of 160. Brands of over six characters go to `tile`, which has more room.
 */
const disc: Design = (canvas, name, color) => {
  const { whole, brand } = name;
  if (brand.length > 6) return tile(canvas, name, color);
  canvas.circle(160, 100, 80, canvas.slantwise([0, mix(color, WHITE, 0.25)], [1, mix(color, BLACK, 0.3)]));
  // Three quarters of a ring, clockwise from the top to the left, 8 units outside the disc's edge.
  canvas.stroke('M160 12a88 88 0 1 1-88 88', WHITE, 5);
  label(canvas, whole, HEAVY, { y: 100, width: 124, height: 96 });
};

const stacked: Design = (canvas, name, color) => {
  const { brand, rest } = name;
  if (!rest) return tile(canvas, name, color);
  // A rest of one character would look lost on the wide bar, so it gets a round badge instead.
  if (rest.length === 1) return numbered(canvas, name, color);
  label(canvas, brand, HEAVY, { y: 70, width: 240, height: 72, edge: EDGE });
  canvas.rect(40, 110, 240, 50, color, 1, 6);
  label(canvas, rest, TAG, { y: 135, width: 214, height: 38 });
};

const numbered: Design = (canvas, { brand, rest }, color) => {
  label(
    canvas,
    brand.toLowerCase(),
    { face: 'heavy' },
    { x: 112, y: 98, width: 164, height: 76, edge: EDGE },
  );
  canvas.circle(250, 100, 46, color);
  label(canvas, rest, HEAVY, { x: 250, y: 100, width: 60, height: 66 });
};

const speedy: Design = (canvas, { brand, rest }, color) => {
  label(canvas, brand, FAST, { y: rest ? 70 : 88, width: 256, height: 76, edge: EDGE });
  // With no rest, the bar shrinks from 48 units to a 14-unit underline and moves down to make room
  // for the brand. Its lower edge shifts left by a quarter of its height, in keeping with the
  // slanted letters.
  const [top, height] = rest ? [110, 48] : [128, 14];
  canvas.polygon(
    [
      [42, top],
      [290, top],
      [290 - height / 4, top + height],
      [42 - height / 4, top + height],
    ],
    canvas.slantwise([0, color], [1, mix(color, BLACK, 0.25)]),
  );
  label(canvas, rest, FAST, { y: 134, width: 210, height: 40 });
};

/**
 * Both layouts are centred on y = 100: plate and bar span 34 to 166 with a rest, and 50 to 150
 * without.
 */
const banner: Design = (canvas, { brand, rest }, color) => {
  canvas.rect(44, rest ? 34 : 50, 232, 84, WHITE);
  label(
    canvas,
    brand,
    { face: 'condensedBold', isUpper: true },
    { y: rest ? 76 : 92, width: 204, height: 76, paint: mix(color, BLACK, 0.45) },
  );
  canvas.rect(44, rest ? 118 : 134, 232, rest ? 48 : 16, color);
  label(canvas, rest, TAG, { y: 142, width: 204, height: 36 });
};

const gilded: Design = (canvas, { brand, rest }, color) => {
  const paint = canvas.downwards([0, mix(GOLD, WHITE, 0.6)], [1, GOLD]);
  label(
    canvas,
    brand,
    { face: 'engraved', isUpper: true },
    { y: rest ? 76 : 94, width: 250, height: 70, paint },
  );
  canvas.rect(60, rest ? 116 : 136, 200, 4, mix(color, WHITE, 0.2));
  label(canvas, rest, TAG, { y: 144, width: 230, height: 32 });
};

const playful: Design = (canvas, { brand, rest }) => {
  const lettering: Lettering = { face: 'plump' };
  // A brand 3.2 wide at size 1 gets size 80, fills 256 units and so starts at x = 32.
  const size = Math.min(120, 256 / widthOf(brand, lettering));
  let left = 160 - (size * widthOf(brand, lettering)) / 2;
  const firstColor = canvas.dice.whole(0, COLORS.length);
  for (const [index, letter] of [...brand].entries()) {
    const width = size * widthOf(letter, lettering);
    const paint = mix(cycleThrough(COLORS, firstColor + index), WHITE, 0.22);
    const y = (rest ? 80 : 100) + size * 0.33 + (index % 2 ? 4 : -4);
    // Moving the origin to the letter's middle makes it tilt about its own baseline instead of
    // swinging around the canvas's corner.
    canvas.at(
      left + width / 2,
      y,
      1,
      () => write(canvas, letter, lettering, { x: 0, y: 0, size, paint }),
      index % 2 ? 6 : -6,
    );
    left += width;
  }
  label(canvas, rest, lettering, { y: 150, width: 220, height: 46 });
};

const horizon: Design = (canvas, { whole }, color) => {
  canvas.circle(182, 50, 22, GOLD);
  // Painted after the circle, so the shape stands in front of it.
  canvas.path(
    canvas.dice.pick(['M96 92L142 30L168 66L182 52L224 92Z', 'M96 92Q128 20 164 62Q194 90 224 62V92Z']),
    mix(color, WHITE, 0.15),
  );
  label(
    canvas,
    whole,
    { face: 'heavy', isUpper: true, spacing: 0.06 },
    { y: 136, width: 260, height: 68, edge: EDGE },
  );
};

const equalizer: Design = (canvas, { whole }, color) => {
  // The bars end at x = 99, and the label's box starts at 119.
  for (let bar = 0; bar < 4; bar++) {
    const height = canvas.dice.between(36, 110);
    canvas.rect(30 + bar * 19, 100 - height / 2, 12, height, mix(color, WHITE, bar * 0.15), 1, 6);
  }
  label(
    canvas,
    whole,
    { face: 'poster', isUpper: true, slant: 0.12 },
    { x: 204, y: 100, width: 170, height: 116, edge: EDGE },
  );
};

const signature: Design = (canvas, { brand, rest }, color) => {
  label(
    canvas,
    brand,
    { face: 'script' },
    { y: rest ? 76 : 94, width: 250, height: 90, paint: mix(color, WHITE, 0.35) },
  );
  label(canvas, rest, TAG, { y: 154, width: 220, height: 32 });
};

/**
 * A repeated design is a weight: in `general`, three of the four places lead to `stacked`.
 * Changing a list's length can give existing brands another design.
 */
const DESIGNS: Record<Theme, Design[]> = {
  general: [stacked, stacked, stacked, disc],
  news: [banner],
  sport: [speedy],
  cinema: [gilded, gilded, stacked],
  series: [stacked, signature, disc],
  kids: [playful],
  discovery: [horizon, horizon, stacked],
  music: [equalizer, equalizer, signature],
  adult: [signature],
};

/**
 * `x` and `y` are the centre of the box, not its corner.
 */
type Box = { x?: number; y: number; width: number; height: number; paint?: string; edge?: string };

/** Writes a text as large as its box allows, around the box's centre. */
function label(
  canvas: Canvas,
  text: string,
  lettering: Lettering,
  { x = WIDTH / 2, y, paint = WHITE, edge, ...box }: Box,
): void {
  // An empty text comes back as a single empty line, for which `write` draws nothing, so designs
  // can pass an empty `rest`.
  const { lines, size, lineHeight } = fitLines(text, lettering, { ...box, maxSize: 110 });
  // Centres the block from the top of the first capitals to the last baseline. With size 40,
  // capitals of 0.7, a line height of 0.98 and y = 100, two lines get baselines at 94.4 and 133.6,
  // and the block spans 66.4 to 133.6.
  const first = y + (size * (capHeightOf(lettering) - (lines.length - 1) * lineHeight)) / 2;
  for (const [index, line] of lines.entries())
    write(canvas, line, lettering, { x, y: first + index * lineHeight * size, size, paint, edge });
}
