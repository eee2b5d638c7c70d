import { useLocalSearchParams } from 'expo-router';
import { normalizeRoomCode } from '@/core/picks';
import { PicksScreen } from '@/features/picks';

export default function Pronostics() {
  const { salon, match } = useLocalSearchParams();
  return (
    <PicksScreen
      initialCode={typeof salon === 'string' ? normalizeRoomCode(salon) : null}
      focusMatch={typeof match === 'string' ? match : null}
    />
  );
}
