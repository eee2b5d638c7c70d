import { useLocalSearchParams } from 'expo-router';
import { ComingPage } from '@/shell';

export default function ChannelSheetRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <ComingPage
      title="Chaîne"
      icon="live"
      text="Le programme et les versions de cette chaîne s’afficheront sur cet écran."
      parent="/live"
      itemId={id}
    />
  );
}
