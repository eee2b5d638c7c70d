/*
 * Puts the badges screen of the rewards feature on its route.
 */
import { BadgesScreen } from '@/features/rewards';

export default function Badges() {
  return <BadgesScreen />;
}
