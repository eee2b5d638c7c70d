/*
 * Holds the product drawings as lists of SVG fragments, built once when the module loads and
 * without any dice. `pictureAt` centres and scales a list and defines the gradient that `ACCENT`
 * points to, so the same drawing takes on other colours in each picture. Within a list, later
 * fragments cover earlier ones: bodies come first, then the details on them. Phone, laptop and
 * television share `screen` for their displays.
 */
import { disc, rect, repeat, shape, stroke } from './svg';

/**
 * Also painted over lighter parts to make them look hollow: each stick of the gamepad is a grey
 * disc of radius 14 with one of radius 9 in this colour on top, which leaves a ring.
 */
const CASE = '#1b1e27';
const METAL = '#b9c0cd';
const SHELL = '#f2f4f8';
/** The picture defines this gradient, in its own colours. */
const ACCENT = 'url(#accent)';

/** Each is drawn around the origin, within 100 of it. */
export const PRODUCTS = {
  phone: [
    rect(-78, -84, 84, 172, ACCENT, 15),
    rect(-70, -76, 34, 52, CASE, 11),
    repeat(2, (i) => disc(-53, -62 + i * 24, 9, METAL) + disc(-53, -62 + i * 24, 6, '#0b1030')),
    screen(-14, -94, 90, 186, 16),
    rect(19, -84, 24, 7, CASE, 4),
  ],
  laptop: [
    screen(-84, -62, 168, 112, 8),
    shape('M-100 50H100q0 11-12 11H-88q-12 0-12-11', METAL),
    rect(-16, 50, 32, 4, '#8790a1', 2),
  ],
  television: [stroke('M-56 46l-12 22M56 46l12 22', METAL, 5), screen(-100, -66, 200, 116, 4)],
  headphones: [
    stroke('M-62 20V-14a62 66 0 0 1 124 0V20', CASE, 13),
    stroke('M-40-62a62 66 0 0 1 80 0', METAL, 18),
    rect(-84, 2, 34, 76, ACCENT, 17) + rect(-58, -4, 24, 88, CASE, 12),
    rect(50, 2, 34, 76, ACCENT, 17) + rect(34, -4, 24, 88, CASE, 12),
  ],
  gamepad: [
    shape(
      'M-56-50H56Q84-48 96 30Q100 64 76 64Q62 62 44 28H-44Q-62 62-76 64Q-100 64-96 30Q-84-48-56-50',
      CASE,
    ),
    rect(-28, -50, 56, 34, ACCENT, 7),
    stroke('M-70-16h26M-57-29v26', METAL, 8),
    disc(57, -29, 6, '#ffd23f') +
      disc(70, -16, 6, '#f0566a') +
      disc(57, -3, 6, '#35c98b') +
      disc(44, -16, 6, '#54a0ff'),
    ...[-26, 26].map((x) => disc(x, 10, 14, '#454c5e') + disc(x, 10, 9, CASE)),
  ],
  watch: [
    rect(-29, -98, 58, 196, ACCENT, 20),
    rect(44, -22, 10, 22, METAL, 4) + rect(-48, -56, 96, 112, METAL, 28) + rect(-44, -52, 88, 104, CASE, 25),
    stroke('M0-32a32 32 0 1 1-32 32', '#f0566a', 8) +
      stroke('M0-20a20 20 0 1 1-14 34', '#9be564', 8) +
      stroke('M0-8a8 8 0 0 1 0 16', '#54d6ff', 7),
  ],
  speaker: [
    rect(-54, -90, 108, 180, ACCENT, 24),
    disc(0, 30, 41, CASE) + disc(0, 30, 30, '#3a4152') + disc(0, 30, 12, CASE),
    disc(0, -48, 20, CASE) + disc(0, -48, 8, METAL),
  ],
  chip: [
    repeat(7, (i) => stroke(`M${i * 16 - 48}-84V84M-84 ${i * 16 - 48}H84`, '#e5b454', 6)),
    rect(-68, -68, 136, 136, CASE, 12) + rect(-44, -44, 88, 88, ACCENT, 8),
    repeat(4, (i) =>
      rect((i % 2) * 34 - 31, Math.floor(i / 2) * 34 - 31, 28, 28, '#fff', 4, 'opacity=".35"'),
    ),
  ],
  camera: [
    rect(-72, -56, 26, 14, '#d8394a', 4) + shape('M-28-44l12-24h44l12 24Z', METAL),
    rect(-92, -46, 184, 112, METAL, 14) + rect(-92, -18, 184, 70, CASE),
    disc(6, 12, 50, '#3a4152') +
      disc(6, 12, 40, CASE) +
      disc(6, 12, 28, ACCENT) +
      disc(-3, 2, 8, '#fff', 0.6),
  ],
  coffee: [
    rect(-62, -88, 124, 176, ACCENT, 14) + rect(-48, -30, 96, 100, CASE, 6),
    rect(-48, -74, 58, 28, CASE, 5) + disc(34, -60, 13, SHELL) + rect(-16, -30, 32, 20, METAL, 3),
    stroke('M0-10V28', '#b9783f', 3) +
      shape('M-22 28H22Q22 66 0 66Q-22 66-22 28', SHELL) +
      stroke('M21 36q17 6-3 18', SHELL, 4),
  ],
  vacuum: [
    stroke('M-62 58l-30 8M-62 58l-14 30M-62 58l-26-14', '#6c7486', 3),
    disc(0, 0, 84, CASE) + disc(0, 0, 76, '#3a4152') + stroke('M-68 22a72 72 0 0 0 136 0', METAL, 3),
    disc(0, -24, 27, CASE) + disc(0, -24, 20, ACCENT) + rect(-16, 34, 32, 10, METAL, 5),
  ],
  bicycle: [
    ...[-96, 20].map((x) => stroke(`M${x} 30a38 38 0 1 0 76 0a38 38 0 1 0-76 0`, CASE, 6)),
    stroke('M-58 30L-26-22H40L-8 30ZM-8 30L-30-38M58 30L35-42', ACCENT, 7),
    stroke('M-42-42h24M35-44l-4-10h20M26-6L6 15', CASE, 8) + disc(-8, 30, 9, CASE),
  ],
};

