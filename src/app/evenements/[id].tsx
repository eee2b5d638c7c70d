import { useLocalSearchParams } from 'expo-router';
import { ComingPage } from '@/shell';

export default function EvenementDetailRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <ComingPage
      title="Événement"
      icon="compass"
      text="La date, le lieu et le détail de cet événement s’afficheront sur cet écran."
      parent="/"
      itemId={id}
    />
  );
}
