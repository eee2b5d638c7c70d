/*
 * Shows one film, keyed by id to start afresh; an id that isn't a string becomes empty.
 */
import { useLocalSearchParams } from 'expo-router';
import { MovieDetail } from '@/features/titles';

export default function MovieDetailRoute() {
  const params = useLocalSearchParams();
  const id = typeof params.id === 'string' ? params.id : '';
  return <MovieDetail key={id} id={id} />;
}
