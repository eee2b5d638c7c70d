/*
 * Shows one partner service; an id that isn't a single string becomes empty.
 */
import { useLocalSearchParams } from 'expo-router';
import { ServiceScreen } from '@/features/partners';

export default function ServiceRoute() {
  const { id } = useLocalSearchParams();
  return <ServiceScreen id={typeof id === 'string' ? id : ''} />;
}
