/*
 * Paints scenes built around one strong shape: a profile, two faces, a spiral, an eye or a group
 * of figures. A scene covers the background, adds glows or patterns and puts its dark shapes on
 * top, so later calls hide earlier ones. The profile path is shared by two scenes, which join hair
 * to it as text and turn it round with a negative scale. Positions are measured from the canvas's
 * middle, so that wider canvases keep the subject centred.
 */
import { type Canvas, mix } from '@test/stand-ins/art/canvas';
import { birds, figure, pine, rays, ridge, type Scene, stars, WHITE } from './props';

/** A head and shoulders facing right, 100 wide, with the top of the head at 6. */
const PROFILE =
  'M-20 210C-16 150 30 132 31 100C30 90 14 78 12 54C10 24 30 6 54 6C72 6 82 18 84 34C85 42 86 46 84 51C83 55 89 64 93 71C95 75 90 77 86 78C85 80 88 83 88 85C87 87 85 87 84 88C86 89 87 91 86 93C83 95 83 97 84 100C85 107 80 110 72 109C66 108 62 110 61 116C60 136 96 150 102 210Z';
/**
 * Both hairstyles are closed paths that begin with an absolute M, which is what allows them to be
 * appended to PROFILE and filled or clipped together with it.
 */
const BUN = 'M4 6a17 17 0 0 1 24 24a17 17 0 0 1-24-24Z';
const QUIFF = 'M10 50C2 10 40-6 70 2C84 2 94 10 86 28L60 30Z';

/** A landscape seen through a profile. */
export const portrait: Scene = (canvas, { sky, haze, light, dark }) => {
  const { dice, middle } = canvas;
  const facing = dice.pick([-1, 1]);
  canvas.fill(canvas.downwards([0, mix(haze, sky, 0.5)], [0.45, mix(light, haze, 0.25)], [1, haze]));
  canvas.glow(middle + facing * 190, 380, 380, mix(light, WHITE, 0.5), 0.8);
  // The offset centres the enlarged head roughly. Facing right, the path's -20 to 102 becomes
  // middle - 297 to middle + 203, and the shoulders end at 130 + 210 * 4.1 = 991, beyond the
  // bottom edge, so no cut shows.
  canvas.at(middle - facing * 215, 130, facing * 4.1, () =>
    canvas.inside(PROFILE + dice.pick([BUN, QUIFF]), () => {
      canvas.rect(-30, -10, 150, 230, canvas.downwards([0, dark], [0.12, sky], [0.24, haze], [0.34, light]));
      // Scales add up by multiplication: 0.2 inside 4.1 is 0.82, so the landscape can use nearly
      // poster-sized numbers within the head.
      canvas.at(-30, -10, 0.2, () => {
        stars(canvas, 50, 260);
        canvas.glow(340, 330, 260, light);
        ridge(canvas, 350, 60, mix(haze, dark, 0.5));
        ridge(canvas, 420, 30, mix(haze, dark, 0.75));
        for (let x = 120; x < 620; x += 28) pine(canvas, x, 440 + x / 4, dice.between(70, 150), dark);
      });
      // Painted last inside the profile, to end the landscape at the neck and leave the shoulders
      // plain.
      canvas.rect(-30, 100, 160, 120, dark);
    }),
  );
  birds(canvas, middle + facing * 200, 200, dark);
};

export const faceToFace: Scene = (canvas, { sky, haze, light, dark, accent }) => {
  const { dice, middle } = canvas;
  canvas.fill(canvas.downwards([0, sky], [0.5, haze], [1, dark]));
  canvas.glow(middle, 430, 380, light);
  for (let spot = 0; spot < canvas.width / 24; spot++) {
    canvas.circle(
      dice.between(0, canvas.width),
      dice.between(60, 700),
      dice.between(8, 34),
      dice.pick([light, accent]),
      dice.between(0.08, 0.25),
    );
  }
  // The two offsets and scales belong together: the nose, near 93 in the path, lands at about
  // middle - 19 on the left and middle + 21 on the right, which leaves a gap of about 40. Changing
  // one scale alone makes the faces overlap or drift apart.
  bust(canvas, middle - 312, 215, 3.15, QUIFF, canvas.downwards([0, mix(sky, dark, 0.5)], [0.6, dark]));
  bust(canvas, middle + 300, 270, -3, BUN, canvas.downwards([0, mix(haze, dark, 0.55)], [0.6, dark]));
  canvas.rect(0, 620, canvas.width, 280, canvas.downwards([0, dark, 0], [0.6, dark]));
};

