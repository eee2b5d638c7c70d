import { fetch } from 'expo/fetch';
import type { HostNetwork } from './host-network.types';

/**
 * Android's HTTP client would otherwise keep each answer in the cache folder: an old playlist would come back
 * for days, and addresses with passwords would lie there in clear.
 */
const NEVER_KEPT = { 'cache-control': 'no-store' };

export function hostNetwork(): HostNetwork {
  return {
    fetch: (url, request) => fetch(url, { ...request, headers: { ...request?.headers, ...NEVER_KEPT } }),
    corsRestricted: false,
  };
}
