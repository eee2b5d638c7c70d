import { MatchEveningCard } from './MatchEveningCard';
import { useEveningData } from './useEveningData';

/** Renders nothing unless a followed team plays today. While `isHeldBack`, it only looks for the match. */
export function MatchEveningHome({ isHeldBack }: { isHeldBack: boolean }) {
  const data = useEveningData();
  return data && !isHeldBack && <MatchEveningCard key={data.evening.match.id} data={data} />;
}
