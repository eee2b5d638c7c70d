import { isCredentialKey, MASK, parseUrl, redactUrl, type StreamCredentials } from '@/core/base';
import { percentDecode } from './address-text';
import { type Locator, PASS_TOKEN, restorePlaceholders, USER_TOKEN } from './locator';

const ESCAPES = /[%+]/;
const PLUS_SIGNS = /\+/g;
const PARAMETER = /^([^=]*)=(.*)$/;
const EXTENSION = /\.\w+$/;

export function toLocator(address: string, credentials: StreamCredentials | null): Locator {
  if (!credentials) return address;
  const mayHoldThem = mayHold(address, credentials.password) || mayHold(address, credentials.username);
  const url = mayHoldThem && parseUrl(address);
  if (!url) return address;
  const changes = [
    hideLogin(url, credentials),
    hideParameters(url, credentials),
    hideSegments(url, credentials),
  ];
  return changes.includes(true) ? restorePlaceholders(url.href) : address;
}

export function carriesPassword(address: string, credentials: StreamCredentials): boolean {
  return mayHold(address, credentials.password) && toLocator(address, credentials).includes(PASS_TOKEN);
}

/** An address or a locator as it may be shown and stored: these accounts are masked wherever they appear. */
export function maskAddress(address: string, accounts: readonly (StreamCredentials | null)[]): string {
  const locator = accounts.reduce<Locator>(toLocator, address);
  return redactUrl(locator.replaceAll(USER_TOKEN, MASK).replaceAll(PASS_TOKEN, MASK));
}

/** A quick check that avoids parsing most addresses, which is slow on a phone. */
function mayHold(address: string, text: string): boolean {
  if (address.includes(text)) return true;
  if (!ESCAPES.test(address)) return false;
  const readings = [percentDecode(address), formDecode(address)];
  return readings.some((reading) => reading?.includes(text) ?? true);
}

function hideLogin(url: URL, { username, password }: StreamCredentials): boolean {
  if (percentDecode(url.username) !== username || percentDecode(url.password) !== password) return false;
  url.username = USER_TOKEN;
  url.password = PASS_TOKEN;
  return true;
}

/** The other parameters stay as they were written: a server may have signed them. */
function hideParameters(url: URL, { username, password }: StreamCredentials): boolean {
  const parameters = url.search
    .slice(1)
    .split('&')
    .map((text) => {
      const [, name = '', value = ''] = PARAMETER.exec(text) ?? [];
      return { text, name, value: formDecode(value) };
    });
  // When both appear, they are the credentials, whatever their parameters are called.
  const hasBoth = [username, password].every((part) => parameters.some(({ value }) => value === part));
  const hidden = parameters.map(({ text, name, value }) => {
    if (value === username && name === 'username') return `${name}=${USER_TOKEN}`;
    if (!hasBoth && !isCredentialKey(name)) return text;
    if (value === password) return `${name}=${PASS_TOKEN}`;
    return value === username ? `${name}=${USER_TOKEN}` : text;
  });
  if (hidden.every((text, index) => text === parameters[index]?.text)) return false;
  url.search = hidden.join('&');
  return true;
}

// The pair is looked for at any depth: catch-up, HLS and guide addresses carry it under folders of their
// own, and would otherwise be stored with the password in them.
function hideSegments(url: URL, { username, password }: StreamCredentials): boolean {
  const segments = url.pathname.split('/');
  const decoded = segments.map(percentDecode);
  const isPassword = (text?: string | null) => text === password || text?.replace(EXTENSION, '') === password;
  const index = decoded.findIndex((segment, at) => segment === username && isPassword(decoded[at + 1]));
  if (index < 0) return false;
  const extension = decoded[index + 1]?.slice(password.length) ?? '';
  segments.splice(index, 2, USER_TOKEN, PASS_TOKEN + extension);
  url.pathname = segments.join('/');
  return true;
}

function formDecode(text: string): string | null {
  return percentDecode(text.replace(PLUS_SIGNS, ' '));
}
