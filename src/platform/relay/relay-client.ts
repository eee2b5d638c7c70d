import { isRecord } from '@/core/base';
import { accountFromEnv, type DevAccount } from '@/platform/dev-account';
import type { HostFetch } from '@/platform/network/host-network.types';
import { hostRequester } from './host-requester';
import {
  DEV_ACCOUNT_PATH,
  RELAY_HEADERS_HEADER,
  RELAY_LOCATION_HEADER,
  RELAY_PATH,
  RELAY_REDIRECT_HEADER,
  RELAY_TARGET_HEADER,
  RELAY_URL_HEADER,
} from './protocol';

/** A `fetch` that behaves like the phone's, relayed through the host's server at `base`. */
export function relayFetch(token: string, base = ''): HostFetch {
  const askHost = hostRequester(token, base);
  return async (url, { headers, redirect = 'follow', ...request } = {}) => {
    const response = await askHost(RELAY_PATH, {
      ...request,
      headers: {
        // Parsing leaves only ASCII, which is all that a header can hold.
        [RELAY_TARGET_HEADER]: new URL(url).href,
        [RELAY_HEADERS_HEADER]: new URLSearchParams(headers).toString(),
        [RELAY_REDIRECT_HEADER]: redirect,
      },
      // All requests have one address; the browser's cache would make them wait for each other.
      cache: 'no-store',
    });
    const answeringUrl = response.headers.get(RELAY_URL_HEADER);
    if (answeringUrl === null) throw new TypeError(`Network request failed (relay ${response.status})`);

    const targetHeaders = new Headers(response.headers);
    const location = targetHeaders.get(RELAY_LOCATION_HEADER);
    if (location !== null) targetHeaders.set('location', location);
    return Object.defineProperties(response, {
      url: { value: answeringUrl },
      headers: { value: targetHeaders },
    });
  };
}

export async function fetchDevAccount(token: string, base = ''): Promise<DevAccount | null> {
  const account: unknown = await hostRequester(
    token,
    base,
  )(DEV_ACCOUNT_PATH)
    .then((response) => (response.ok ? response.json() : null))
    .catch(() => null);
  if (!isRecord(account)) return null;
  const { server, username, password } = account;
  const isText = typeof server === 'string' && typeof username === 'string' && typeof password === 'string';
  return isText ? accountFromEnv({ server, username, password }) : null;
}
