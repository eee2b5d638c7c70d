import type { World } from '@test/stand-ins';
import type { Dice } from '@test/stand-ins/random';
import type { Page } from 'playwright-core';
import { openInApp, SIZES } from './tour';

const CONTROLS = '[tabindex="0"], button, input, textarea';
const WORDS = [
  'mar',
  'PSG',
  'ly',
  'un film drôle',
  'AC/DC',
  '100 %',
  '0000',
  'é’"\\<b>',
  ' ',
  'x'.repeat(300),
];
const PROVIDER_TARGETS = ['panel', 'guide', 'media'] as const;
const FAULTS = ['hang', 'stall', 'cut', '401', '500', 'html'] as const;
const SWIPE_STEPS = 5;

type Scene = { page: Page; world: World; dice: Dice; paths: string[] };
/** Returns what it did, in words. */
type Move = (scene: Scene) => Promise<string>;

/**
 * The weights add up to 100, so each reads as a percentage: a tap is drawn 56 times in 100.
 */
const MOVES: [weight: number, move: Move][] = [
  [56, tap],
  [14, swipe],
  [10, goBack],
  [6, type],
  [6, followLink],
  [4, spoilServers],
  [3, restoreServers],
  [1, turn],
];
/**
 * Repeats each move as often as its weight, so that a plain `pick` from the list respects the
 * weights.
 */
const WEIGHTED_MOVES = MOVES.flatMap(([weight, move]) => Array<Move>(weight).fill(move));

export const makeMove: Move = (scene) => scene.dice.pick(WEIGHTED_MOVES)(scene);

/**
 * Undoes both kinds of trouble that `spoilServers` makes: faults on the three servers and the loss
 * of the network.
 */
export async function restoreServers({ page, world }: Pick<Scene, 'page' | 'world'>): Promise<string> {
  for (const server of [world.provider, world.cloud, world.scores]) server.behave();
  await page.context().setOffline(false);
  return 'the servers come back';
}

async function tap({ page, dice }: Scene): Promise<string> {
  const controls = await reachable(page, CONTROLS);
  if (controls.length === 0) return 'nothing to tap';
  const { x, y, name } = dice.pick(controls);
  await page.touchscreen.tap(x, y);
  return `tap ${name}`;
}

async function type({ page, dice }: Scene): Promise<string> {
  const fields = await reachable(page, 'input, textarea');
  if (fields.length === 0) return 'nothing to type in';
  const { x, y, name } = dice.pick(fields);
  const text = dice.pick(WORDS);
  await page.touchscreen.tap(x, y);
  await page.keyboard.insertText(text);
  if (dice.chance(0.5)) await page.keyboard.press('Enter');
  return `type ${text.slice(0, 20)} in ${name}`;
}

async function swipe({ page, dice }: Scene): Promise<string> {
  const { width = 0, height = 0 } = page.viewportSize() ?? {};
  const from = { x: dice.between(0.2, 0.8) * width, y: dice.between(0.2, 0.8) * height };
  // Mostly upwards, so that the ends of the pages are reached.
  const [byX, byY] = dice.pick([
    [0, -0.6],
    [0, -0.6],
    [0, 0.4],
    [-0.6, 0],
    [0.6, 0],
  ] as const);
  // Playwright's `touchscreen` only taps, so the drag is sent through the DevTools protocol.
  const devtools = await page.context().newCDPSession(page);
  // Six points, from share 0 to share 1: on a window 915 high, a move of -0.6 travels 549 px up in
  // steps of about 110. Step 0 puts the finger down; the others move it.
  for (let step = 0; step <= SWIPE_STEPS; step++) {
    const share = step / SWIPE_STEPS;
    const touchPoints = [{ x: from.x + byX * width * share, y: from.y + byY * height * share }];
    await devtools.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints });
  }
  await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await devtools.detach();
  return `swipe by ${byX}, ${byY}`;
}

/** The phone's back button closes the top layer or leaves the page; the browser has a key for each. */
async function goBack({ page, dice }: Scene): Promise<string> {
  if (dice.chance(0.6)) return page.keyboard.press('Escape').then(() => 'escape');
  await page.evaluate(() => {
    // On the first entry the index is -1 and gives `undefined`, so nothing happens. An entry of
    // another document is left alone too, as going there would unload the running app.
    const previous = navigation.entries()[(navigation.currentEntry?.index ?? 0) - 1];
    if (previous?.sameDocument) history.back();
  });
  return 'back';
}

async function followLink({ page, dice, paths }: Scene): Promise<string> {
  const path = dice.pick(paths);
  await openInApp(page, path);
  return `open ${path}`;
}

/**
 * A fault stays until `restoreServers` is drawn, so several moves may meet it.
 */
async function spoilServers({ page, world, dice }: Scene): Promise<string> {
  const fault = dice.pick(FAULTS);
  const target = dice.pick([...PROVIDER_TARGETS, 'cloud', 'scores', 'network'] as const);
  if (target === 'network')
    return page
      .context()
      .setOffline(true)
      .then(() => 'go offline');
  if (target === 'cloud') world.cloud.misbehave('/', fault);
  else if (target === 'scores') world.scores.misbehave('*', fault);
  else world.provider.misbehave(target, fault);
  return `${target}: ${fault}`;
}

async function turn({ page, dice }: Scene): Promise<string> {
  const size = dice.pick(SIZES);
  await page.setViewportSize(size);
  return `resize to ${size.width}`;
}

/** The middles of the matching elements that a finger can reach now. */
function reachable(page: Page, selector: string) {
  return page.evaluate(
    (selector) =>
      [...document.querySelectorAll(selector)].flatMap((control) => {
        const { left, top, width, height } = control.getBoundingClientRect();
        const [x, y] = [left + width / 2, top + height / 2];
        const name = (control.ariaLabel ?? control.textContent).slice(0, 60);
        // `elementFromPoint` gives null outside the window and the covering element under a layer;
        // both drop the control. A hit on a child, such as a button's label, still counts.
        return control.contains(document.elementFromPoint(x, y)) ? [{ x, y, name }] : [];
      }),
    selector,
  );
}
