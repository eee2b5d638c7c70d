import { useLocalSearchParams } from 'expo-router';
import { ComingPage } from '@/shell';

export default function ServiceRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <ComingPage
      title="Service"
      icon="tv"
      text="Ce service de streaming s’ouvrira depuis cet écran."
      parent="/"
      itemId={id}
    />
  );
}
