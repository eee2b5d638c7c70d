/*
 * Shows the downloads, with `focus` passed on only when it's a single string.
 */
import { useLocalSearchParams } from 'expo-router';
import { DownloadsScreen } from '@/features/downloads';

export default function DownloadsRoute() {
  const { focus } = useLocalSearchParams();
  return <DownloadsScreen focus={typeof focus === 'string' ? focus : null} />;
}
