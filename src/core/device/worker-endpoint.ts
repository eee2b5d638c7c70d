import { isRecord, parseJson, parseUrl } from '@/core/base';
import type { SecretStore } from './secret-store';

export const AI_ENDPOINT_SECRET_KEY = 'ivro.ai.endpoint';

const LOOPBACK_HOSTS = new Set(['localhost', '127.0.0.1', '[::1]']);

/** The cloud service: its origin, to which clients append their paths, and its access key. */
export type WorkerEndpoint = { baseUrl: string; key: string };

export type EndpointReader = () => Promise<WorkerEndpoint | null>;

/** The key travels with every request, so plain http is accepted only on the device itself. */
export function workerEndpoint(address: unknown, key: unknown): WorkerEndpoint | null {
  if (typeof address !== 'string' || typeof key !== 'string' || !key.trim()) return null;
  const url = parseUrl(address.trim());
  if (!url || url.username || url.password) return null;
  const isPrivate = url.protocol === 'https:' || (url.protocol === 'http:' && isLoopbackHost(url.hostname));
  return isPrivate ? { baseUrl: url.origin, key: key.trim() } : null;
}

/** Reads the settings at each call, so that a change reaches every client at once. */
export function cloudEndpointReader(preset: WorkerEndpoint | null, secrets: SecretStore): EndpointReader {
  return async () => {
    if (preset) return preset;
    const saved = parseJson(await secrets.get(AI_ENDPOINT_SECRET_KEY).catch(() => null));
    return isRecord(saved) ? workerEndpoint(saved.baseUrl, saved.key) : null;
  };
}

export function isLoopbackHost(hostname: string): boolean {
  return LOOPBACK_HOSTS.has(hostname);
}