export const vertigo: Scene = (canvas, { haze, light, dark }) => {
  const { dice, middle } = canvas;
  const twist = dice.pick([-1, 1]) * dice.between(6, 11);
  canvas.fill(dark);
  // Squares go from large to small, each over the last, or the first would hide the rest. The side
  // shrinks from 1400 to about 125, and the turn grows by one twist per frame.
  for (let frame = 0; frame < 17; frame++) {
    // Runs from dark at frame 0 to haze at 8 and light at 16; frame 12 is halfway between haze and
    // light. Odd frames are darkened so that neighbours stay distinct.
    const color = frame < 9 ? mix(dark, haze, frame / 8) : mix(haze, light, (frame - 8) / 8);
    canvas.at(
      middle,
      420,
      7 * 0.86 ** frame,
      () => canvas.rect(-100, -100, 200, 200, frame % 2 ? mix(color, dark, 0.3) : color),
      frame * twist,
    );
  }
  canvas.at(middle - 30, 490, 1, () => figure(canvas, 0, 0, 160, dark, 'coat'), 24);
};

export const eye: Scene = (canvas, { sky, haze, light, dark, accent }) => {
  const { dice, middle, width } = canvas;
  // Used twice: to clip the eyeball and to outline it.
  const lids = 'M-260 10Q-20-230 260 0Q20 190-260 10Z';
  canvas.fill(canvas.downwards([0, dark], [0.45, mix(sky, haze, 0.5)], [0.85, dark]));
  canvas.glow(middle, 420, 430, haze, 0.8);
  canvas.at(middle, 430, 1, () => {
    canvas.inside(lids, () => {
      canvas.rect(-260, -120, 520, 240, canvas.downwards([0, haze], [0.55, mix(light, WHITE, 0.4)]));
      canvas.circle(0, -12, 112, dark);
      canvas.circle(0, -12, 104, canvas.downwards([0, dark], [1, accent]));
      // 60 steps of 6 make a full turn. The lines start at 56, just outside the pupil's 54, and
      // end by 102, inside the iris's 104.
      for (let fibre = 0; fibre < 60; fibre++)
        canvas.at(0, -12, 1, () => canvas.stroke(`M56 0H${dice.whole(76, 102)}`, light, 1.5, 0.4), fibre * 6);
      canvas.circle(0, -12, 54, dark);
      figure(canvas, 0, 26, 74, light);
    });
    // Stroked outside the clip, which would otherwise cut away the outer half of the line.
    canvas.stroke(lids, dark, 11);
    canvas.stroke('M-235-62Q-20-240 240-66', dark, 4, 0.6);
  });
  for (let y = 0; y < 900; y += 12) canvas.rect(0, y, width, 3, dark, 0.2);
};

export const squad: Scene = (canvas, { sky, haze, light, dark, accent }) => {
  const { dice, middle, width } = canvas;
  canvas.fill(canvas.downwards([0, sky], [0.6, haze], [1, dark]));
  rays(canvas, middle, 520, 18, light, 0.1);
  for (let blast = 0; blast < 7; blast++)
    canvas.glow(
      middle + dice.between(-170, 170),
      dice.between(400, 600),
      dice.between(160, 300),
      blast < 3 ? accent : light,
    );
  for (let shard = 0; shard < 60; shard++) {
    const draw = () => canvas.path('M0 0L14-2L9 4Z', dice.pick([dark, light, light]), 0.85);
    // The arguments are worked out before draw can run, so a shard's place, size and turn are
    // drawn from the dice before its colour.
    canvas.at(
      dice.between(0, width),
      dice.between(140, 660),
      dice.between(0.4, 1.6),
      draw,
      dice.between(0, 360),
    );
  }
  ridge(canvas, 680, 14, dark);
  // The companions come before the leader and are slightly paler and shorter, at most 360 against
  // 400, so they read as standing behind.
  if (dice.chance(0.7))
    for (const side of [-1, 1])
      figure(canvas, middle + side * 150, 694, dice.between(335, 360), mix(dark, haze, 0.15), 'coat');
  figure(canvas, middle, 700, 400, dark, 'coat');
};

/**
 * A negative scale turns the bust to face left; its size is the absolute value.
 */
function bust(canvas: Canvas, x: number, y: number, scale: number, hair: string, paint: string): void {
  canvas.at(x, y, scale, () => canvas.path(PROFILE + hair, paint));
}
