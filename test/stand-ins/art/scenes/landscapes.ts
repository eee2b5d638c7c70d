/*
 * Paints the outdoor scenes, from mountains and sea to space and deep water. A scene works from
 * far to near: background, light, distant shapes in hazy colours, then dark ground and the
 * subject, so moving a call changes what hides what. Places and sizes come from the canvas's dice
 * within limits that keep the subject readable. Heights are fixed for a canvas 900 high, while
 * loops across the width fill wider canvases with more shapes.
 */
import { mix } from '@test/stand-ins/art/canvas';
import { BLACK, birds, clouds, figure, hill, pine, ridge, type Scene, sky, stars, sun, WHITE } from './props';

export const mountains: Scene = (canvas, palette) => {
  const { dice, middle, width } = canvas;
  const { haze, light, dark } = palette;
  sky(canvas, palette, 520);
  stars(canvas, 25, 200);
  sun(canvas, middle + dice.between(-120, 120), dice.between(300, 360), dice.between(50, 115), palette);
  clouds(canvas, 220, 400, light);
  // Four ranges from far to near: the base drops from 440 to 605, the height shrinks from 95 to
  // 44, and the share of dark grows from 0.12 to 0.72. Reversing the loop would paint the far
  // ranges over the near ones.
  for (let layer = 0; layer < 4; layer++) {
    const color = mix(haze, dark, 0.12 + layer * 0.2);
    ridge(
      canvas,
      440 + layer * 55,
      95 - layer * 17,
      canvas.downwards([0, color], [0.55, mix(color, light, 0.55)]),
    );
  }
  birds(canvas, middle + dice.between(-170, 170), 300, dark);
  // Raises a mound for the figure, whose 628 lies well above the ground's 720. The bump is 105 at
  // distance 0, about 39 at 130 and about 2 at 260.
  ridge(canvas, 720, 9, dark, (distance) => 105 * Math.exp(-((distance / 130) ** 2)));
  figure(canvas, middle, 628, 118, dark);
  for (let x = 0; x < width; x += dice.between(18, 40)) {
    // Keeps pines more than 170 from the middle, so that none covers the figure. On a 600 wide
    // canvas they stand left of 130 or right of 470.
    if (Math.abs(x - middle) > 170) pine(canvas, x, 745, dice.between(80, 190), dark);
  }
};

export const sea: Scene = (canvas, palette) => {
  const { dice, middle, width } = canvas;
  const { haze, light, dark } = palette;
  // Decided first because the sun depends on it: with a lighthouse at middle + 130, the sun moves
  // to middle - 110 to balance it.
  const hasLighthouse = dice.chance(0.5);
  const sunX = middle + (hasLighthouse ? -110 : dice.between(-40, 40));
  sky(canvas, palette, 540);
  sun(canvas, sunX, dice.between(440, 500), dice.between(70, 130), palette);
  clouds(canvas, 250, 500, mix(haze, dark, 0.3));
  // Comes after the sun and clouds, so the water hides whatever part of them reaches below the
  // horizon at 540.
  canvas.rect(
    0,
    540,
    width,
    360,
    canvas.downwards([0, mix(haze, light, 0.3)], [0.4, mix(haze, dark, 0.65)], [1, dark]),
  );
  for (let wave = 0; wave < 46; wave++) {
    // The power crowds glints towards the horizon: a draw of 0.5 becomes about 0.33, at a height
    // near 607 instead of 639. Nearer glints spread wider, and are thicker and fainter, from 0.85
    // down to 0.15.
    const depth = dice.between(0, 1) ** 1.6;
    canvas.ellipse(
      sunX + dice.between(-60, 60) * (1 + depth),
      544 + depth * 190,
      dice.between(15, 70),
      1 + depth * 1.6,
      mix(light, WHITE, 0.4),
      0.85 - depth * 0.7,
    );
  }
  birds(canvas, middle - 130, 330, dark);
  if (!hasLighthouse) {
    canvas.at(middle + dice.between(-70, 70), 600, dice.between(1.1, 1.6), () =>
      canvas.path('M-62-6H70L50 14H-46ZM0-12V-170Q50-90 60-12ZM-6-12V-150Q-28-70-62-12Z', dark),
    );
    // The boat is the subject when there is no lighthouse; what follows belongs to the lighthouse
    // alone.
    return;
  }
  const x = middle + 130;
  // The beam starts as a point at the lamp and is 170 high 700 further left. It precedes the
  // tower, so the tower stands in front of it.
  canvas.polygon(
    [
      [x, 322],
      [x - 700, 210],
      [x - 700, 380],
    ],
    WHITE,
    0.16,
  );
  canvas.path(
    `M${x - 190} 900L${x - 130} 640L${x - 95} 615L${x - 70} 548L${x + 60} 535L${x + 150} 575L${width} 600V900Z`,
    dark,
  );
  canvas.at(x, 550, 1, () =>
    canvas.path('M-30 0L-18-205H-27V-213H-15V-242H-20L0-264L20-242H15V-213H27V-205H18L30 0Z', dark),
  );
  // Fills the opening of the lantern room, which lies between 308 and 337 once the tower is placed
  // at 550. Painted before the tower, it would be hidden.
  canvas.rect(x - 10, 311, 20, 23, mix(light, WHITE, 0.7));
  canvas.glow(x, 322, 80, WHITE, 0.7);
};

