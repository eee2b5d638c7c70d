/*
 * Chooses by the page's relay token: without one, requests use the browser's own fetch and are
 * marked as restricted by CORS; with one, they go through the relay, and the developer account and
 * cloud settings come along.
 */
import { aiPresetFromEnv } from '@/platform/ai-preset';
import { pageCloud, pageHasDevAccount, pageRelayToken } from '@/platform/relay/page-settings.web';
import { fetchDevAccount, relayFetch } from '@/platform/relay/relay-client';
import type { HostFetch, HostNetwork } from './host-network.types';

export function hostNetwork(): HostNetwork {
  const token = pageRelayToken();
  const direct: HostFetch = (url, request) => fetch(url, request);
  if (!token) return { fetch: direct, corsRestricted: true };
  return {
    fetch: relayFetch(token),
    corsRestricted: false,
    devAccount: pageHasDevAccount() ? () => fetchDevAccount(token) : undefined,
    cloud: aiPresetFromEnv(pageCloud()),
  };
}
