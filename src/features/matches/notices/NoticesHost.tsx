import { GoalBanner } from './GoalBanner';
import { usePersonalAlerts } from './usePersonalAlerts';

/** Mounted once: runs the personal alerts, and announces goals over every screen. */
export function NoticesHost() {
  usePersonalAlerts();
  return <GoalBanner />;
}
