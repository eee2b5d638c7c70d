import { findChromium } from '@host/chromium';
import { type BrowserContext, type BrowserContextOptions, chromium } from 'playwright-core';

export const PHONE_VIEWPORT = { width: 412, height: 915 };
export const TURNED = { width: 915, height: 412 };
export const SMALLEST = { width: 360, height: 640 };

const CHROMIUM_FLAGS = [
  '--disable-background-networking',
  '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1, EXCLUDE localhost',
  '--autoplay-policy=no-user-gesture-required',
  '--mute-audio',
  // Lets a page list and switch a film's languages, as the phone does.
  '--enable-blink-features=AudioVideoTracks',
];

/** The profile is on disk: a throw-away context would keep the database in memory, with other timings. */
export function launchChromium(profile: string, options: BrowserContextOptions): Promise<BrowserContext> {
  const executablePath = findChromium();
  if (!executablePath)
    throw new Error('The journeys need Chromium on the PATH, or its path in IVRO_CHROMIUM.');
  return chromium.launchPersistentContext(profile, {
    executablePath,
    args: CHROMIUM_FLAGS,
    viewport: PHONE_VIEWPORT,
    hasTouch: true,
    locale: 'fr-FR',
    timezoneId: 'Europe/Paris',
    colorScheme: 'dark',
    ...options,
  });
}
