import type { Clock, Logger, Sleep, TimeSlicer } from '@/core/base';
import type { SecretStore } from '@/core/device';
import type { PanelNetwork } from '@/core/import/panel-access';
import type { Store } from '@/core/store';

export type EnrichmentDeps = PanelNetwork & {
  store: Store;
  secrets: SecretStore;
  now: Clock;
  sleep: Sleep;
  logger: Logger;
  slicer: () => TimeSlicer;
  /** Makes the film and series rows of these keys match their variants. */
  rebuild(canonicalKeys: readonly string[]): Promise<unknown>;
  loadSeriesEpisodes(seriesId: string): Promise<unknown>;
};
