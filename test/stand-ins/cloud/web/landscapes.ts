/*
 * Paints scenes of 640 by 360 as lists of SVG fragments, in which later fragments cover earlier
 * ones. Each scene takes its variation from the dice it is given, so adding, removing or moving a
 * draw changes what every later draw in that scene yields. The helpers below draw one element
 * each, many around an origin of their own that `placed` then moves and scales. Sizes and
 * positions follow a rough perspective: what is nearer sits lower and is larger.
 */
import type { Dice } from '@test/stand-ins/random';
import { disc, glow, gradient, placed, rect, repeat, shape, stroke } from './svg';

/** The colours of one hour of the day; `far`, `mid` and `near` are the planes of the land. */
type Light = { sky: string[]; sun: string; far: string; mid: string; near: string };

const DAWN: Light = {
  sky: ['#3d4a8f', '#d9789a', '#ffd0a1'],
  sun: '#fff3d6',
  far: '#9a74a8',
  mid: '#5b4b86',
  near: '#272550',
};
const DAY: Light = {
  sky: ['#2f86d1', '#8ccbee', '#e8f6f2'],
  sun: '#fffbe6',
  far: '#86b3cf',
  mid: '#437fa3',
  near: '#1b4560',
};
const DUSK: Light = {
  sky: ['#35205e', '#d4505a', '#ffb45e'],
  sun: '#ffe9a8',
  far: '#a8486a',
  mid: '#642c5c',
  near: '#26153a',
};
const GOLD: Light = {
  sky: ['#2a7f8e', '#9fd0b5', '#fbe7a9'],
  sun: '#fffdf0',
  far: '#7fb09a',
  mid: '#3f7f6e',
  near: '#173f3f',
};
const NIGHT: Light = {
  sky: ['#070b24', '#172558', '#40569a'],
  sun: '#eef2ff',
  far: '#2b3a73',
  mid: '#1a2450',
  near: '#0b1029',
};
const STORM: Light = {
  sky: ['#161c2b', '#39465e', '#8493a8'],
  sun: '#aab6c8',
  far: '#4a586f',
  mid: '#2c374b',
  near: '#121824',
};
const WINDOW = '#ffd98a';

type Painter = (dice: Dice, light: Light) => string[];

/**
 * Picks the light before the painter makes any draw and hands that one palette to every layer, so
 * sky and land match. Scenes that need a fixed light skip this wrapper and take the dice directly.
 */
const byDay = (paint: Painter) => (dice: Dice) => paint(dice, dice.pick([DAWN, DAY, DUSK, GOLD]));

