import type { TimeSlicer } from '@/core/base';
import { readSourceSecret, type SecretStore, type SourceOrigin } from '@/core/device';
import { type Connectivity, type HttpClient, type StoredEntries, XtreamProvider } from '@/core/sources';

export type PanelOrigin = Extract<SourceOrigin, { kind: 'xtream' }>;

export type PanelNetwork = {
  http: HttpClient;
  connectivity?: Connectivity | null;
  slicer?: () => TimeSlicer;
};

export function panelProvider(
  { http, connectivity, slicer }: PanelNetwork,
  { baseUrl, username, password }: PanelOrigin,
  stored?: StoredEntries,
): XtreamProvider {
  const config = { baseUrl, credentials: { username, password } };
  return new XtreamProvider(config, { http, connectivity, slicer: slicer?.(), stored });
}

/** null for a playlist, and for a source whose secret is missing. */
export async function readPanelOrigin(secrets: SecretStore, sourceId: string): Promise<PanelOrigin | null> {
  const origin = (await readSourceSecret(secrets, sourceId))?.origin;
  return origin?.kind === 'xtream' ? origin : null;
}

/**
 * Between an edit of a source and its import, its entries are still the old panel's: their numbers mean
 * other works on the new one, and their addresses must not receive the new password.
 */
export function isOnPanel({ locator }: { locator: string }, { baseUrl }: PanelOrigin): boolean {
  return locator.startsWith(`${baseUrl}/`);
}
