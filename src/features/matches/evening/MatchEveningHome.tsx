import { MatchEveningCard } from './MatchEveningCard';
import { useEveningData } from './useEveningData';

/** Draws nothing unless a followed team plays today. */
export function MatchEveningHome() {
  const data = useEveningData();
  return data && <MatchEveningCard key={data.evening.match.id} data={data} />;
}
