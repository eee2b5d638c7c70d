/*
 * Shows the detail of the event whose id is in the path.
 */
import { useLocalSearchParams } from 'expo-router';
import { EvenementDetail } from '@/features/events';

export default function EvenementDetailRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <EvenementDetail id={id} />;
}
