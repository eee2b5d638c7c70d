/*
 * Draws scenes for shows as lists of SVG fragments in one fixed coordinate space. Each stage makes
 * its random choices with the given Dice, then returns its parts from back to front, since SVG
 * paints later elements over earlier ones. The helpers below the table supply what several stages
 * share: the lit hall, the lamps, a standing figure and the audience. Dice calls happen in the
 * order the parts are listed, so moving a part can change the draws the others get.
 */
import type { Dice } from '@test/stand-ins/random';
import { disc, glow, gradient, hsl, placed, rect, repeat, shape, stroke } from './svg';

/**
 * One dark colour for figures, furniture and audience, so that overlapping strokes and discs merge
 * into a single silhouette.
 */
const SHADOW = '#0a0714';

/** Places of shows, 640 by 360. */
export const STAGES = {
  concert(dice: Dice) {
    const hue = dice.whole(180, 380);
    // Uses the performer's own coordinates, with the feet near 0 and y negative upwards. It lines
    // up only if placed with the same x, y and scale as the player.
    const guitar = stroke('M-14-52L40-78', SHADOW, 4) + disc(-12, -52, 13, SHADOW);
    return [
      hall(hue),
      beams(dice, hue),
      rect(0, 252, 640, 108, hsl(hue, 50, 10)),
      performer(320, 254, 1.15),
      stroke('M346 254V150l-10-6', SHADOW, 2.5),
      ...[200, 440].map((x) => performer(x, 254, 0.9) + placed(x, 254, 0.9, guitar)),
      crowd(dice),
    ];
  },
  comedy(dice: Dice) {
    const hue = dice.pick([12, 205, 275, 340]);
    // Fourteen bricks a row, every odd row moved left by half a step. Brick 15 is column 1 of row
    // 1, so x is 50 - 25 = 25 and y is 22. The 196 bricks make 14 rows, 308 high, which reaches
    // just behind the floor at 304.
    const brick = (i: number) =>
      rect(
        (i % 14) * 50 - (Math.floor(i / 14) % 2) * 25,
        Math.floor(i / 14) * 22,
        47,
        19,
        hsl(hue, 42, dice.whole(17, 26)),
        2,
      );
    return [
      rect(0, 0, 640, 360, hsl(hue, 35, 9)),
      repeat(196, brick),
      glow(320, 170, 240, '#ffb870'),
      disc(320, 170, 118, '#ffe2b0', 0.4),
      rect(0, 304, 640, 56, SHADOW),
      stroke('M290 304V150M268 304h44M290 150l14-20', SHADOW, 5),
      disc(308, 123, 11, SHADOW),
      stroke('M345 226h48M352 228l-10 76M386 228l10 76M348 272h42', SHADOW, 6),
      rect(362, 200, 10, 23, '#bfe6ff', 3),
    ];
  },
  // The ropes come after the two boxers, so the front side that Z closes runs across them. Ropes
  // lie 26 apart in front and 20 at the back, which gives the depth.
  ring(dice: Dice) {
    const hue = dice.pick([220, 265, 350]);
    return [
      hall(hue),
      beams(dice, hue),
      shape('M170 232H470L540 290H100Z', '#e7eaf2') + rect(100, 290, 440, 40, hsl(hue, 60, 24)),
      performer(280, 264, 1.15),
      performer(368, 264, 1.05),
      repeat(3, (i) =>
        stroke(`M104 ${208 + i * 26}L172 ${172 + i * 20}H468L536 ${208 + i * 26}Z`, '#e8384a', 3),
      ),
      stroke('M104 196V292M536 196V292M172 164V232M468 164V232', SHADOW, 8),
      crowd(dice),
    ];
  },
  theatre(dice: Dice) {
    // Folds are 30 apart but 32 wide at the top, so no gap shows. The hem moves only 14 a fold,
    // which gathers the curtain towards the side.
    const fold = (i: number) =>
      shape(`M${i * 30} 0h32Q${i * 26 + 30} 190 ${i * 14 + 26} 300h-28Z`, i % 2 ? '#8f1428' : '#b81f35');
    // Only the left half is drawn. The scene reuses it under a transform that takes x to 640 - x.
    const curtain = repeat(7, fold);
    const dancer =
      stroke('M0-62V0M0-62L48-84M0-98L-26-122L-30-146M0-98L38-114', SHADOW, 6) +
      stroke('M0-98V-68', SHADOW, 14);
    return [
      hall(dice.whole(190, 290)),
      shape('M300 0h40L420 290H220Z', '#fff3d6', 0.25),
      rect(0, 276, 640, 84, '#4a2a1c'),
      shape('M220 288a100 11 0 1 0 200 0a100 11 0 1 0-200 0', '#ffe2b0', 0.55),
      placed(320, 288, 1, dancer, disc(-1, -117, 9, SHADOW), shape('M-34-58Q0-84 34-70Q0-52-34-58', '#fff')),
      `${curtain}<g transform="translate(640 0) scale(-1 1)">${curtain}</g>`,
      repeat(
        8,
        (i) =>
          shape(`M${i * 80} 0v26q40 36 80 0V0Z`, '#76101f') +
          stroke(`M${i * 80} 26q40 36 80 0`, '#e5b454', 3),
      ),
      repeat(13, (i) => rect(i * 52 - 12, 326, 46, 50, '#2a0810', 16)),
    ];
  },
  festival(dice: Dice) {
    const hue = dice.whole(230, 330);
    const cabin = (i: number) => {
      // Twelve cabins, 30 degrees apart on a rim of radius 112. As y grows downwards, cabin 3 is
      // at the bottom, near (320, 272).
      const [x, y] = [320 + 112 * Math.cos((i * Math.PI) / 6), 160 + 112 * Math.sin((i * Math.PI) / 6)];
      return stroke(`M320 160L${x} ${y}`, '#fff', 1.4, 0.6) + rect(x - 9, y, 18, 16, hsl(i * 60, 90, 68), 5);
    };
    const tent =
      shape('M0-86Q20-48 70-36V30H-70V-36Q-20-48 0-86', '#f6ead6') +
      shape('M0-86Q8-48 22-36V30H-22V-36Q-8-48 0-86', '#d8394a');
    // Sixteen sparks at 22.5 degrees fill the circle. The x position doubles as the hue, so 500
    // wraps to 140.
    const firework = (x: number, y: number) =>
      repeat(
        16,
        (i) =>
          `<g transform="translate(${x} ${y}) rotate(${i * 22.5})">${stroke('M16 0H44', hsl(x, 95, 75), 2)}</g>`,
      );
    return [
      gradient('sky', hsl(hue, 60, 14), hsl(hue + 40, 60, 42), '#ffb066') + rect(0, 0, 640, 360, 'url(#sky)'),
      firework(dice.whole(70, 140), 80) + firework(dice.whole(500, 570), 66),
      stroke('M208 160a112 112 0 1 0 224 0a112 112 0 1 0-224 0M265 340L320 160L375 340', '#fff', 4, 0.85),
      repeat(12, cabin),
      placed(110, 300, 1, tent) + placed(535, 305, 0.85, tent),
      crowd(dice),
    ];
  },
};

