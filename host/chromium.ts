import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

/** The browser that IVRO_CHROMIUM names, or else the first one on the PATH. */
export function findChromium(): string | null {
  const folders: string[] = process.env.PATH?.split(delimiter) ?? [];
  const candidates = NAMES.flatMap((name) => folders.map((folder) => join(folder, name)));
  return process.env.IVRO_CHROMIUM || (candidates.find((path) => existsSync(path)) ?? null);
}
