import type { Job } from '@/state/background/job';
import { door } from '@/state/navigation/door';

/**
 * The page that a notification, a link or a quick action opens would be hidden under the full-screen player.
 */
export const makeWayForPages: Job = ({ player }) =>
  door.onPage(() => {
    if (player.getState().presentation === 'full') player.setPresentation('mini');
  });
