/*
 * Keeps one JSON record per source in the secret store, holding its origin, stream credentials and
 * guide address under a key built from the source's id.
 */
import { isRecord, parseJson, type StreamCredentials } from '@/core/base';
import type { SecretStore } from './secret-store';

export type SourceOrigin =
  | { kind: 'm3u-url'; url: string }
  | { kind: 'm3u-file'; fileName: string }
  | { kind: 'xtream'; baseUrl: string; username: string; password: string };

export type SourceSecret = {
  origin: SourceOrigin;
  streamCredentials: StreamCredentials | null;
  /** The guide address the user typed, else the one the source announces. */
  epgUrl: string | null;
};

export function secretKeyFor(sourceId: string): string {
  return `ivro.source.${sourceId}`;
}

export async function readSourceSecret(secrets: SecretStore, sourceId: string): Promise<SourceSecret | null> {
  const stored = parseJson(await secrets.get(secretKeyFor(sourceId)));
  // A record without an origin object counts as no secret at all.
  return isRecord(stored) && isRecord(stored.origin) ? (stored as SourceSecret) : null;
}

export function writeSourceSecret(
  secrets: SecretStore,
  sourceId: string,
  secret: SourceSecret,
): Promise<void> {
  // Picking the three fields keeps any extra property of the caller's object out of the store.
  const { origin, streamCredentials, epgUrl } = secret;
  return secrets.set(secretKeyFor(sourceId), JSON.stringify({ origin, streamCredentials, epgUrl }));
}
