/*
 * Composes whole pictures from the shared pieces, each scene starting with its backdrop and
 * working towards the viewer. Later shapes hide the unfinished lower edges of earlier ones: walls
 * and trees run down behind a dark foreground, and people stand a few units below its edge so that
 * their feet merge with it. Reordering the calls would uncover those edges. Positions are tied to
 * the middle or the width so that a scene fits any canvas, and its variations come from the
 * canvas's dice.
 */
import { type Canvas, mix, type Palette } from '@test/stand-ins/art/canvas';
import { birds, clouds, figure, hill, pine, type Scene, sky, stars, sun, WHITE } from './props';

export const skyline: Scene = (canvas, palette) => {
  const { dice, middle, width } = canvas;
  const { haze, light, dark } = palette;
  sky(canvas, palette, 620);
  stars(canvas, 30, 260);
  sun(canvas, middle + dice.between(-60, 60), dice.between(350, 400), dice.between(80, 150), palette);
  clouds(canvas, 240, 420, dark);
  for (let layer = 0; layer < 3; layer++) {
    // Three rows, far to near: roofs around 470, 535 and 600, with 0.25, 0.52 and 0.79 of dark
    // mixed in. The veil of light after each row also covers the rows behind it, so the farthest
    // is veiled three times and the nearest once.
    buildings(canvas, palette, 470 + layer * 65, mix(haze, dark, 0.25 + layer * 0.27));
    canvas.rect(0, 480, width, 240, canvas.downwards([0, light, 0], [1, light, 0.22]));
  }
  canvas.rect(0, 680, width, 220, dark);
  // The outfit is picked here because figure's own choice leaves out the hat. The feet at 684 sink
  // 4 units into the ground that starts at 680.
  figure(
    canvas,
    middle + dice.between(-50, 50),
    684,
    dice.between(210, 300),
    dark,
    dice.pick(['hat', 'coat', 'dress'] as const),
  );
  // Rain comes last so that it falls in front of the person too.
  if (dice.chance(0.5)) rain(canvas);
};

export const lovers: Scene = (canvas, palette) => {
  const { dice, middle, width } = canvas;
  const { haze, light, dark } = palette;
  sky(canvas, palette, 620);
  stars(canvas, 40, 300);
  sun(canvas, middle, 500, dice.between(120, 170), palette);
  buildings(canvas, palette, 610, mix(haze, dark, 0.25));
  canvas.stroke(`M0 250Q${middle} 400 ${width} 230`, dark, 1.5, 0.6);
  // Hangs a bulb every 42 units along the wire stroked above.
  for (let along = 0; along < 1; along += 42 / width) {
    // The wire's own quadratic curve, with its heights 250, 400 and 230, plus 6 to hang the bulb
    // below it. Halfway, 62.5 + 200 + 57.5 gives 320, so the bulb is at 326. Changing the stroke
    // means changing these numbers too. As the control point is in the middle, x is simply along *
    // width.
    const y = (1 - along) ** 2 * 250 + 2 * along * (1 - along) * 400 + along ** 2 * 230 + 6;
    canvas.glow(along * width, y, 24, light);
    canvas.circle(along * width, y, 4, WHITE);
  }
  // The posts end at 680, below the top of the ground at 672, so no gap shows under the railing.
  for (let x = 8; x < width; x += 24) canvas.rect(x, 610, 4, 70, dark);
  canvas.rect(0, 606, width, 6, dark);
  canvas.rect(0, 672, width, 230, dark);
  figure(canvas, middle - 32, 676, 222, dark, 'coat');
  figure(canvas, middle + 30, 676, 204, dark, 'dress');
};

export const manor: Scene = (canvas, palette) => {
  const { dice, middle, width } = canvas;
  const { haze, light, dark, accent } = palette;
  sky(canvas, palette, 700);
  sun(canvas, middle + dice.between(-70, 70), 380, dice.between(110, 160), palette);
  clouds(canvas, 240, 480, dark);
  birds(canvas, middle + dice.pick([-150, 150]), 300, dark);
  // The step is rolled anew after each tree, which leaves uneven gaps of 20 to 44.
  for (let x = 0; x < width; x += dice.between(20, 44))
    pine(canvas, x, 660, dice.between(90, 210), mix(haze, dark, 0.55));
  canvas.rect(0, 520, width, 160, canvas.downwards([0, light, 0], [1, light, 0.4]));
  canvas.at(middle, 660, dice.pick([-1, 1]) * dice.between(1, 1.25), () => {
    canvas.path(
      'M-125 20V-100H-138L-100-160H-84V-190H-70V-160H-30V-200H-42L5-300L52-200H40V-130H95L135-80H122V20Z',
      dark,
    );
    for (const [x, y] of [
      [-100, -85],
      [-62, -85],
      [-4, -185],
      [-4, -110],
      [72, -65],
    ] as const) {
      // The high window at -185 is lit without a roll, so the house never stands fully dark. The
      // other four each have a chance of 0.4.
      const isLit = y === -185 || dice.chance(0.4);
      if (isLit) canvas.glow(x + 9, y + 15, 50, accent, 0.6);
      canvas.rect(x, y, 18, 30, isLit ? accent : mix(dark, haze, 0.25), 1, 2);
    }
  });
  // Must follow the pines and the house: it buries the trees' lower tips and the foot of the
  // walls, which reach 20 units below the house's origin.
  hill(canvas, 655, 26, dark);
};

