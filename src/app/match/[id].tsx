/*
 * Shows the follow-up page of the match whose id is in the path.
 */
import { useLocalSearchParams } from 'expo-router';
import { MatchFollow } from '@/features/scores';

export default function MatchFollowRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <MatchFollow id={id} />;
}
