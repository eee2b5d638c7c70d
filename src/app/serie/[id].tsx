/*
 * Shows one series, keyed by id to start afresh; an id that isn't a string becomes empty.
 */
import { useLocalSearchParams } from 'expo-router';
import { SeriesDetail } from '@/features/titles';

export default function SeriesDetailRoute() {
  const params = useLocalSearchParams();
  const id = typeof params.id === 'string' ? params.id : '';
  return <SeriesDetail key={id} id={id} />;
}
