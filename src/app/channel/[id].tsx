/*
 * Shows one channel's sheet, keyed by id so another channel starts afresh.
 */
import { useLocalSearchParams } from 'expo-router';
import { ChannelSheet } from '@/features/channels';

export default function ChannelSheetRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <ChannelSheet key={id} id={id} />;
}
