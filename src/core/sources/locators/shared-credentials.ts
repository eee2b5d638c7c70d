import { parseUrl, type StreamCredentials } from '@/core/base';
import { percentDecode } from './address-text';

export const CREDENTIAL_SAMPLE_SIZE = 2000;
const MIN_SHARE_PERCENT = 60;
const MIN_ADDRESSES = 2;

const CREDENTIAL_PATH = /^\/(?:(?:live|movie|series|timeshift)\/)?([^/]+)\/([^/]+)\/[^/]+(?:\/[^/]+)?$/;

/** Counts the credentials that addresses carry, one address at a time. */
export class CredentialTally {
  private readonly pairs = new Map<string, { credentials: StreamCredentials; count: number }>();
  private examined = 0;

  add(address: string): void {
    this.examined++;
    const url = parseUrl(address);
    const credentials = url && (queryCredentialsOf(url) ?? pathCredentialsOf(url));
    if (!credentials) return;
    const key = JSON.stringify(credentials);
    const pair = this.pairs.get(key) ?? { credentials, count: 0 };
    pair.count++;
    this.pairs.set(key, pair);
  }

  shared(): StreamCredentials | null {
    // The share asked for is above one half, so at most one pair can reach it.
    for (const { credentials, count } of this.pairs.values()) {
      if (count >= MIN_ADDRESSES && count * 100 >= this.examined * MIN_SHARE_PERCENT) return credentials;
    }
    return null;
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

export function queryCredentialsOf({ searchParams }: URL): StreamCredentials | null {
  const username = searchParams.get('username');
  const password = searchParams.get('password');
  return username && password ? { username, password } : null;
}

function pathCredentialsOf({ pathname }: URL): StreamCredentials | null {
  const [, userSegment = '', passwordSegment = ''] = CREDENTIAL_PATH.exec(pathname) ?? [];
  const username = percentDecode(userSegment);
  const password = percentDecode(passwordSegment);
  return username && password ? { username, password } : null;
}
