export const MASK = '•••';

const ENCODED_BULLET = /%E2%80%A2/g;
const URL_IN_TEXT = /\b(?:https?|rtmp|rtsp):\/\/[^\s"'<>]+/gi;
const CREDENTIAL_KEY = /^(?:username|user|pwd|auth)$|token|pass|key/i;

const STREAM_CREDENTIALS = /\/(live|movie|series|timeshift)\/[^/]+\/[^/]+(?=\/.)/gi;
const PLAYLIST_CREDENTIALS = /\/(playlist|get)\/[^/]+\/[^/]+/gi;
const BARE_CREDENTIALS = /^\/([^/.]+)\/([^/]+)(\/.+)$/;
const FILE_ENDING = /\.(?:m3u8?|ts|mp4|mkv|php)$/i;

/** The text with the credentials of every address in it masked. */
export function redactText(text: string): string {
  return text.replace(URL_IN_TEXT, (address) => redactParsedUrl(address) ?? MASK);
}

/** Like `redactText`, but a text that is one address may have any scheme. */
export function redactUrl(text: string): string {
  const redacted = redactParsedUrl(text) ?? text;
  // "Error: http://…" parses too, as an address of the scheme "error" whose path cannot be masked.
  return displayHost(text) ? redacted : redactText(redacted);
}

/** Host and port of an address, or "" for a text that isn't an address. */
export function displayHost(text: string): string {
  return parseUrl(text)?.host ?? '';
}

export function parseUrl(text: string, base?: string): URL | null {
  try {
    return new URL(text, base);
  } catch {
    return null;
  }
}

export function isCredentialKey(key: string): boolean {
  return CREDENTIAL_KEY.test(key);
}

function redactParsedUrl(text: string): string | null {
  const url = parseUrl(text);
  if (!url) return null;
  if (url.username || url.password) {
    url.username = MASK;
    url.password = '';
  }
  const query = url.search ? maskQuery(url.searchParams) : null;
  if (query !== null) url.search = query;
  const path = maskPath(url.pathname.replace(ENCODED_BULLET, '•'));
  if (path !== url.pathname) url.pathname = path;
  return url.href.replace(ENCODED_BULLET, '•');
}

/** The masked query, or null when it holds no credential and can stay as it was written. */
function maskQuery(query: URLSearchParams): string | null {
  const maskedKeys = new Set<string>();
  const pairs: [string, string][] = [];
  query.forEach((value, name) => {
    // A proxy's address holds the one it fetches, with the credentials in it.
    const key = isAddress(name) ? MASK : name;
    if (key === name && !isCredentialKey(key) && !isAddress(value)) pairs.push([key, value]);
    else if (!maskedKeys.has(key)) {
      maskedKeys.add(key);
      pairs.push([key, MASK]);
    }
  });
  return maskedKeys.size > 0 ? new URLSearchParams(pairs).toString() : null;
}

function isAddress(text: string): boolean {
  return text.includes('://');
}

function maskPath(path: string): string {
  const afterWord = `/$1/${MASK}/${MASK}`;
  const masked = path.replace(STREAM_CREDENTIALS, afterWord).replace(PLAYLIST_CREDENTIALS, afterWord);
  const [, user, password, rest] = BARE_CREDENTIALS.exec(masked) ?? [];
  const startsWithCredentials = user && password !== MASK && looksLikeCredential(user + password);
  return startsWithCredentials ? `/${MASK}/${MASK}${rest}` : masked;
}

function looksLikeCredential(text: string): boolean {
  return text.length >= 4 && /[0-9]/.test(text) && !FILE_ENDING.test(text);
}
