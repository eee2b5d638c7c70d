import { parseUrl } from '@/core/base';
import { isLoopbackHost, type WorkerEndpoint } from '@/core/device';

/** The cloud service that a build was given. Its key travels with every request, hence no plain http. */
export function aiPresetFromEnv({ url, key }: { url?: string; key?: string }): WorkerEndpoint | null {
  const address = url ? parseUrl(url) : null;
  if (!address || !key) return null;
  const isSafe =
    address.protocol === 'https:' || (address.protocol === 'http:' && isLoopbackHost(address.hostname));
  return isSafe ? { baseUrl: address.origin, key } : null;
}
