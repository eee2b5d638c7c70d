/*
 * Puts the screen of the settings feature on its own route.
 */
import { Settings } from '@/features/settings';

export default function SettingsRoute() {
  return <Settings />;
}
