import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildWeb } from '@host/build';
import { findBundler } from '@host/bundler';
import { PROJECT_ROOT } from '@host/expo';
import { type HostServerOptions, startHostServer } from '@host/server';
import type { BrowserContext, BrowserContextOptions, Page } from 'playwright-core';
import { launchChromium } from './browser';
import { settle } from './settle';

const SCREENSHOTS = join(PROJECT_ROOT, 'build/screenshots');
const ACTION_TIMEOUT_MS = 90_000;
/** On a busy machine, Chromium has left a capture without an answer. */
const CAPTURE = { timeout: 20_000, attempts: 4 };

export type PhoneOptions = {
  /** A page to open instead of the app, from the project's root: "test/kit/index.tsx". */
  entry?: string;
  /** A build that is already there, or a running bundler, instead of an up-to-date build. */
  root?: HostServerOptions['root'];
  /** The first path to open; "/" by default. */
  path?: string;
  /** Overrides of the phone's viewport, scale, locale, motion… */
  browser?: BrowserContextOptions;
  devAccount?: HostServerOptions['devAccount'];
  cloud?: HostServerOptions['cloud'];
  /** Any other host name is out of reach. */
  leads?: HostServerOptions['leads'];
};

export type Phone = {
  /** Another one after each `restart`. */
  readonly page: Page;
  /** The host's address, without a slash at the end. */
  readonly url: string;
  /** The folder that holds the browser's data. */
  readonly profile: string;
  /** What pages threw or wrote to the console as an error. A journey expects it to stay empty. */
  readonly errors: string[];
  goto(path: string): Promise<void>;
  /** Quits the browser and opens it again on the same data. */
  restart(path?: string): Promise<void>;
  /** Waits until the page is fit to be photographed. */
  settle(): Promise<void>;
  /** Saves build/screenshots/<name>.png and returns its path. */
  screenshot(name: string): Promise<string>;
  close(): Promise<void>;
};

export const openPhones = new Set<Phone>();

/** Builds, serves and opens the app in a Chromium of a phone's size that holds no data yet. */
export async function openPhone(options: PhoneOptions = {}): Promise<Phone> {
  const root = options.root ?? (await currentApp(options.entry));
  const { devAccount, cloud, leads } = options;
  const host = await startHostServer({ root, devAccount, cloud, leads, isSealed: true });
  const profile = await mkdtemp(join(tmpdir(), 'ivro-profile-'));
  const errors: string[] = [];
  let browser: BrowserContext | undefined;

  async function launch(path = '/'): Promise<Page> {
    await browser?.close();
    browser = await launchChromium(profile, options.browser ?? {});
    browser.setDefaultTimeout(ACTION_TIMEOUT_MS);
    collectErrors(browser, errors);
    if (process.env.VITEST) await holdSeasonStill(browser);
    const page = browser.pages()[0] ?? (await browser.newPage());
    await page.goto(host.url + path);
    return page;
  }

  async function close(): Promise<void> {
    await browser?.close();
    await host.close();
    await rm(profile, { recursive: true, force: true, maxRetries: 5 });
  }

  let page = await launch(options.path).catch(async (error: unknown) => {
    await close();
    throw error;
  });

  const phone: Phone = {
    get page() {
      return page;
    },
    url: host.url,
    profile,
    errors,
    async goto(path) {
      await page.goto(host.url + path);
    },
    async restart(path) {
      page = await launch(path);
    },
    settle: () => settle(page),
    async screenshot(name) {
      const path = join(SCREENSHOTS, `${name}.png`);
      for (let attempt = 1; ; attempt++) {
        try {
          await page.screenshot({ path, timeout: CAPTURE.timeout });
          return path;
        } catch (error) {
          if (attempt === CAPTURE.attempts) throw error;
        }
      }
    },
    close() {
      openPhones.delete(phone);
      return close();
    },
  };
  openPhones.add(phone);
  return phone;
}

/** With IVRO_HOT set, a running `npm run dev` serves the app, and nothing has to be built. */
async function currentApp(entry?: string): Promise<string | URL> {
  const bundler = process.env.IVRO_HOT && !entry ? await findBundler() : null;
  return bundler ?? buildWeb({ entry });
}

/** Without a graphics card, the season's falling glyphs keep most of a core busy. Benches leave them moving. */
async function holdSeasonStill(browser: BrowserContext): Promise<void> {
  await browser.addInitScript(() => {
    const sheet = new CSSStyleSheet();
    sheet.replaceSync('[data-testid=season-particles] * { animation-play-state: paused !important }');
    document.adoptedStyleSheets.push(sheet);
  });
}

function collectErrors(browser: BrowserContext, errors: string[]): void {
  browser.on('weberror', (thrown) => errors.push(thrown.error().stack ?? thrown.error().message));
  browser.on('console', (message) => {
    // Chromium's own line for every failed request; stand-ins fail on purpose.
    const isFailedRequest = message.text().startsWith('Failed to load resource');
    // The news sites' stand-ins ask for ads, and forbid themselves to reach them.
    const isBlockedAd = message.text().includes('Content Security Policy');
    if (message.type() === 'error' && !isFailedRequest && !isBlockedAd) errors.push(message.text());
  });
}
