import { useLocalSearchParams } from 'expo-router';
import { ComingPage } from '@/shell';

export default function PersonPageRoute() {
  const { name } = useLocalSearchParams<{ name: string }>();
  return (
    <ComingPage
      title={name}
      icon="user"
      text="Ses films et ses séries seront réunis sur cet écran."
      parent="/movies"
    />
  );
}
