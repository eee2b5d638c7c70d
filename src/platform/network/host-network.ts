import { fetch } from 'expo/fetch';
import { Directory, Paths } from 'expo-file-system';
import { bufferBody, UNREAD_FOLDER } from './body-buffer';
import type { HostNetwork } from './host-network.types';

/**
 * Android's HTTP client would otherwise keep each answer in the cache folder: an old playlist would come back
 * for days, and addresses with passwords would lie there in clear.
 */
const NEVER_KEPT = { 'cache-control': 'no-store' };

/** Where an earlier version of Ivro let it do so. */
const HTTP_CACHE = 'http-cache';

export function hostNetwork(): HostNetwork {
  return {
    fetch: (url, request) => fetch(url, { ...request, headers: { ...request?.headers, ...NEVER_KEPT } }),
    bufferBody,
    removeLeftovers() {
      for (const name of [UNREAD_FOLDER, HTTP_CACHE]) {
        const folder = new Directory(Paths.cache, name);
        if (folder.exists) folder.delete();
      }
    },
    corsRestricted: false,
  };
}
