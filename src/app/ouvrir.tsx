import { useLocalSearchParams } from 'expo-router';
import { Opener } from '@/features/shortcuts';

export default function Ouvrir() {
  const { chaine, reprendre } = useLocalSearchParams();
  return <Opener chaine={[chaine].flat()[0]} reprendre={[reprendre].flat()[0]} />;
}