/**
 * The palette's sky is renamed because that name is already the imported function.
 */
export const doorway: Scene = (canvas, { sky: top, haze, light, dark }) => {
  const { dice, middle } = canvas;
  // One skew serves both the light on the floor and the shadow in it, so they lean the same way.
  const [half, skew] = [dice.between(62, 90), dice.between(-160, 160)];
  // The stops at 0.6 and 0.62 almost touch, which draws a hard edge between wall and floor at 540
  // to 558, just above the doorway's foot at 560.
  canvas.fill(canvas.downwards([0, dark], [0.6, mix(top, dark, 0.3)], [0.62, dark]));
  canvas.glow(middle, 420, 400, haze, 0.85);
  canvas.rect(middle - half, 250, half * 2, 310, canvas.downwards([0, mix(light, WHITE, 0.6)], [1, light]));
  // The open door: its free edge is 368 high against 310 at the frame, so it seems to swing
  // towards the viewer.
  canvas.polygon(
    [
      [middle - half, 250],
      [middle - half - 48, 222],
      [middle - half - 48, 590],
      [middle - half, 560],
    ],
    mix(haze, dark, 0.45),
  );
  canvas.polygon(
    [
      [middle - half, 560],
      [middle + half, 560],
      [middle + 330 + skew, 900],
      [middle - 330 + skew, 900],
    ],
    canvas.downwards([0, light, 0.9], [0.35, haze, 0.5], [0.8, haze, 0]),
  );
  // Painted over the light, and widening from 48 to 200 units as it nears the viewer.
  canvas.polygon(
    [
      [middle - 24, 560],
      [middle + 24, 560],
      [middle + 100 + skew, 900],
      [middle - 100 + skew, 900],
    ],
    dark,
    0.85,
  );
  figure(canvas, middle, 562, 235, dark);
};

function buildings(canvas: Canvas, { light }: Palette, roofs: number, color: string): void {
  const { dice, width } = canvas;
  // Walls and windows are gathered into two paths, so the windows are painted over all the walls,
  // even where buildings overlap.
  let [walls, windows] = ['', ''];
  for (let x = -10; x < width; ) {
    // y grows downwards, so -110 is the tallest: roofs at 610 gives tops from 500 to 660.
    const [side, top] = [dice.whole(34, 72), roofs + dice.whole(-110, 50)];
    walls += `M${x} 900V${top}h${side}V900Z`;
    // A raised storey with a spire, 8 units in from both walls. With a side of 60 it runs 20 + 4 +
    // 20 = 44 wide.
    if (dice.chance(0.3)) walls += `M${x + 8} ${top}v-14h${side / 2 - 10}l2-40l2 40h${side / 2 - 10}v14Z`;
    // Panes fall on a grid of 9 by 13. Two may land in the same cell, so 16 is the most a building
    // shows.
    for (let pane = 0; pane < 16; pane++)
      windows += `M${x + 6 + 9 * dice.whole(0, (side - 20) / 9)} ${top + 10 + 13 * dice.whole(0, 12)}h4v6h-4Z`;
    // Neighbours overlap by up to 2 or stand up to 5 apart. The smallest side is 34, so x always
    // advances and the loop ends.
    x += side + dice.whole(-2, 5);
  }
  canvas.path(walls, color);
  canvas.path(windows, light, 0.75);
}

function rain(canvas: Canvas): void {
  const { dice, width } = canvas;
  // One drop for every 5 units of width, a fraction being cut off: 603 gives 120. They are joined
  // into one path and stroked once.
  const drops = Array.from(
    { length: width / 5 },
    () => `M${dice.whole(0, width)} ${dice.whole(0, 700)}l-9 42`,
  );
  canvas.stroke(drops.join(''), WHITE, 1, 0.2);
}
