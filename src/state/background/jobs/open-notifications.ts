/*
 * Opens the target of a chosen alert, but not before `door.enter()` has resolved.
 */
import { openAlert } from '@/state/alerts/open-alert';
import type { Job } from '@/state/background/job';
import { door } from '@/state/navigation/door';

export const openNotifications: Job = (deps) =>
  deps.services.alerts.onOpen((target) => void door.enter().then(() => openAlert(target, deps)));