export const forest: Scene = (canvas, palette) => {
  const { dice, middle, width } = canvas;
  // The palette's sky is renamed because sky is already the imported helper's name.
  const { sky: top, haze, light, dark, accent } = palette;
  canvas.fill(canvas.downwards([0, top], [0.6, haze], [1, dark]));
  canvas.glow(middle, 500, 460, light);
  for (let layer = 0; layer < 4; layer++) {
    const color = mix(haze, dark, 0.2 + layer * 0.27);
    for (let x = dice.between(-20, 20); x < width; x += dice.between(35, 70) + layer * 28) {
      // Leaves a clearing for the figure that widens towards the viewer: 45 on either side in the
      // far layer, 189 in the nearest. The loop's step still runs after continue.
      if (Math.abs(x - middle) < 45 + layer * 48) continue;
      const [half, lean, fork] = [
        3 + layer * 5 + dice.between(0, 4),
        dice.between(-28, 28),
        dice.between(180, 420),
      ];
      // The trunk narrows to half its width at the top: a half of 20 gives 56 at the base and 28
      // above. The lean moves the top alone.
      canvas.polygon(
        [
          [x - half * 1.4, 720],
          [x + lean - half * 0.7, 0],
          [x + lean + half * 0.7, 0],
          [x + half * 1.4, 720],
        ],
        color,
      );
      // The branch leaves the trunk at half the lean, where the trunk's centre is midway up, and
      // ends in a point 170 higher.
      canvas.polygon(
        [
          [x + lean / 2, fork],
          [x + dice.pick([-1, 1]) * dice.between(60, 130), fork - 170],
          [x + lean / 2, fork + half * 2],
        ],
        color,
      );
    }
    // Mist goes over a layer before the next is painted, so the farthest trees lie under three
    // veils and the nearest under none. That is what separates the layers.
    if (layer < 3) canvas.rect(0, 380, width, 340, canvas.downwards([0, light, 0], [1, light, 0.26]));
  }
  ridge(canvas, 665, 9, dark);
  figure(canvas, middle, 675, dice.between(130, 190), dark);
  for (let spark = 0; spark < 14; spark++)
    canvas.glow(middle + dice.between(-260, 260), dice.between(380, 660), dice.between(5, 12), accent);
};

