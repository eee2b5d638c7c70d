import { orNull } from '@/core/base';
import type { Fiche } from '@/core/import';
import type { VodKind } from '@/core/store';
import { useApp, useLogger } from '@/state';
import { useAsync } from '@/ui';

/** The provider's credits and trailer, requested once per page. Null while loading, and on failure. */
export function useFiche(kind: VodKind, id: string): Fiche | null {
  const { vod } = useApp().services;
  const logger = useLogger();
  const { data } = useAsync(
    () => orNull(() => vod.fiche(kind, id), logger, 'fiche_not_read'),
    [vod, kind, id, logger],
  );
  return data ?? null;
}
