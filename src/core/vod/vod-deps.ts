import type { Clock } from '@/core/base';
import type { Fiche } from '@/core/import';
import type { Store, VodKind } from '@/core/store';

export type VodDeps = {
  store: Store;
  /** Reloads a series' episodes from its panels. */
  loadEpisodes(seriesId: string): Promise<unknown>;
  now?: Clock;
  /** Read at every call, so that an unlock or its expiry shows at once. Without it, the lock is closed. */
  adultUnlocked?: () => boolean;
  readFiche?: (kind: VodKind, id: string) => Promise<Fiche | null>;
};

export type VodContext = VodDeps & { now: Clock; adultUnlocked: () => boolean };
