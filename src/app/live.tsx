/*
 * Puts the screen of the live feature on its own route.
 */
import { Live } from '@/features/live';

export default function LiveRoute() {
  return <Live />;
}