/**
 * The gradient's id is fixed, so a document can hold only one hall.
 */
function hall(hue: number): string {
  const walls = gradient('hall', hsl(hue, 65, 9), hsl(hue, 65, 28)) + rect(0, 0, 640, 360, 'url(#hall)');
  return walls + glow(320, 190, 250, hsl(hue + 35, 100, 68));
}

function beams(dice: Dice, hue: number): string {
  return repeat(7, (i) => {
    const [x, color] = [50 + i * 90, hsl(hue + (i % 2) * 70, 100, 78)];
    // The random offset sets the left corner of a foot 90 wide, so the beam's middle leans between
    // -145 and 155 from its lamp.
    return (
      shape(`M${x} 18L${x + dice.whole(-190, 110)} 300h90Z`, color, 0.2) +
      glow(x, 18, 30, color) +
      disc(x, 18, 6, '#fff')
    );
  });
}

/**
 * The point (x, y) lies between the feet, and the raised hand reaches 122 units above it before
 * scaling.
 */
function performer(x: number, y: number, scale: number): string {
  const limbs = stroke('M-5-50L-14-3M5-50L15-3M-11-84L-26-98L-30-122M11-84L27-68L17-56', SHADOW, 9);
  return placed(x, y, scale, limbs, rect(-13, -91, 26, 48, SHADOW, 8), disc(0, -103, 10, SHADOW));
}

/**
 * Goes last in a scene, as the foreground. Bodies end at 376 or lower, past the edge at 360, so no
 * feet show.
 */
function crowd(dice: Dice): string {
  return repeat(27, (i) => {
    const [x, y] = [i * 25 + dice.whole(-6, 6), dice.whole(316, 336)];
    const arm = dice.chance(0.45)
      ? stroke(`M${x + 12} ${y + 16}l${dice.whole(-4, 14)} -${dice.whole(38, 54)}`, SHADOW, 6)
      : '';
    return disc(x, y, 11, SHADOW) + rect(x - 20, y + 10, 40, 50, SHADOW, 12) + arm;
  });
}
