/*
 * Paints the reusable pieces of a picture, from skies and suns to people and beams of light, in a
 * space 900 units high where y grows downwards. Each function takes the canvas, which carries the
 * width and the dice, and works through its drawing calls. A scene therefore stacks the pieces
 * from back to front by the order in which it calls them. The random sizes and places come from
 * the one set of dice on the canvas, so an extra or moved draw changes what later pieces get.
 */
import { type Canvas, mix, type Palette, type Point } from '@test/stand-ins/art/canvas';

/** A scene fills a canvas 900 high and of any width, with its subject in the middle and room above and below. */
export type Scene = (canvas: Canvas, palette: Palette) => void;

export const WHITE = '#ffffff';
export const BLACK = '#000000';

/**
 * COAT, DRESS and HAT share one frame: the origin is on the ground between the feet and a person
 * is about 100 units tall, which is why figure scales by height / 100.
 */
const COAT =
  'M-3-86H3L4-83L12-80Q15-78 15-72L17-47L13-45L11-63L14-30L8-31L7-3L11 0H3L1-32H-1L-4 0H-12L-8-3L-8-31L-15-29L-11-63L-13-45L-17-47L-15-72Q-15-78-12-80L-4-83Z';
const DRESS =
  'M-6-95Q-11-82-8-79Q-11-77-12-70L-14-47L-11-46L-8-66L-6-58L-17-27L-6-28L-5 0H-1L-1-28H2L3 0H7L6-28L13-29L6-58L8-66L11-46L14-47L12-72Q11-79 6-81L6-95Z';
const HAT = 'M-13-95Q0-92 13-95L7-97L5-104Q0-102-5-104L-7-97Z';

/**
 * Stops are fractions of the full 900. A horizon at 620 puts light at 0.69 and haze at 58 % of
 * that, 0.40.
 */
export function sky(canvas: Canvas, { sky, haze, light }: Palette, horizon: number): void {
  canvas.fill(canvas.downwards([0, sky], [(horizon / 900) * 0.58, haze], [horizon / 900, light]));
}

/**
 * The glow goes first so that the disc lies over it. It reaches 3.4 radii, so a sun of radius 100
 * needs 340 units around it.
 */
export function sun(canvas: Canvas, x: number, y: number, radius: number, { light }: Palette): void {
  canvas.glow(x, y, radius * 3.4, light, 0.9);
  canvas.circle(x, y, radius, canvas.downwards([0, mix(light, WHITE, 0.85)], [1, mix(light, WHITE, 0.25)]));
}

export function stars(canvas: Canvas, count: number, lowest: number): void {
  const { dice, width } = canvas;
  // The count is meant for a width of 600 and grows with the canvas: 30 on a width of 1200 gives
  // 60 stars. A fraction rounds up.
  for (let star = 0; star < (count * width) / 600; star++) {
    canvas.circle(
      dice.between(0, width),
      dice.between(0, lowest),
      dice.between(0.6, 1.9),
      WHITE,
      dice.between(0.2, 0.9),
    );
  }
}

export function clouds(canvas: Canvas, top: number, bottom: number, color: string): void {
  const { dice, width } = canvas;
  for (let cloud = 0; cloud < width / 70; cloud++) {
    canvas.ellipse(
      dice.between(0, width),
      dice.between(top, bottom),
      dice.between(70, 190),
      dice.between(3, 9),
      color,
      dice.between(0.12, 0.35),
    );
  }
}

export function birds(canvas: Canvas, x: number, y: number, color: string): void {
  const { dice } = canvas;
  for (let bird = 0; bird < 6; bird++) {
    // The outline is drawn around 0, 0 and relies on canvas.at to place it, so it must be painted
    // inside that callback.
    const wings = () => canvas.path('M-12-4Q-5-7 0 0Q5-8 13-6Q5-4 0 3Q-5-3-12-4Z', color, 0.85);
    canvas.at(
      x + dice.between(-80, 80),
      y + dice.between(-50, 50),
      dice.between(0.5, 1.1),
      wings,
      dice.between(-20, 20),
    );
  }
}

