/*
 * Paints two scenes with characters: a crowd of people under confetti, and a pair of animals among
 * hills. A scene fills the background, then places its characters with canvas.at(), while person()
 * and animal() draw around their own origin and know nothing of position or size. They take their
 * looks from the canvas's dice as they go, so two calls can give two different characters.
 * Whatever is painted later covers what came before, so the order of the calls sets the depth.
 */
import { type Canvas, mix } from '@test/stand-ins/art/canvas';
import { BLACK, hill, rays, type Scene, WHITE } from './props';

const INK = '#2b1a17';
const SKINS = ['#f7cfae', '#eeb78e', '#d39468', '#9c6240', '#6f432b'];
const HAIRS = ['#2b1a17', '#5a3420', '#b8542a', '#e2b04a', '#d9d9d9'];
const CLOTHES = ['#e63946', '#1d3557', '#2a9d8f', '#ffffff', '#7b4bb7', '#f77f00', '#2274d9'];
const FURS = ['#f28a30', '#8f6bd8', '#b07a4f', '#58b7e8', '#f48fb1', '#9aa7b5', '#7cc957'];

/**
 * Paths around a head centred on 0, 0. The part behind is painted before the body and the part in
 * front after the face; an empty string means there is no such part, and person() skips it.
 */
const HAIRCUTS = [
  { behind: '', front: 'M-52-6Q-62-72 0-72Q62-72 52-6Q44-40 22-42Q-20-26-44-38Z' },
  {
    behind: 'M-62 70Q-80-76 0-74Q80-76 62 70Z',
    front: 'M-52-4Q-56-68 0-68Q56-68 52-4Q30-24 10-48Q-16-20-52-4Z',
  },
  { behind: 'M-70 10A76 72 0 1 1 70 10Z', front: 'M-50-20Q-46-66 0-66Q46-66 50-20Q0-56-50-20Z' },
  { behind: 'M-24-66a27 27 0 1 1 48 0Z', front: 'M-52-4Q-58-68 0-68Q58-68 52-4Q40-42 0-44Q-40-42-52-4Z' },
  { behind: 'M-58 4Q-64-36-44-42H44Q64-36 58 4Z', front: '' },
];
/**
 * One ear each, on the left; animal() mirrors it for the other side.
 */
const EARS = [
  'M-112-40L-118-168L-30-104Z',
  'M-128-62a44 44 0 1 1 70-40Z',
  'M-76-80Q-124-236-66-240Q-18-226-26-100Z',
];

/** The cast, crowded together. */
export const ensemble: Scene = (canvas, { sky, haze, light, accent }) => {
  const { dice, middle, width } = canvas;
  canvas.fill(canvas.downwards([0, sky], [1, haze]));
  if (dice.chance(0.5)) rays(canvas, middle, 640, 14, light, 0.22);
  else canvas.circle(middle, 660, 320, light, 0.55);
  // The count grows with the width: 38 scraps on a canvas 600 wide, 100 on one of 1600.
  for (let scrap = 0; scrap < width / 16; scrap++) {
    const draw = () => canvas.rect(0, 0, 12, 6, dice.pick([WHITE, accent, light]), 0.8);
    canvas.at(dice.between(0, width), dice.between(330, 700), 1, draw, dice.between(0, 180));
  }
  // Groups of two, three or five, as offset from the middle, height and scale. In the larger
  // groups the middle person comes last and is the biggest, so as to stand in front of the others.
  const casts = [
    [
      [-118, 590, 1.75],
      [118, 610, 1.75],
    ],
    [
      [-175, 570, 1.4],
      [175, 570, 1.4],
      [0, 640, 1.7],
    ],
    [
      [-105, 490, 1.2],
      [105, 480, 1.2],
      [-200, 660, 1.25],
      [200, 660, 1.25],
      [0, 690, 1.45],
    ],
  ] as const;
  // The last argument leans people away from the middle: an offset of -175 gives -6.25, 175 gives
  // 6.25, and 0 stays upright.
  for (const [x, y, scale] of dice.pick(casts)) canvas.at(middle + x, y, scale, () => person(canvas), x / 28);
};

export const creature: Scene = (canvas, { sky, haze, light, accent }) => {
  const { dice, middle, width } = canvas;
  canvas.fill(canvas.downwards([0, sky], [0.55, haze], [0.8, light]));
  canvas.glow(middle, 560, 400, WHITE, 0.6);
  // A new step is drawn after each cloud. It starts at 190, so the loop always gets past the
  // width.
  for (let x = dice.between(0, 80); x < width; x += dice.between(190, 300)) {
    const cloud = () =>
      canvas.path('M-70 0a26 26 0 0 1 16-44a40 40 0 0 1 74-12a30 30 0 0 1 44 56Z', WHITE, 0.8);
    canvas.at(x, dice.between(400, 560), dice.between(0.7, 1.2), cloud);
  }
  const grass = mix(dice.pick(['#46b35a', '#27a383', '#8cc63f']), sky, 0.15);
  hill(canvas, 700, 90, mix(grass, light, 0.4));
  hill(canvas, 770, -80, grass);
  // One draw sets both places, which keeps the animals on opposite sides: with 1, the large one is
  // at middle - 40 and the small one at middle + 185; with -1 they swap.
  const side = dice.pick([-1, 1]);
  canvas.at(middle - side * 40, 620, 1.15, () => animal(canvas), side * -5);
  canvas.at(middle + side * 185, 770, 0.52, () => animal(canvas), side * 10);
  // Comes after the animals to cover their lower ends. The large body reaches 620 + 1.15 * 300 =
  // 965, well below this hill's 880.
  hill(canvas, 880, 40, mix(grass, BLACK, 0.25));
  for (let x = 10; x < width; x += dice.between(25, 70))
    canvas.circle(x, dice.between(868, 896), 6, dice.pick([WHITE, accent, light]));
};

