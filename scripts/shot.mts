/*
 * Drives the sample app through the steps given on the command line and saves a picture after
 * each. One phone page is opened for the whole run, and `take` acts on it for one step at a time.
 * The main loop then waits for the page to settle, takes the picture and prints what `screenshot`
 * returns.
 */
import { parseArgs } from 'node:util';
import { findBundler } from '@host/bundler';
import { openSample, PHONE_VIEWPORT } from '@test/journeys/support';

const USAGE = `npm run shot -- [--size 412x915]… [--scale 2] [--no-cloud] STEP…

Opens Ivro on the sample, takes the steps in order, and saves a picture after each.
  /movies        opens a path
  tap=Direct     taps the first thing with that label or text
  type=marées    types into the field that has the focus
  key=Escape     presses a key (Escape is the back button)
  scroll=800     scrolls the middle of the screen by that many points
  wait=3000      waits that many milliseconds
With \`npm run dev\` running, nothing has to be built first.`;

/**
 * `allowNegative` is what makes `--no-cloud` valid for the `cloud` option.
 */
const { values, positionals: steps } = parseArgs({
  allowPositionals: true,
  allowNegative: true,
  options: {
    size: { type: 'string', multiple: true, default: [`${PHONE_VIEWPORT.width}x${PHONE_VIEWPORT.height}`] },
    scale: { type: 'string', default: '1' },
    cloud: { type: 'boolean', default: true },
  },
});
if (steps.length === 0) {
  console.error(USAGE);
  process.exit(1);
}

const phone = await openSample({
  root: (await findBundler()) ?? undefined,
  hasCloud: values.cloud,
  browser: { deviceScaleFactor: Number(values.scale) },
});
try {
  // A further size repeats the steps on the same page, starting from where the previous size left
  // it.
  for (const size of values.size) {
    const [width = 0, height = 0] = size.split('x').map(Number);
    await phone.page.setViewportSize({ width, height });
    for (const [index, step] of steps.entries()) {
      await take(step, width, height);
      await phone.settle();
      // The words name the picture: step 1 "tap=Direct" at 412x915 gives "412x915-1-tap-Direct",
      // and "/", which has no words, gives "home".
      const words = step.match(/[\p{L}\d]+/gu) ?? ['home'];
      console.log(await phone.screenshot([size, index + 1, ...words].join('-')));
    }
  }
} finally {
  await phone.close();
  // The set prints a repeated error once.
  for (const error of new Set(phone.errors)) console.error(`The page reported: ${error}`);
}

async function take(step: string, width: number, height: number): Promise<void> {
  const { page } = phone;
  if (step.startsWith('/')) return phone.goto(step);
  // The first "=" splits the step, so "type=a=b" types "a=b"; a step without one has no action and
  // throws below.
  const [, action, value = ''] = /^(\w+)=(.*)$/.exec(step) ?? [];
  switch (action) {
    case 'tap':
      return page
        .getByLabel(value)
        .or(page.getByText(value))
        .filter({ visible: true })
        .first()
        .click({ timeout: 5000 });
    case 'type':
      return page.keyboard.type(value);
    case 'key':
      return page.keyboard.press(value);
    case 'scroll':
      // The wheel turns wherever the mouse is, so it goes to the middle first.
      await page.mouse.move(width / 2, height / 2);
      return page.mouse.wheel(0, Number(value));
    case 'wait':
      return page.waitForTimeout(Number(value));
    default:
      throw new Error(`Unknown step "${step}".\n${USAGE}`);
  }
}
