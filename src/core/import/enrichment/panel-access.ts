import { readSourceSecret, type SecretStore, type SourceOrigin } from '@/core/device';
import {
  type Connectivity,
  type HttpClient,
  XtreamProvider,
  xtreamMovieIdOf,
  xtreamSeriesIdOf,
} from '@/core/sources';
import type { Store, VodKind } from '@/core/store';

export type PanelDeps = {
  store: Store;
  secrets: SecretStore;
  http: HttpClient;
  connectivity?: Connectivity | null;
};

export type PanelOrigin = Extract<SourceOrigin, { kind: 'xtream' }>;

/** A work as one panel knows it. */
export type XtreamFile = { provider: XtreamProvider; providerId: number };

/** null for a playlist, and for a source whose secret is missing. */
export async function readPanelOrigin(secrets: SecretStore, sourceId: string): Promise<PanelOrigin | null> {
  const origin = (await readSourceSecret(secrets, sourceId))?.origin;
  return origin?.kind === 'xtream' ? origin : null;
}

export function providerFor(
  { http, connectivity }: PanelDeps,
  { baseUrl, username, password }: PanelOrigin,
): XtreamProvider {
  return new XtreamProvider({ baseUrl, credentials: { username, password } }, { http, connectivity });
}

/** Between an edit of a source and its import, its entries still belong to the old server. */
export function isOnPanel({ locator }: { locator: string }, { baseUrl }: PanelOrigin): boolean {
  return locator.startsWith(`${baseUrl}/`);
}

/** The first version of the work that a panel can be asked about. */
export async function xtreamFileOf(deps: PanelDeps, kind: VodKind, id: string): Promise<XtreamFile | null> {
  const { vod } = deps.store;
  const canonicalKey = await vod.canonicalKey(kind, id);
  if (canonicalKey === null) return null;
  for (const version of await vod.versions(canonicalKey, kind)) {
    const providerId = (kind === 'movie' ? xtreamMovieIdOf : xtreamSeriesIdOf)(version.entryKey);
    if (providerId === null) continue;
    const origin = await readPanelOrigin(deps.secrets, version.sourceId);
    if (origin) return { provider: providerFor(deps, origin), providerId };
  }
  return null;
}