export const desert: Scene = (canvas, palette) => {
  const { dice, middle, width } = canvas;
  const { haze, dark } = palette;
  sky(canvas, palette, 580);
  sun(canvas, middle, dice.between(430, 480), dice.between(130, 185), palette);
  clouds(canvas, 240, 480, haze);
  // On a 600 wide canvas this gives two mesas: the first at 20 to 70, the second at 400 to 550,
  // and a third would start at 780 or later.
  for (let x = dice.between(20, 70); x < width; x += dice.between(380, 480)) {
    const mesa = 'M-130 0L-70-50L-62-150H-20L-14-135H20L26-70L40-66L44-140H56L62-55L130 0Z';
    canvas.at(x, 592, dice.pick([-1, 1]) * dice.between(0.7, 1.25), () =>
      canvas.path(mesa, mix(haze, dark, 0.45)),
    );
  }
  // Covers the feet of the mesas, which stand at 592.
  hill(canvas, 585, 22, canvas.downwards([0, mix(haze, dark, 0.35)], [0.5, dark]));
  hill(canvas, 650, -30, dark);
  // The cactus keeps at least 170 from the figure, on either side. The birds use 2 * middle - x,
  // its mirror image: with a middle of 300, a cactus at 500 puts them at 100.
  const x = middle + dice.pick([-1, 1]) * dice.between(170, 220);
  canvas.stroke(`M${x} 670V500M${x} 600q-38 0-38-30v-30M${x} 575q34 0 34-28v-22`, dark, 17);
  birds(canvas, 2 * middle - x, 310, dark);
  figure(canvas, middle, 660, dice.between(200, 290), dark, 'hat');
};

export const road: Scene = (canvas, palette) => {
  const { dice, middle, width } = canvas;
  const { haze, light, dark, accent } = palette;
  sky(canvas, palette, 470);
  sun(canvas, middle, 420, dice.between(110, 160), palette);
  clouds(canvas, 250, 440, dark);
  // Opens a valley where the road meets the horizon: no extra height at the middle, 20 at a
  // distance of 100, and a limit of 70 from 350 on.
  ridge(canvas, 465, 22, mix(haze, dark, 0.6), (distance) => Math.min(distance / 5, 70));
  canvas.rect(0, 478, width, 430, dark);
  // Widens from 16 at the horizon to 1240 at the bottom, which gives the perspective.
  canvas.polygon(
    [
      [middle - 8, 478],
      [middle + 8, 478],
      [middle + 620, 900],
      [middle - 620, 900],
    ],
    canvas.downwards([0, light], [0.25, mix(haze, dark, 0.45)], [0.8, dark]),
  );
  for (let streak = 0; streak < 16; streak++) {
    const [spread, near] = [dice.pick([-1, 1]) * dice.between(0.9, 3.4), dice.between(20, 130)];
    // A streak lies on a line through the vanishing point at middle, 478. With spread 2 and near
    // 50 it runs from 100 right and 50 down to 280 right and 140 down, the same ratio of 2. Other
    // offsets would break the sense of speed.
    canvas.stroke(
      `M${Math.round(middle + spread * near)} ${Math.round(478 + near)}l${Math.round(spread * 90)} 90`,
      dice.pick([light, accent]),
      dice.between(1, 3.5),
      0.55,
    );
  }
  // Drawn around the point where the wheels meet the road, so that placing, scaling and tilting it
  // as a whole keeps the lights on the body.
  const car = () => {
    canvas.path(
      'M-100 0V-22L-104-52L-88-68L-62-104Q0-112 62-104L88-68L104-52L100-22V0H70V-14H-70V0Z',
      mix(dark, BLACK, 0.6),
    );
    canvas.path('M-72-70L-55-97Q0-103 55-97L72-70Z', canvas.downwards([0, light], [1, haze]), 0.8);
    for (const side of [-1, 1]) {
      canvas.glow(side * 68, -47, 62, '#ff2a2a', 0.85);
      canvas.rect(side * 68 - 24, -52, 48, 10, '#ffb3a0', 1, 4);
    }
  };
  canvas.at(middle, 625, dice.between(1.1, 1.5), car, dice.between(-5, 5));
};

