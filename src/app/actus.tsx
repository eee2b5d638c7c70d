/*
 * Opens the news on the link's `tab` and passes `onTaken` along.
 */
import { Actus } from '@/features/news';
import { useLinkParams } from '@/state';

export default function ActusRoute() {
  const { tab, onTaken } = useLinkParams('tab');
  return <Actus askedTab={tab} onTabTaken={onTaken} />;
}
