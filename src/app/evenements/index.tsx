/*
 * Puts the list screen of the events feature on its route.
 */
import { Evenements } from '@/features/events';

export default function EvenementsRoute() {
  return <Evenements />;
}