/** Each fills 640 by 360, with its subject near the middle: thumbnails are cropped to a square. */
export const LANDSCAPES = {
  mountains: byDay((dice, light) => [
    sky(dice, light),
    peak(130, 120, light.far),
    peak(520, 105, light.far),
    peak(dice.whole(290, 350), 62, light.mid),
    hills(dice, 305, light.near),
    repeat(22, (i) => fir(i * 30 + dice.whole(0, 14), 335, dice.between(0.5, 1), light.near)),
  ]),
  sea: byDay((dice, light) => [
    sky(dice, light),
    water(dice, light),
    sailboat(315, 275, 1.25, light),
    sailboat(470, 243, 0.5, light),
    sailboat(160, 238, 0.36, light),
  ]),
  turbines: byDay((dice, light) => [
    sky(dice, light),
    water(dice, light),
    ...[
      [90, 0.4],
      [540, 0.48],
      [195, 0.62],
      [440, 0.75],
      [315, 1.15],
    ].map(([x = 0, scale = 1]) => placed(x, 215 + scale * 70, scale, turbine(dice))),
  ]),
  city: byDay((dice, light) => [sky(dice, light), ...town(dice, light)]),
  // The stars come between sky and town, so that the buildings hide those behind them.
  night: (dice: Dice) => [sky(dice, NIGHT), stars(dice), ...town(dice, NIGHT)],
  train: byDay((dice, light) => [
    sky(dice, light),
    hills(dice, 190, light.far),
    hills(dice, 280, light.mid),
    repeat(8, (i) =>
      placed(i * 84 - 10, 222, 1, shape('M0 0H85V140H75V48a33 33 0 0 0-66 0V140H0Z', light.near)),
    ),
    shape('M0 184H370Q430 186 462 212Q464 220 452 220H0Z', '#f4f6fa'),
    rect(0, 208, 440, 5, '#d6334a'),
    repeat(14, (i) => rect(i * 26 + 6, 192, 19, 10, light.near, 2)),
    shape('M385 191Q412 193 430 202H385Z', light.near),
  ]),
  palace: byDay((dice, light) => [
    sky(dice, light),
    skyline(dice, 110, light.far, false),
    rect(160, 175, 320, 130, light.mid),
    shape('M140 168L320 104L500 168V182H140Z', '#f3e9d8'),
    shape('M195 162L320 118L445 162Z', '#d4c4a8'),
    repeat(9, (i) => rect(162 + i * 37.5, 182, 16, 112, '#e9dcc5')),
    repeat(4, (i) => rect(146 - i * 16, 292 + i * 9, 348 + i * 32, 9, i % 2 ? '#cbbb9f' : '#e9dcc5')),
    stroke('M320 104V54', light.near, 2),
    ...['#2247a5', '#fff', '#e03a3e'].map((color, i) => rect(321 + i * 13, 55, 13, 24, color)),
    rect(0, 328, 640, 32, light.near),
  ]),
  fields: byDay((dice, light) => [
    sky(dice, light),
    hills(dice, 195, light.far),
    rect(0, 228, 640, 132, '#d9a441'),
    repeat(17, (i) => shape(`M${i * 40} 228h14L${i * 130 - 660} 360h-62Z`, '#4c7a3a')),
    placed(
      290,
      230,
      1,
      rect(0, -34, 70, 34, '#f3e9d8'),
      shape('M-7-32L10-54H60L77-32Z', '#b5482f'),
      rect(28, -20, 13, 20, light.near),
    ),
    repeat(5, (i) => shape(`M${385 + i * 20} 230q-14-30 0-${dice.whole(52, 74)}q14 44 6 74Z`, light.near)),
  ]),
  forest: byDay((dice, light) => [
    sky(dice, light),
    ...[light.far, light.mid, light.near].map(
      (color, plane) =>
        hills(dice, 215 + plane * 58, color) +
        repeat(26 - plane * 7, () =>
          fir(dice.whole(0, 640), 240 + plane * 62, dice.between(0.6, 1) * (1 + plane * 0.6), color),
        ),
    ),
  ]),
  // The bolt is painted before the clouds, which cover its upper end. The clouds stand 50 apart
  // with a radius of at least 45, so they merge into one bank. The pale beam starts at 408, 140,
  // the centre of the lamp that is drawn after it.
  storm: (dice: Dice) => [
    sky(dice, STORM),
    glow(250, 130, 150, '#cfe0ff'),
    shape('M262 40L215 140h34l-30 88l82-112h-38l34-76Z', '#fff6c9'),
    repeat(14, (i) => disc(i * 50, dice.whole(-10, 25), dice.whole(45, 70), STORM.near, 0.8)),
    water(dice, STORM),
    shape('M330 360L372 268L470 252L560 280L640 270V360Z', STORM.near),
    shape('M408 140L640 95V185Z', WINDOW, 0.3),
    shape('M388 266L396 150h24l8 116Z', '#e8ecf2') + shape('M392 222l2-30h28l2 30Z', '#c9383f'),
    rect(397, 130, 22, 20, WINDOW) + shape('M391 131l17-17l17 17Z', '#c9383f'),
    repeat(70, () => stroke(`M${dice.whole(0, 660)} ${dice.whole(40, 340)}l-8 20`, '#dfe8f5', 1, 0.3)),
  ],
  // Flame, boosters and hull are stacked in that order, so the hull hides the top of the flame.
  // The smoke comes last, in discs 20 apart that run past the right edge.
  rocket: (dice: Dice) => [
    sky(dice, NIGHT),
    stars(dice),
    glow(320, 290, 220, '#ff9b4a'),
    shape('M304 215Q320 380 336 215Z', '#ffe9a8'),
    ...[291, 335].map((x) => shape(`M${x} 220V160q7-26 14 0V220Z`, '#c9d2e3')),
    shape('M305 216V92Q306 58 320 38Q334 58 335 92V216Z', '#f4f6fa') + rect(305, 104, 30, 9, '#2247a5'),
    repeat(34, (i) =>
      disc(i * 20, 372 - dice.whole(0, 30), dice.whole(26, 52), i % 2 ? '#f0c9b0' : '#b78fa0', 0.85),
    ),
  ],
  // The stripes of the pitch are 80 wide at the top and 160 at the bottom, spread from the middle:
  // an edge at x 320 stays at 320, while one at 400 ends at 480. That makes the grass seem to come
  // towards the viewer.
  stadium: (dice: Dice) => [
    ...stands(dice),
    repeat(8, (i) => shape(`M${i * 80} 200h80L${i * 160 - 160} 360h-160Z`, i % 2 ? '#2f9148' : '#39a355')),
    stroke('M0 208H640M320 208V360M190 270a130 36 0 1 0 260 0a130 36 0 1 0-260 0', '#fff', 2.5, 0.8),
    repeat(9, (i) =>
      player(90 + i * 58 + dice.whole(-16, 16), dice.whole(232, 335), i % 2 ? '#f4f6fa' : '#e03a3e'),
    ),
    disc(338, 300, 5, '#fff'),
  ],
  // The squared term widens the lanes towards the viewer: the lines fall at 208, 225, 248, 277,
  // 312 and 353, so the gaps grow from 17 to 41. The runners' heights use the same squared term to
  // keep pace with them.
  track: (dice: Dice) => [
    ...stands(dice),
    rect(0, 200, 640, 160, dice.pick(['#c4513a', '#2f63b5'])),
    repeat(6, (i) => stroke(`M0 ${208 + i * i * 3 + i * 14}H640`, '#fff', 2, 0.8)),
    repeat(5, (i) =>
      player(
        230 + dice.whole(0, 190),
        226 + i * i * 3 + i * 17,
        dice.pick(['#ffd23f', '#f4f6fa', '#19c2a0']),
      ),
    ),
  ],
};

