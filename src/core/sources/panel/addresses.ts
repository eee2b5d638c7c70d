import { parseUrl, trimCharacters } from '@/core/base';
import { type Locator, PASS_TOKEN, USER_TOKEN } from '@/core/sources/locators/locator';
import { isWebAddress } from '@/core/sources/locators/schemes';
import { textOf } from './answer-values';

const ACCOUNT_PATH = `${USER_TOKEN}/${PASS_TOKEN}/`;
const DEFAULT_EXTENSION = 'mp4';

/** The origin of a panel address as the user typed it. */
export function normalizeXtreamBase(address: string): string {
  const text = address.trim();
  const url = parseUrl(/^[a-z]+:\/\//i.test(text) ? text : `http://${trimCharacters(text, '', '/')}`);
  // The message leaves the address out: users paste links with their password in them.
  if (!url || !isWebAddress(url.href)) throw new Error('Invalid panel address');
  return url.origin;
}

export function liveLocator(baseUrl: string, id: number): Locator {
  return `${baseUrl}/live/${ACCOUNT_PATH}${id}.ts`;
}

export function movieLocator(baseUrl: string, id: number, extension: unknown): Locator {
  return `${baseUrl}/movie/${ACCOUNT_PATH}${id}.${safeExtension(extension)}`;
}

/** The folder of all episodes; it cannot be played. */
export function seriesLocator(baseUrl: string): Locator {
  return `${baseUrl}/series/${ACCOUNT_PATH}`;
}

export function episodeLocator(baseUrl: string, id: number, extension: unknown): Locator {
  return `${seriesLocator(baseUrl)}${id}.${safeExtension(extension)}`;
}

export function xtreamGuideLocator(baseUrl: string): Locator {
  return `${baseUrl}/xmltv.php?username=${USER_TOKEN}&password=${PASS_TOKEN}`;
}

// The extension ends up in an address and in the name of a downloaded file.
function safeExtension(value: unknown): string {
  const extension = textOf(value);
  return extension !== null && /^[A-Za-z0-9]{1,5}$/.test(extension) ? extension : DEFAULT_EXTENSION;
}
