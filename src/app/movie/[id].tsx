import { useLocalSearchParams } from 'expo-router';
import { ComingPage } from '@/shell';

export default function MovieDetailRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <ComingPage
      title="Film"
      icon="film"
      text="Le résumé et les versions de ce film s’afficheront sur cet écran."
      parent="/movies"
      itemId={id}
    />
  );
}
