/*
 * Opens paths of the app one after another and holds each to the same checks: loading ends,
 * something is drawn, no adult name shows, and no accessibility, keyboard, width or logged fault
 * is left. `visit` is the loop that three of the tests share. The tests under `describe` use one
 * phone and run in order, so the search for secrets at the end covers what the two tours before it
 * have left in the profile. The empty library gets a phone of its own.
 */
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { afterAll, beforeAll, describe, expect, onTestFinished, test } from 'vitest';
import { SYNC_SECRET_KEY } from '@/core/sync/membership';
import { openPhone, openSample, type Phone, type SamplePhone, SMALLEST } from './support';
import { appOf } from './support/app-context';
import {
  accessibilityFaults,
  isBlank,
  keyboardGaps,
  loadingSigns,
  sidewaysOverflow,
} from './support/inspect';
import { ADULT_NAMES, type AdultIds, liveIn, outgoingTexts, PIN } from './support/lived-in';
import { everyPath, openInApp, SIZES } from './support/tour';

const TOUR = { timeout: 600_000 };
/** Where the browser keeps what a site stores. */
const SITE_FOLDERS = /\/(File System|IndexedDB|Local Storage|Session Storage|WebStorage)\b/;

/**
 * A failed poll ends the tour at that path, while a soft check only notes the fault and lets the
 * tour go on, so one run can report faults on many paths.
 */
async function visit(phone: Phone, paths: string[], sizes = [SMALLEST]): Promise<void> {
  const { page } = phone;
  for (const path of paths) {
    await openInApp(page, path);
    await phone.settle();
    await expect.poll(() => loadingSigns(page).count(), { message: `${path} keeps loading` }).toBe(0);
    await expect.poll(() => isBlank(page), { message: `${path} is blank` }).toBe(false);
    expect.soft(ADULT_NAMES.exec(await page.locator('#root').innerHTML())?.[0], path).toBeUndefined();
    expect.soft(await keyboardGaps(page), path).toEqual([]);
    // Polled, since a text that is still fading in has too little contrast.
    await expect.poll(() => accessibilityFaults(page), { message: path }).toEqual([]);
    // The size set last stays for the next path, whose first checks then run at it.
    for (const size of sizes) {
      await page.setViewportSize(size);
      await expect.poll(() => sidewaysOverflow(page), { message: `${path} at ${size.width}` }).toEqual([]);
    }
    // Taking the errors out of the list blames each one on the path that was open when it came.
    expect.soft(phone.errors.splice(0), path).toEqual([]);
  }
}

describe('on a phone in daily use, with the adult lock closed', () => {
  let phone: SamplePhone;
  let adult: AdultIds;

  beforeAll(async () => {
    phone = await openSample({ hasCloud: true, size: SMALLEST, browser: { permissions: ['notifications'] } });
    adult = await liveIn(phone);
  });
  afterAll(() => phone?.close());

  test('every route fits every size, is accessible, and names no adult title', TOUR, async () => {
    const adultPaths = [`/movie/${adult.movieId}`, `/channel/${adult.channelId}`, '/search?q=velour'];
    await visit(phone, [...(await everyPath(phone.page)), ...adultPaths], SIZES);
    expect((await outgoingTexts(phone)).filter((text) => ADULT_NAMES.test(text))).toEqual([]);
  });

  test('every route comes to rest offline', TOUR, async () => {
    const paths = await everyPath(phone.page);
    await phone.page.context().setOffline(true);
    // The next test uses the same context, so the network has to return even if the tour fails.
    onTestFinished(() => phone.page.context().setOffline(false));
    await visit(phone, paths);
  });

  test('afterwards no secret stands in the log or in a stored file', async () => {
    const app = await appOf(phone.page);
    const { log, space } = await app.evaluate(
      async ({ platform, services }, key) => ({
        log: JSON.stringify(platform.logs()),
        space: JSON.parse((await services.secrets.get(key)) ?? ''),
      }),
      SYNC_SECRET_KEY,
    );
    const { provider, cloud } = phone.world;
    // The code is searched for with its quotes, as bare digits could turn up by chance inside a
    // longer number.
    const secrets = [provider.password, cloud.key, `"${PIN}"`, space.secret, space.keyHex];
    await phone.restart('/favicon.ico');
    const files = await storedFiles(phone);

    // Shows that the search reads the right files: without a text known to be stored, an empty
    // list would pass the next check too.
    expect(files.some((bytes) => bytes.includes('Angle aveugle'))).toBe(true);
    expect(secrets.filter((secret) => [log, ...files].some((held) => held.includes(secret)))).toEqual([]);
  });
});

test('every route opens on an empty library', TOUR, async () => {
  const phone = await openPhone({ browser: { viewport: SMALLEST } });
  onTestFinished(() => phone.close());
  const app = await appOf(phone.page);
  // A new phone starts in the welcome, which would stand before the routes.
  await app.evaluate(({ updatePreferences }) => updatePreferences({ onboardingCompleted: true }));
  await visit(phone, await everyPath(phone.page));
});

async function storedFiles({ profile }: Phone): Promise<Buffer[]> {
  const entries = await readdir(profile, { recursive: true, withFileTypes: true });
  // The folder decides, not the file's name: a file in "/p/Local Storage/leveldb" is kept, one in
  // "/p/Cache" is not.
  const files = entries.filter((entry) => entry.isFile() && SITE_FOLDERS.test(entry.parentPath));
  return Promise.all(
    files.map(({ parentPath, name }) => readFile(join(parentPath, name)).catch(emptyIfGone)),
  );
}

/** The browser replaces the files of its own indexes while it starts. */
function emptyIfGone(error: NodeJS.ErrnoException): Buffer {
  // A file can go between the listing and the reading. Other errors are thrown on, or a file that
  // was never searched would count as searched.
  if (error.code === 'ENOENT') return Buffer.alloc(0);
  throw error;
}
