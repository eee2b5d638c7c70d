/*
 * Finds towns by name in a built-in table, comparing the folded forms of query and name. An empty
 * folded query finds nothing.
 */
import { searchForm } from '@/core/base';
import { CITY_ROWS } from './city-rows';
import type { EventPlace } from './events-settings';
import { coarsePoint } from './geography';

const MAX_RESULTS = 8;

let cities: { folded: string; place: EventPlace }[] | undefined;

/** The towns whose name starts with the query, then those that hold it further on. */
export function searchCities(query: string, limit = MAX_RESULTS): EventPlace[] {
  const wanted = searchForm(query);
  if (!wanted) return [];
  // Built on the first real search and kept for the later ones.
  cities ??= CITY_ROWS.map(([name, sub, lat, lng]) => ({
    folded: searchForm(name),
    place: { name, sub, ...coarsePoint({ lat, lng }) },
  }));
  const starting = cities.filter(({ folded }) => folded.startsWith(wanted));
  // Above 0, not from 0: a name that starts with the query is already in the first list.
  const holding = cities.filter(({ folded }) => folded.indexOf(wanted) > 0);
  return [...starting, ...holding].slice(0, limit).map(({ place }) => place);
}
