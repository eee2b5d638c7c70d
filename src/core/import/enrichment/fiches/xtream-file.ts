import type { Clock } from '@/core/base';
import type { SecretStore } from '@/core/device';
import { isOnPanel, type PanelNetwork, panelProvider, readPanelOrigin } from '@/core/import/panel-access';
import { type XtreamProvider, xtreamMovieIdOf, xtreamSeriesIdOf } from '@/core/sources';
import type { Store, VodKind } from '@/core/store';

export type FicheDeps = PanelNetwork & { store: Store; secrets: SecretStore; now: Clock };

/** A work as one panel knows it. */
export type XtreamFile = { provider: XtreamProvider; providerId: number };

/**
 * The first version of the work that a panel can be asked about. "moved" when there is none only because
 * a panel's address was edited and its import is still to come.
 */
export async function xtreamFileOf(
  deps: FicheDeps,
  kind: VodKind,
  id: string,
): Promise<XtreamFile | 'moved' | null> {
  const { vod } = deps.store;
  const canonicalKey = await vod.canonicalKey(kind, id);
  if (canonicalKey === null) return null;
  let hasMoved = false;
  for (const version of await vod.versions(canonicalKey, kind)) {
    const providerId = (kind === 'movie' ? xtreamMovieIdOf : xtreamSeriesIdOf)(version.entryKey);
    if (providerId === null) continue;
    const origin = await readPanelOrigin(deps.secrets, version.sourceId);
    if (!origin) continue;
    if (isOnPanel(version, origin)) return { provider: panelProvider(deps, origin), providerId };
    hasMoved = true;
  }
  return hasMoved ? 'moved' : null;
}
