/*
 * Passes the route's parameters, as they come, to the sync screen.
 */
import { useLocalSearchParams } from 'expo-router';
import { SyncLink } from '@/features/sync';

export default function SyncLinkRoute() {
  return <SyncLink params={useLocalSearchParams()} />;
}
