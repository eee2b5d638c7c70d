import { useLocalSearchParams } from 'expo-router';
import { ComingPage } from '@/shell';

export default function MatchFollowRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return (
    <ComingPage
      title="Match"
      icon="pulse"
      text="Le score et les temps forts de ce match se suivront sur cet écran."
      parent="/scores"
      itemId={id}
    />
  );
}