function sky(dice: Dice, light: Light): string {
  // None of the places for the sun is near x 320, where the subject stands.
  const [x, y] = [dice.pick([150, 210, 440, 500]), dice.whole(70, 130)];
  const cloud = rect(0, 0, 120, 14, '#fff', 7) + rect(26, -11, 60, 16, '#fff', 8);
  // These draws are made even for a storm, which returns without its clouds. Moving them below
  // that return would change the rest of the storm scene.
  const clouds = repeat(4, (i) =>
    placed(i * 170 - dice.whole(0, 60), dice.whole(35, 130), dice.between(0.6, 1.1), cloud),
  );
  // The rectangle finds its gradient by the id "sky". `stands` defines the same id, so a scene
  // uses one of the two, not both.
  const backdrop = gradient('sky', ...light.sky, light.far) + rect(0, 0, 640, 360, 'url(#sky)');
  // This compares the object itself: a copy of the storm palette would get a sun.
  if (light === STORM) return backdrop;
  return `${backdrop}${glow(x, y, 120, light.sun)}${disc(x, y, 24, light.sun)}<g opacity=".2">${clouds}</g>`;
}

function stars(dice: Dice): string {
  return repeat(60, () => disc(dice.whole(0, 640), dice.whole(0, 190), dice.between(0.5, 1.4), '#fff', 0.8));
}

function hills(dice: Dice, y: number, color: string): string {
  // Four curves of 160 make up the full width of 640. `S` mirrors the previous control point,
  // which keeps the joins between crests smooth.
  const crests = repeat(
    4,
    (i) => `S${i * 160 + 90} ${y + dice.whole(-34, 14)} ${i * 160 + 160} ${y + dice.whole(-8, 8)}`,
  );
  // The outline starts and ends at the bottom edge, so the land is filled down to 360 whatever the
  // crests do.
  return shape(`M0 360V${y}${crests}V360Z`, color);
}

/**
 * `x` and `y` give the summit. The base lies 300 lower, so the summit at 62 has its base at 362,
 * just out of the picture; one above 60 would show its underside unless something covers it.
 */
function peak(x: number, y: number, color: string): string {
  const snow = shape('M0 0L56 66L30 54L16 78L-4 56L-26 74L-34 56L-58 68Z', '#fff', 0.92);
  // The dark flank is last, so that it shades the snow as well as the rock.
  return placed(
    x,
    y,
    1,
    shape('M0 0L255 300H-255Z', color),
    snow,
    shape('M0 0L255 300H60L14 130L28 70Z', '#10183a', 0.22),
  );
}

/**
 * The origin is near the foot: at scale 1 the tree rises 72 above `y` and reaches 20 below it.
 */
function fir(x: number, y: number, scale: number, color: string): string {
  return placed(x, y, scale, shape('M0-72L12-46H6L18-22H10L23 0V20H-23V0L-10-22H-18L-6-46H-12Z', color));
}

function water(dice: Dice, light: Light): string {
  // A function and not a string, so that each of the 46 ripples makes its own draws.
  const ripple = () =>
    stroke(`M${dice.whole(-20, 620)} ${dice.whole(228, 355)}h${dice.whole(14, 70)}`, light.sun, 1.6, 0.28);
  return (
    gradient('water', light.far, light.mid, light.near) +
    rect(0, 222, 640, 138, 'url(#water)') +
    repeat(46, ripple)
  );
}

/**
 * The origin is at the waterline, with the hull from 8 above to 14 below. Callers put smaller
 * boats closer to the horizon at 222.
 */
