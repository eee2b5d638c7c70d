/*
 * Answers which enabled sources are panels, and which panel a given file can be asked about. Both
 * questions go through one cache of origins, which lasts as long as the instance.
 */
import { isOnPanel, type PanelOrigin, readPanelOrigin } from '@/core/import/panel-access';
import type { Variant } from '@/core/store';
import type { EnrichmentDeps } from './enrichment-deps';

/** Tells which sources and files belong to a panel, reading each secret once. */
export class Panels {
  /**
   * Holds promises rather than results, so that lookups running at once share a single read. A
   * null is kept as well.
   */
  private readonly origins = new Map<string, Promise<PanelOrigin | null>>();

  constructor(private readonly deps: Pick<EnrichmentDeps, 'store' | 'secrets'>) {}

  /** Only the enabled panels. */
  async sourceIds(): Promise<string[]> {
    const sources = (await this.deps.store.sources.list()).filter(({ enabled }) => enabled);
    const origins = await Promise.all(sources.map(({ id }) => this.originOfSource(id)));
    // `Promise.all` keeps the order of its input, so the same index pairs a source with its
    // origin.
    return sources.filter((_, place) => origins[place]).map(({ id }) => id);
  }

  async originOf(file: Variant): Promise<PanelOrigin | null> {
    const origin = await this.originOfSource(file.sourceId);
    return origin && isOnPanel(file, origin) ? origin : null;
  }

  private originOfSource(sourceId: string): Promise<PanelOrigin | null> {
    const origin = this.origins.get(sourceId) ?? readPanelOrigin(this.deps.secrets, sourceId);
    this.origins.set(sourceId, origin);
    return origin;
  }
}