export const planet: Scene = (canvas, palette) => {
  const { dice, middle } = canvas;
  const { sky: top, haze, light, dark, accent } = palette;
  canvas.fill(canvas.downwards([0, dark], [0.45, top], [0.75, haze]));
  canvas.glow(middle + dice.between(-300, 300), 220, 420, accent, 0.3);
  stars(canvas, 90, 620);
  const [x, y, radius] = [middle + dice.between(-70, 70), dice.between(370, 430), dice.between(130, 215)];
  const isEclipse = dice.chance(0.35);
  const tilt = dice.between(-28, 28);
  // Draws half a ring; the sweep flag chooses the upper half with 1 and the lower with 0. Drawing
  // one before the disc and one after makes the ring pass behind the planet and then in front. The
  // shared tilt makes the halves meet, and radius / 100 keeps the ring at 1.75 radii.
  const ring = (sweep: number) =>
    canvas.at(
      x,
      y,
      radius / 100,
      () => {
        canvas.stroke(`M-175 0A175 34 0 0 ${sweep} 175 0`, light, 7, 0.6);
        canvas.stroke(`M-195 0A195 42 0 0 ${sweep} 195 0`, light, 2, 0.5);
      },
      tilt,
    );
  canvas.glow(x, y, radius * 2.3, light);
  if (isEclipse) {
    // The dark disc is 4 smaller and shifted by 2, so the white rim is 6 wide on the left and 2 on
    // the right. The glow sits on the thicker, upper left part.
    canvas.circle(x, y, radius + 4, WHITE);
    canvas.circle(x + 2, y + 2, radius, dark);
    canvas.glow(x - radius * 0.7, y - radius * 0.7, 110, WHITE);
  } else {
    ring(1);
    canvas.circle(x, y, radius, canvas.slantwise([0.1, mix(light, WHITE, 0.4)], [0.42, haze], [0.8, dark]));
    ring(0);
  }
  canvas.circle(
    x + dice.pick([-1, 1]) * 215,
    250,
    dice.between(12, 26),
    canvas.slantwise([0, WHITE], [0.8, top]),
  );
  ridge(canvas, 615, 42, canvas.downwards([0, mix(haze, dark, 0.55)], [0.3, mix(haze, light, 0.5)]));
  ridge(canvas, 680, 10, dark);
  figure(canvas, middle + dice.between(-60, 60), 690, 105, dark, 'coat');
};

export const depths: Scene = (canvas, { sky: top, haze, light, dark }) => {
  const { dice, middle, width } = canvas;
  canvas.fill(canvas.downwards([0, haze], [0.5, top], [1, dark]));
  canvas.glow(middle, 60, 560, light, 0.75);
  for (let x = -100; x < width + 100; x += dice.between(50, 120)) {
    // Squeezes the top of a ray towards the middle, so the rays fan out: with a middle of 300, a
    // foot at 0 starts at 195.
    const from = middle + (x - middle) * 0.35;
    canvas.polygon(
      [
        [from, 0],
        [from + 14, 0],
        [x + 60, 760],
        [x, 760],
      ],
      canvas.downwards([0, light, 0.3], [1, light, 0]),
    );
  }
  const whale =
    'M-230-10Q-225-62-120-66Q20-70 130-18Q175 0 200-18Q215-58 256-66Q244-36 230-12Q252 6 262 36Q222 30 200 8Q150 40 60 48Q10 56-40 54Q-20 100 20 128Q-60 112-96 50Q-215 36-230-10Z';
  // Both whales share these, so they swim the same way at the same angle; the small one is ahead
  // at middle + facing * 90.
  const [facing, tilt] = [dice.pick([-1, 1]), dice.between(-18, 18)];
  canvas.at(
    middle,
    420,
    facing * 1.02,
    () => canvas.path(whale, canvas.downwards([0, mix(top, dark, 0.4)], [0.6, dark])),
    tilt,
  );
  canvas.at(middle + facing * 90, 570, facing * 0.36, () => canvas.path(whale, dark, 0.85), tilt);
  for (let fish = 0; fish < 40; fish++)
    canvas.ellipse(
      middle + dice.between(-280, 280),
      dice.between(230, 330),
      dice.between(3, 7),
      1.7,
      dark,
      0.45,
    );
  // The sea floor comes last and covers the ends of the rays, which reach 760.
  ridge(canvas, 740, 36, dark);
};
