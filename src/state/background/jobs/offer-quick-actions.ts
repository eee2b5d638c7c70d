/*
 * Publishes quick actions to the launcher whenever `version` changes, and navigates to the route
 * of the one chosen once `door.enter()` resolves. Publishing goes through a queue and is skipped
 * when the composed actions equal the last ones published. Without a launcher the job does
 * nothing.
 */
import { TaskQueue } from '@/core/base';
import { follow, type Job, stopAll } from '@/state/background/job';
import { door } from '@/state/navigation/door';
import {
  composeQuickActions,
  MAX_QUICK_ACTIONS,
  QUICK_ACTION_CHANNELS,
} from '@/state/navigation/quick-actions';

export const offerQuickActions: Job = ({ platform: { launcher }, services, version, navigate, logger }) => {
  if (!launcher) return () => {};
  const updates = new TaskQueue();
  let published = '';

  const publish = async () => {
    if (!(await launcher.isSupported())) return;
    const channels = await services.shortcuts.weekChannels(QUICK_ACTION_CHANNELS);
    const actions = composeQuickActions({ channels, max: launcher.maxCount ?? MAX_QUICK_ACTIONS });
    // Android rate-limits these updates, and every playback start asks for one.
    if (JSON.stringify(actions) === published) return;
    await launcher.publish(actions);
    // Set only after the launcher accepted the actions: had the call failed, the next change of
    // `version` would try the same list again.
    published = JSON.stringify(actions);
  };
  const logAs = (event: string) => (error: unknown) => logger.warn(event, { error });

  return stopAll([
    launcher.onChosen(
      (route) =>
        void door
          .enter()
          .then(() => navigate(route))
          .catch(logAs('quick_action_not_opened')),
    ),
    follow(version, () => void updates.enqueue(publish).catch(logAs('quick_actions_not_published'))),
  ]);
};