/** A broken line across the canvas, made by halving. `lift` shapes it: the height to add at a distance from the middle. */
export function ridge(
  canvas: Canvas,
  y: number,
  roughness: number,
  paint: string,
  lift = (_distance: number) => 0,
): void {
  const { dice, width, middle } = canvas;
  // One height for about every 200 units, plus one to close the last span. A width of 600 starts
  // with 4 heights, and the four passes make 7, 13, 25 and 49. The division by heights.length - 1
  // below needs at least two, which a width of 100 already gives.
  let heights = Array.from({ length: Math.round(width / 200) + 1 }, () =>
    dice.between(-roughness, roughness),
  );
  for (let pass = 1; pass <= 4; pass++) {
    // Keeps each height and adds the average of it and its neighbour, moved by a shrinking amount:
    // with a roughness of 40, up to 21 in the first pass and 3 in the fourth. The last height has
    // no neighbour. The test is for undefined because a height of 0 is valid.
    heights = heights.flatMap((height, index, all) => {
      const next = all[index + 1];
      return next === undefined
        ? [height]
        : [height, (height + next) / 2 + dice.between(-roughness, roughness) / 1.9 ** pass];
    });
  }
  const points = heights.map((height, index): Point => {
    const x = (index * width) / (heights.length - 1);
    // y grows downwards, so lift is subtracted to raise the line.
    return [x, y + height - lift(Math.abs(x - middle))];
  });
  canvas.polygon([...points, [width, 900], [0, 900]], paint);
}

export function hill(canvas: Canvas, y: number, swell: number, paint: string): void {
  const { width } = canvas;
  canvas.path(
    `M0 ${y}C${width * 0.3} ${y - swell} ${width * 0.6} ${y + swell} ${width} ${y - swell / 3}V900H0Z`,
    paint,
  );
}

/**
 * Each side has six tiers of two points at the same level, wide then narrow, which makes the
 * notches. At a height of 100 the lowest tier goes from 24 to 9.6 units off the trunk, 6.25 above
 * y. The left side is reversed so that the outline climbs back to the top without crossing itself.
 * The lower tip lies a full height below y, so ground painted later has to cover it.
 */
export function pine(canvas: Canvas, x: number, y: number, height: number, color: string): void {
  const side = (sign: number) =>
    Array.from({ length: 12 }, (_, step): Point => {
      const tier = Math.floor(step / 2) + 1;
      return [x + sign * height * tier * (step % 2 ? 0.016 : 0.04), y - height + (height * tier) / 6.4];
    });
  canvas.polygon([[x, y - height], ...side(1), [x, y + height], ...side(-1).reverse()], color);
}

export function figure(
  canvas: Canvas,
  x: number,
  y: number,
  height: number,
  color: string,
  dress?: 'coat' | 'dress' | 'hat',
): void {
  // The dice are rolled only when no dress is given, and that roll can't give a hat. A hat is worn
  // with the coat, since the path below falls back to COAT.
  const worn = dress ?? canvas.dice.pick(['coat', 'dress'] as const);
  canvas.at(x, y, height / 100, () => {
    canvas.ellipse(0, -92, 5.6, 7, color);
    canvas.path(worn === 'dress' ? DRESS : COAT, color);
    if (worn === 'hat') canvas.path(HAT, color);
  });
}

/** Rays from a point, every other one lit. */
export function rays(
  canvas: Canvas,
  x: number,
  y: number,
  count: number,
  color: string,
  opacity: number,
): void {
  // Takes an angle in whole turns, so 0.25 is a quarter. With 12 rays, each lit wedge and each gap
  // after it spans 15 degrees.
  const end = (turns: number): Point => [
    x + 2000 * Math.cos(turns * 2 * Math.PI),
    y + 2000 * Math.sin(turns * 2 * Math.PI),
  ];
  for (let ray = 0; ray < count; ray++)
    canvas.polygon([[x, y], end(ray / count), end((ray + 0.5) / count)], color, opacity);
}
