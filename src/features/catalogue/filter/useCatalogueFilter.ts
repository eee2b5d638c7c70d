import { useEffect, useEffectEvent, useState } from 'react';
import { useAdultUnlocked } from '@/state';
import { useDebounced } from '@/ui';
import { type CatalogueFilter, type FilterParams, filterFromParams, NO_FILTER } from './catalogue-filter';

const SEARCH_DELAY_MS = 250;

/** What a link asks of a catalogue. `onTaken` clears it, so that the same link applies again next time. */
export type CatalogueLink = FilterParams & { onTaken: () => void };

export type FilterState = {
  /** What the controls show. */
  filter: CatalogueFilter;
  /** What is loaded: its query is trimmed, and waits for the typing to pause. */
  effective: CatalogueFilter;
  /** Changes these fields and keeps the others. */
  change: (fields: Partial<CatalogueFilter>) => void;
  /** Starts again from no filter, with these fields. */
  replace: (fields: Partial<CatalogueFilter>) => void;
};

export function useCatalogueFilter(link: CatalogueLink): FilterState {
  const { q, sort, genre } = link;
  const [filter, setFilter] = useState(NO_FILTER);
  const query = useDebounced(filter.query.trim(), SEARCH_DELAY_MS);

  const onTaken = useEffectEvent(link.onTaken);
  useEffect(() => {
    const asked = filterFromParams({ q, sort, genre });
    if (!asked) return;
    setFilter(asked);
    onTaken();
  }, [q, sort, genre]);

  const isUnlocked = useAdultUnlocked();
  if (filter.adult && !isUnlocked) setFilter(NO_FILTER);

  return {
    filter,
    effective: { ...filter, query },
    change: (fields) => setFilter((current) => ({ ...current, ...fields })),
    replace: (fields) => setFilter({ ...NO_FILTER, ...fields }),
  };
}
