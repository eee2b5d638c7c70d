/*
 * Hands the link's `q` and `sort` to the series catalogue.
 */
import { SeriesPage } from '@/features/catalogue';
import { useLinkParams } from '@/state';

export default function SeriesRoute() {
  return <SeriesPage {...useLinkParams('q', 'sort')} />;
}
