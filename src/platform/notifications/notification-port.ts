import { File, Paths } from 'expo-file-system';
import * as Notifications from 'expo-notifications';
import {
  type AlertTarget,
  type NotificationPermission,
  type NotificationPort,
  parseAlertTarget,
  type ScheduledNotice,
} from '@/core/device';
import { renewAlarms, setAlarm } from './alarms';
import { DOWNLOADS_CHANNEL_ID, ensureChannel, KICKOFF_CHANNEL_ID } from './channels';

const IN_FOREGROUND: Notifications.NotificationBehavior = {
  shouldShowBanner: true,
  shouldShowList: true,
  shouldPlaySound: true,
  shouldSetBadge: false,
};

export function createNotificationPort(): NotificationPort {
  Notifications.setNotificationHandler({ handleNotification: async () => IN_FOREGROUND });
  const openKeys = new Set<string>();
  let renewal: Promise<void> | null = null;

  /** Whoever changes an alarm waits for it too, or it would bring back the alarm as it was. */
  function alarmsRenewed(): Promise<void> {
    renewal ??= renewAlarms().catch((error: unknown) => {
      renewal = null;
      throw error;
    });
    return renewal;
  }

  return {
    supported: true,
    permission,
    request,
    async schedule(notice) {
      await alarmsRenewed();
      await schedule(notice);
    },
    async cancel(ids) {
      await alarmsRenewed();
      await Promise.all(ids.map((id) => Notifications.cancelScheduledNotificationAsync(id)));
    },
    async pending() {
      await alarmsRenewed();
      return (await Notifications.getAllScheduledNotificationsAsync()).map(({ identifier }) => identifier);
    },
    onOpen: (listener) => listenToOpens(openKeys, listener),
  };
}

async function permission(): Promise<NotificationPermission> {
  return permissionOf(await Notifications.getPermissionsAsync());
}

async function request(): Promise<NotificationPermission> {
  // Android only asks the user once a channel exists.
  await ensureChannel(KICKOFF_CHANNEL_ID);
  await ensureChannel(DOWNLOADS_CHANNEL_ID);
  const current = await permission();
  if (current !== 'undetermined') return current;
  const answer = await Notifications.requestPermissionsAsync();
  askedMark().create({ intermediates: true, overwrite: true });
  return permissionOf(answer);
}

function permissionOf({
  granted,
  status,
  canAskAgain,
}: Notifications.NotificationPermissionsStatus): NotificationPermission {
  if (granted) return 'granted';
  const isUnasked = status === 'undetermined' || (canAskAgain && !askedMark().exists);
  return isUnasked ? 'undetermined' : 'denied';
}

/**
 * From Android 13 on, the status is "denied" before the first prompt too: only this marker file tells the two
 * cases apart. It only holds for this phone, and a new one gets no copy of the cache folder.
 */
function askedMark(): File {
  return new File(Paths.cache, 'notifications-asked');
}

async function schedule({ id, at, title, body, channel, target }: ScheduledNotice): Promise<void> {
  const channelId = channel === 'downloads' ? DOWNLOADS_CHANNEL_ID : KICKOFF_CHANNEL_ID;
  await ensureChannel(channelId);
  await setAlarm({ id, at, title, body, data: { channelId: target.channelId, key: target.key }, channelId });
}

/**
 * The tap that launched the app is reported twice; `openKeys` holds those already delivered. Android keeps the
 * last tap, and would report it once more when it rebuilds the app's activity.
 */
function listenToOpens(openKeys: Set<string>, listener: (target: AlertTarget) => void): () => void {
  function deliver({ actionIdentifier, notification }: Notifications.NotificationResponse): void {
    Notifications.clearLastNotificationResponse();
    const openKey = `${notification.request.identifier}@${notification.date}`;
    if (actionIdentifier !== Notifications.DEFAULT_ACTION_IDENTIFIER || openKeys.has(openKey)) return;
    openKeys.add(openKey);
    const target = parseAlertTarget(notification.request.content.data);
    if (target) listener(target);
  }

  const subscription = Notifications.addNotificationResponseReceivedListener(deliver);
  const launch = Notifications.getLastNotificationResponse();
  if (launch) deliver(launch);
  return () => subscription.remove();
}
