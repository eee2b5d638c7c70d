import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from 'playwright-core';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** The browser that IVRO_CHROMIUM names, or else the first one on the PATH, or else Playwright's own. */
export function findChromium(): string | null {
  if (process.env.IVRO_CHROMIUM) return process.env.IVRO_CHROMIUM;
  const folders: string[] = process.env.PATH?.split(delimiter) ?? [];
  const candidates = NAMES.flatMap((name) => folders.map((folder) => join(folder, name)));
  return [...candidates, chromium.executablePath()].find((path) => existsSync(path)) ?? null;
}
