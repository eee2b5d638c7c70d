/*
 * Puts the screen of the envies feature on its own route.
 */
import { EnviesScreen } from '@/features/envies';

export default function Envies() {
  return <EnviesScreen />;
}