/**
 * Painted from back to front: hair behind, clothes, neck, ears, face, front hair, then the
 * features. Moving the face before the neck would put the neck over the chin.
 */
function person(canvas: Canvas): void {
  const { dice } = canvas;
  const [skin, hair, haircut] = [dice.pick(SKINS), dice.pick(HAIRS), dice.pick(HAIRCUTS)];
  // One glance serves both eyes, so they look the same way. At 4, a pupil of radius 5 reaches 9
  // from the eye's centre and stays within the white's 10.
  const [shade, cloth, glance] = [mix(skin, INK, 0.2), dice.pick(CLOTHES), dice.between(-4, 4)];
  if (haircut.behind) canvas.path(haircut.behind, hair);
  canvas.path(
    'M-98 420L-90 128Q-84 84-22 76H22Q84 84 90 128L98 420Z',
    canvas.downwards([0, cloth], [1, mix(cloth, BLACK, 0.4)]),
  );
  canvas.path('M-18 40H18V78Q0 104-18 78Z', shade);
  if (dice.chance(0.5))
    canvas.path('M-20 70L0 96L-22 112L-36 80ZM20 70L0 96L22 112L36 80Z', mix(cloth, WHITE, 0.75));
  for (const side of [-1, 1]) canvas.circle(side * 50, 6, 10, shade);
  canvas.ellipse(0, 0, 50, 62, skin);
  if (haircut.front) canvas.path(haircut.front, hair);
  // Drawn before the loop so that both lenses appear or neither does. The height of the brow is
  // drawn inside it, which lets the two brows differ.
  const hasGlasses = dice.chance(0.3);
  for (const side of [-1, 1]) {
    canvas.circle(side * 31, 22, 10, '#ff5a5a', 0.2);
    canvas.ellipse(side * 19, -3, 10, 9, WHITE);
    canvas.circle(side * 19 + glance, -3, 5, INK);
    canvas.stroke(
      `M${side * 9} ${dice.whole(-25, -17)}Q${side * 20}-27 ${side * 30}-19`,
      mix(hair, INK, 0.5),
      4,
    );
    // Starts at the bridge and draws one lens as two half circles from 4 to 34, centred on the eye
    // at 19. A negative side gives the mirrored lens.
    if (hasGlasses)
      canvas.stroke(`M0-4H${side * 4}a15 15 0 1 1 ${side * 30} 0a15 15 0 1 1 ${side * -30} 0`, INK, 3);
  }
  canvas.stroke('M1 4Q10 19-2 20', shade, 3.5);
  // With 'laugh' listed twice, it has 2 of the 4 places.
  const mood = dice.pick(['laugh', 'laugh', 'gasp', 'smirk']);
  if (mood === 'gasp') canvas.ellipse(0, 39, 9, 11, '#6b1c1c');
  if (mood === 'smirk') canvas.stroke('M-15 38Q4 44 18 31', '#6b1c1c', 4);
  if (mood === 'laugh') {
    canvas.path('M-22 29H22Q18 52 0 52Q-18 52-22 29Z', '#6b1c1c');
    canvas.path('M-19 30H19L16 38H-16Z', WHITE);
  }
}

function animal(canvas: Canvas): void {
  const { dice } = canvas;
  // The glance moves both pupils together. 7 is about the limit: a pupil of radius 22 at 48 - 7
  // has its edge at 19, which is also where the white begins, at 52 - 33.
  const [fur, ear, glance] = [dice.pick(FURS), dice.pick(EARS), dice.between(-7, 7)];
  const [pale, deep] = [mix(fur, WHITE, 0.75), mix(fur, INK, 0.25)];
  for (const side of [-1, 1]) canvas.ellipse(side * 98, 130, 28, 54, deep);
  canvas.ellipse(0, 175, 100, 125, canvas.downwards([0, deep], [0.5, fur]));
  canvas.ellipse(0, 195, 62, 85, pale);
  for (const side of [-1, 1]) {
    // A scale of -1 mirrors the left ear to the right. The pink inside is the same path at 0.78,
    // moved so that a rim of the darker ear shows; the head is painted later and covers the base
    // of both.
    canvas.at(0, 0, side, () => canvas.path(ear, deep));
    canvas.at(side * 15, -22, side * 0.78, () => canvas.path(ear, '#ffc2c9'));
  }
  canvas.ellipse(0, 0, 135, 115, canvas.downwards([0, mix(fur, WHITE, 0.2)], [1, fur]));
  canvas.ellipse(0, 52, 72, 52, pale);
  for (const side of [-1, 1]) {
    canvas.circle(side * 96, 40, 19, '#ff5a7a', 0.35);
    canvas.ellipse(side * 52, -14, 33, 38, WHITE);
    canvas.circle(side * 48 + glance, -10, 22, INK);
    // The highlight is shifted by -8 on both sides and not mirrored, so the light seems to come
    // from one direction.
    canvas.circle(side * 48 + glance - 8, -19, 8, WHITE);
  }
  canvas.path('M-17 26Q0 18 17 26Q10 44 0 45Q-10 44-17 26Z', INK);
  canvas.path('M-30 58Q0 66 30 58Q22 92 0 92Q-22 92-30 58Z', '#7a1f2b');
  canvas.ellipse(0, 83, 14, 8, '#ff8a9b');
}
