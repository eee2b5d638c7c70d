/*
 * Renders the SVG files of the assets folder as PNG files, one after the other, in a single
 * Chromium page.
 */
import { readdir, readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { findChromium } from '@host/chromium';
import { PROJECT_ROOT } from '@host/expo';
import { chromium } from 'playwright-core';

/** Draws each `assets/x.svg` as `assets/x.png`. Run it with `npx tsx` after changing a drawing. */
async function renderIcons(): Promise<void> {
  const executablePath = findChromium();
  if (!executablePath) throw new Error('Drawing the icons needs Chromium on the PATH.');
  const folder = join(PROJECT_ROOT, 'assets');
  const drawings = (await readdir(folder)).filter((name) => name.endsWith('.svg'));
  const browser = await chromium.launch({ executablePath });
  try {
    const page = await browser.newPage({ viewport: { width: 1200, height: 1200 } });
    for (const name of drawings) {
      // The drawing becomes the page's content, so the `svg` locator below finds it and the
      // picture takes that element's box, not the whole viewport.
      await page.setContent(await readFile(join(folder, name), 'utf8'));
      const path = join(folder, name.replace(/svg$/, 'png'));
      // Without `omitBackground`, transparent areas would come out white.
      await page.locator('svg').screenshot({ path, omitBackground: true });
    }
  } finally {
    await browser.close();
  }
}

renderIcons().catch((error: unknown) => {
  console.error(error);
  // Setting the code, rather than exiting, lets Node.js finish pending output first.
  process.exitCode = 1;
});