function sailboat(x: number, y: number, scale: number, light: Light): string {
  const sails = shape('M0-160Q-22-70-66-16H0Z', '#f8f5ee') + shape('M6-146Q70-80 68-16H6Z', '#f0643c');
  return placed(
    x,
    y,
    scale,
    sails,
    stroke('M3-164V-6', light.near, 3),
    shape('M-78-8H86L60 14H-62Z', light.near),
  );
}

/**
 * The origin is the foot of the tower and the hub is 150 above it. The caller lowers the foot as
 * the scale grows: 0.4 stands at 243, 1.15 at 295.5.
 */
function turbine(dice: Dice): string {
  // Three blades 120 degrees apart look the same after a third of a turn, so a wider range would
  // add nothing.
  const turn = dice.whole(0, 120);
  const blade = shape('M0 0Q-9-22-1-84Q5-30 3 0Z', '#fff');
  const rotor = repeat(3, (i) => `<g transform="translate(0 -150) rotate(${turn + i * 120})">${blade}</g>`);
  return (
    shape('M-5 0L-2-150H2L5 0Z', '#e8edf4') +
    rect(-6, -14, 12, 16, '#f2c230') +
    rotor +
    disc(0, -150, 5, '#cfd8e4')
  );
}

/**
 * Rows go from back to front and get lower, so the far ones show above the near ones. Only the two
 * nearer rows have lit windows.
 */
function town(dice: Dice, light: Light): string[] {
  return [
    skyline(dice, 230, light.far, false),
    skyline(dice, 180, light.mid, true),
    skyline(dice, 110, light.near, true),
  ];
}

function skyline(dice: Dice, maxHeight: number, color: string, isLit: boolean): string {
  return repeat(13, (i) => {
    // Houses are 50 wide and about 52 apart. The first starts at 0 or left of it and the last ends
    // at 660 or beyond, so both edges are covered.
    const [x, height] = [i * 52 - dice.whole(0, 14), dice.whole(maxHeight / 2, maxHeight)];
    // 28 panes make 4 columns and 7 rows, each lit four times in ten. On a house 55 high the rows
    // start at 317, 332 and 347; the others fall below the picture and don't show.
    const pane = (n: number) =>
      dice.chance(0.4) ? rect(x + 8 + (n % 4) * 10, 372 - height + Math.floor(n / 4) * 15, 5, 7, WINDOW) : '';
    // The roof reaches one unit into the wall, so no seam shows between them.
    const roof = dice.chance(0.4) ? shape(`M${x} ${361 - height}l10-14h30l10 14Z`, color) : '';
    return rect(x, 360 - height, 50, height, color) + roof + (isLit ? repeat(28, pane) : '');
  });
}

/**
 * Fills the top 200 of a sports scene, and the caller paints the ground below. The crowd is 6 rows
 * of 70 dots: dot 75 is column 5 of row 1, at 46, 127 before its small random shift.
 */
function stands(dice: Dice): string[] {
  const scarves = ['#e03a3e', '#f4f6fa', '#4f7be0', '#ffd23f', '#8792b8'];
  return [
    gradient('sky', ...NIGHT.sky) + rect(0, 0, 640, 200, 'url(#sky)'),
    shape('M0 70Q320 130 640 70V200H0Z', NIGHT.mid),
    repeat(420, (i) =>
      disc(
        (i % 70) * 9.2 + dice.whole(0, 4),
        114 + Math.floor(i / 70) * 13 + dice.whole(-2, 2),
        2.6,
        dice.pick(scarves),
        0.75,
      ),
    ),
    stroke('M0 70Q320 130 640 70', NIGHT.near, 12),
    repeat(8, (i) => rect(i * 80, 188, 80, 12, dice.pick(scarves))),
    ...[130, 510].map(
      (x) =>
        glow(x, 42, 120, '#e6f0ff') +
        stroke(`M${x} 52V88`, NIGHT.near, 5) +
        repeat(8, (i) => disc(x - 18 + (i % 4) * 12, 36 + Math.floor(i / 4) * 12, 4.5, '#fff')),
    ),
  ];
}

/**
 * `y` is where the feet stand and also sets the size: 1 at 260, 1.5 at 335. It has to be above
 * 110, where the scale reaches 0. The shirt covers the joints of the limbs, and the head comes
 * last.
 */
function player(x: number, y: number, shirt: string): string {
  const limbs = stroke('M0-20L9-12L6 0M0-20L-6-9L-16-8M3-35L12-28L18-34M3-35L-8-33L-12-26', '#2a1d1a', 3.6);
  return placed(x, y, (y - 110) / 150, limbs, stroke('M3-35L0-22', shirt, 9), disc(6, -45, 4.6, '#c98f6b'));
}
