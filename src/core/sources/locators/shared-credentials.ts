/*
 * Finds the account that addresses carry, in their query, login or path. For a whole playlist,
 * `CredentialTally` reads one address at a time and counts each pair, and `shared` then names the
 * commonest if enough of the addresses agree. The other readers judge a single address: one
 * accepts only forms that are hard to mistake, the other also tries the forms used by playlist
 * links. All of them give null unless both user and password are non-empty.
 */
import { parseUrl, type StreamCredentials } from '@/core/base';
import { percentDecode } from './address-text';

export const CREDENTIAL_SAMPLE_SIZE = 2000;
const MIN_SHARE_PERCENT = 60;
const MIN_ADDRESSES = 2;

/**
 * The folder is optional, so in `/live/a/1.ts` the user is `live`, as too few segments would
 * remain otherwise.
 */
const CREDENTIAL_PATH = /^\/(?:(?:live|movie|series|timeshift)\/)?([^/]+)\/([^/]+)\/[^/]+(?:\/[^/]+)?$/;
const PANEL_STREAM =
  /^[a-z]+:\/\/[^/?#]+\/(?:live|movie|series)\/([^/?#]+)\/([^/?#]+)\/\d+(?:\.\w+)?(?:[?#]|$)/i;
/**
 * A second segment ending in `.m3u` or `.m3u8` is a file, not a password: `/get/u/list.m3u` names
 * no account.
 */
const PLAYLIST_PATH = /\/(?:playlist|get)\/([^/]+)\/([^/]+)(?<!\.m3u8?)(?:\/|$)/i;

type Counted = { credentials: StreamCredentials; count: number };

/** Counts the credentials that addresses carry, one address at a time. */
export class CredentialTally {
  private readonly pairs = new Map<string, Counted>();
  private examined = 0;

  constructor(private readonly read: (address: string) => StreamCredentials | null = possibleCredentialsOf) {}

  add(address: string): void {
    // Counted before reading, so addresses without credentials lower the share.
    this.examined++;
    const credentials = this.read(address);
    if (!credentials) return;
    const key = keyOf(credentials);
    const pair = this.pairs.get(key) ?? { credentials, count: 0 };
    pair.count++;
    this.pairs.set(key, pair);
  }

  has(credentials: StreamCredentials): boolean {
    return this.pairs.has(keyOf(credentials));
  }

  /** Of two pairs that are as common, the one seen first. */
  commonest(): Counted | null {
    let best: Counted | null = null;
    // A Map keeps insertion order, so the strict comparison leaves the earlier of two equals in
    // place.
    for (const pair of this.pairs.values()) if (!best || pair.count > best.count) best = pair;
    return best;
  }

  shared(): StreamCredentials | null {
    const { credentials = null, count = 0 } = this.commonest() ?? {};
    return count >= MIN_ADDRESSES && count * 100 >= this.examined * MIN_SHARE_PERCENT ? credentials : null;
  }
}

export function detectSharedCredentials(
  urls: readonly string[],
  limit = CREDENTIAL_SAMPLE_SIZE,
): StreamCredentials | null {
  const tally = new CredentialTally();
  for (const url of urls.slice(0, limit)) tally.add(url);
  return tally.shared();
}

/**
 * Only finds credentials that can't be mistaken for two ordinary path segments. Fast enough to run on every
 * address of a playlist.
 */
export function unmistakableCredentialsOf(address: string): StreamCredentials | null {
  // The text search spares most addresses the slow parse.
  const url = address.includes('password=') && parseUrl(address);
  return (url && queryCredentialsOf(url)) || decodedPair(PANEL_STREAM.exec(address)?.slice(1));
}

/** The account that the link of a playlist names. */
export function linkCredentialsOf(link: string): StreamCredentials | null {
  const url = parseUrl(link);
  if (!url) return null;
  return (
    queryCredentialsOf(url) ??
    queryCredentialsOf(url, 'user', 'pass') ??
    decodedPair([url.username, url.password]) ??
    decodedPair(PLAYLIST_PATH.exec(url.pathname)?.slice(1))
  );
}

function possibleCredentialsOf(address: string): StreamCredentials | null {
  const url = parseUrl(address);
  return url && (queryCredentialsOf(url) ?? decodedPair(CREDENTIAL_PATH.exec(url.pathname)?.slice(1)));
}

function queryCredentialsOf(
  { searchParams }: URL,
  userParameter = 'username',
  passwordParameter = 'password',
): StreamCredentials | null {
  const username = searchParams.get(userParameter);
  const password = searchParams.get(passwordParameter);
  return username && password ? { username, password } : null;
}

/**
 * A pattern that didn't match arrives as undefined and ends as two empty texts, hence null.
 */
function decodedPair([userText = '', passwordText = '']: readonly string[] = []): StreamCredentials | null {
  const username = percentDecode(userText);
  const password = percentDecode(passwordText);
  return username && password ? { username, password } : null;
}

function keyOf({ username, password }: StreamCredentials): string {
  // The separator keeps `ab` with `c` apart from `a` with `bc`.
  return `${username}\n${password}`;
}