/**
 * `x` and `y` are the top left corner of the whole device, rim included, and `radius` is that of
 * its outer corners.
 */
function screen(x: number, y: number, width: number, height: number, radius: number): string {
  // The rim takes 4 on each side. `bottom` lies one radius above the lower edge of the panel, to
  // leave room for the rounded corners of the wave. For the television, `left` is -96, `bottom` 42
  // and `inner` 192, with the panel ending at 46.
  const [left, bottom, inner] = [x + 4, y + height - 4 - radius, width - 8];
  // Goes up the left side, across in two halves of `inner / 2`, down the right side and back along
  // the bottom. `t` mirrors the control point of the first half, so the two meet without a kink.
  // On the television the wave starts at y 18.8 on the left and ends at -7.3 on the right.
  const wave = `M${left} ${bottom}v${-height / 5}q${inner / 4} ${-height / 3} ${inner / 2} ${-height / 10}t${inner / 2} ${-height / 8}V${bottom}v${radius / 2}q0 ${radius / 2} ${-radius / 2} ${radius / 2}H${left + radius / 2}q${-radius / 2} 0 ${-radius / 2} ${-radius / 2}Z`;
  // The order matters: the panel covers all but the rim of the case, and the half-transparent wave
  // comes last to darken the colours below it. Positions follow the width and height, but the
  // light disc keeps its radius of 13 on every device.
  return (
    rect(x, y, width, height, CASE, radius) +
    rect(left, y + 4, inner, height - 8, ACCENT, radius * 0.7) +
    disc(x + width * 0.68, y + height * 0.32, 13, '#fff', 0.8) +
    shape(wave, '#140f38', 0.5)
  );
}
