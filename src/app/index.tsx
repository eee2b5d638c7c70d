/*
 * Puts the home screen on the root path of the app.
 */
import { Home } from '@/features/home';

export default function HomeRoute() {
  return <Home />;
}
