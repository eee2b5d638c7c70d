/*
 * Maps each kind of work to the SQL tables that hold it.
 */
import type { VodKind } from './work';

export const WORK_TABLES: Record<VodKind, string> = { movie: 'movies', series: 'series' };

export const FACET_TABLES: Record<VodKind, string> = { movie: 'derived_movies', series: 'derived_series' };
