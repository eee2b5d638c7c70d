import { useLocalSearchParams } from 'expo-router';
import { ComingPage } from '@/shell';

export default function SeriesDetailRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <ComingPage
      title="Série"
      icon="series"
      text="Les saisons et les épisodes de cette série s’afficheront sur cet écran."
      parent="/series"
      itemId={id}
    />
  );
}
