import type { StreamCredentials } from '@/core/base';

/** An address in which `USER_TOKEN` and `PASS_TOKEN` stand for the source's credentials. */
export type Locator = string;

export const USER_TOKEN = '{{u}}';
export const PASS_TOKEN = '{{p}}';
const LOGIN = `//${USER_TOKEN}:${PASS_TOKEN}@`;

export function locatorNeedsCredentials(locator: Locator): boolean {
  return locator.includes(USER_TOKEN) || locator.includes(PASS_TOKEN);
}

export function resolveLocator(locator: Locator, credentials: StreamCredentials | null | undefined): string {
  if (!locatorNeedsCredentials(locator)) return locator;
  if (!credentials) throw new Error('Missing credentials for locator');
  return fill(fill(locator, USER_TOKEN, credentials.username), PASS_TOKEN, credentials.password);
}

/** A referrer can be a locator too. Throws as `resolveLocator` does. */
export function resolveHeaders(
  headers: Record<string, string> | null,
  credentials: StreamCredentials | null | undefined,
): Record<string, string> | null {
  return headers?.Referer ? { ...headers, Referer: resolveLocator(headers.Referer, credentials) } : headers;
}

/** Serialising a URL escapes the braces of its placeholders. */
export function restorePlaceholders(text: string): string {
  return text.replace(/%7B%7B([up])%7D%7D/g, '{{$1}}');
}

function fill(locator: Locator, token: string, value: string): string {
  const encoded = encodeURIComponent(value);
  const isInPath = !locator.includes(`=${token}`) && !locator.includes(LOGIN);
  return locator.split(token).join(isInPath ? encoded.replace(/%40/g, '@') : encoded);
}
