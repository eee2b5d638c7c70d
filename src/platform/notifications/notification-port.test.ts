import { beforeEach, expect, test, vi } from 'vitest';
import type { NotificationPort, ScheduledNotice } from '@/core/device';

const native = vi.hoisted(() => ({
  AndroidImportance: { DEFAULT: 5 },
  SchedulableTriggerInputTypes: { DATE: 'date' },
  DEFAULT_ACTION_IDENTIFIER: 'tap',
  setNotificationHandler() {},
  setNotificationChannelAsync: vi.fn(async (_id: string, _channel: { name: string }) => {}),
  scheduleNotificationAsync: vi.fn(),
  getPermissionsAsync: vi.fn(),
  requestPermissionsAsync: vi.fn(async () => ({ granted: true, status: 'granted' })),
  addNotificationResponseReceivedListener: vi.fn((_: (response: unknown) => void) => ({ remove() {} })),
  getLastNotificationResponse: vi.fn(),
  clearLastNotificationResponse: vi.fn(),
}));
vi.mock('expo-notifications', () => native);

const mark = vi.hoisted(() => ({ exists: false }));
vi.mock('expo-file-system', () => ({
  Paths: {},
  File: class {
    exists = mark.exists;
    create() {
      mark.exists = true;
    }
  },
}));

const target = { channelId: 'tf1', key: 'match' };
const notice: ScheduledNotice = {
  id: 'ivro.alert.1',
  at: 5000,
  title: 'Coup d’envoi',
  body: 'Sur TF1',
  target,
};
const channelsMade = () => native.setNotificationChannelAsync.mock.calls.map(([id, { name }]) => [id, name]);

let port: NotificationPort;

beforeEach(async () => {
  vi.resetAllMocks();
  mark.exists = false;
  // The channels already made are remembered for as long as the module lives.
  vi.resetModules();
  port = (await import('./notification-port')).createNotificationPort();
});

test.each([
  ['undetermined', 'granted', 1],
  ['denied', 'denied', 0],
])('asked while %s, the permission is %s and both channels exist', async (status, answer, questions) => {
  native.getPermissionsAsync.mockResolvedValue({ granted: false, status });
  expect(await port.request()).toBe(answer);
  expect(native.requestPermissionsAsync).toHaveBeenCalledTimes(questions);
  expect(channelsMade()).toEqual([
    ['kickoff', 'Coups d’envoi'],
    ['downloads', 'Téléchargements'],
  ]);
});

test('a phone that says "denied" before any question is asked once', async () => {
  const denied = { granted: false, status: 'denied', canAskAgain: true };
  native.getPermissionsAsync.mockResolvedValue(denied);
  native.requestPermissionsAsync.mockResolvedValue(denied);
  const answers = [await port.permission(), await port.request(), await port.request()];
  expect(answers).toEqual(['undetermined', 'denied', 'denied']);
  expect(native.requestPermissionsAsync).toHaveBeenCalledTimes(1);
});

test('notices scheduled together make their channel once', async () => {
  const warning = { ...notice, channel: 'downloads' } as const;
  await Promise.all([port.schedule(warning), port.schedule(warning)]);
  expect(channelsMade()).toEqual([['downloads', 'Téléchargements']]);
  expect(native.scheduleNotificationAsync).toHaveBeenLastCalledWith({
    identifier: 'ivro.alert.1',
    content: { title: 'Coup d’envoi', body: 'Sur TF1', sound: 'default', data: target },
    trigger: { type: 'date', date: 5000, channelId: 'downloads' },
  });
});

test('a channel that fails keeps no notice back, and is tried again', async () => {
  native.setNotificationChannelAsync.mockRejectedValueOnce(new Error('busy'));
  for (let count = 0; count < 3; count++) await port.schedule(notice);
  expect(native.scheduleNotificationAsync).toHaveBeenCalledTimes(3);
  expect(channelsMade()).toHaveLength(2);
});

test('each tap is delivered once, the launching one included, and nothing else is', () => {
  const response = (
    date: number,
    actionIdentifier = 'tap',
    data: object = { ...target, key: `${date}` },
  ) => ({
    actionIdentifier,
    notification: { date, request: { identifier: notice.id, content: { data } } },
  });
  native.getLastNotificationResponse.mockReturnValue(response(1));
  const opened: string[] = [];
  port.onOpen(({ key }) => opened.push(key));
  expect(opened).toEqual(['1']);
  expect(native.clearLastNotificationResponse).toHaveBeenCalled();

  const report = native.addNotificationResponseReceivedListener.mock.lastCall?.[0];
  for (const each of [response(1), response(2, 'dismiss'), response(3, 'tap', {}), response(4)])
    report?.(each);
  expect(opened).toEqual(['1', '4']);
});
