import { useLocalSearchParams } from 'expo-router';
import { Opener } from '@/features/shortcuts';

export default function Ouvrir() {
  const params = useLocalSearchParams();
  const [chaine] = [params.chaine].flat();
  const [reprendre] = [params.reprendre].flat();
  // Links followed in quick succession share the screen, and each needs an opener of its own.
  return <Opener key={JSON.stringify([chaine, reprendre])} chaine={chaine} reprendre={reprendre} />;
}
