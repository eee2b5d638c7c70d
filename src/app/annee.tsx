/*
 * Shows the yearly story for the year `askedYear` reads from `annee`.
 */
import { useLocalSearchParams } from 'expo-router';
import { askedYear, WrappedStory } from '@/features/wrapped';

export default function Annee() {
  const { annee } = useLocalSearchParams();
  return <WrappedStory year={askedYear(annee)} />;
}
