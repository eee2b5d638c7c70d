/*
 * Drives the notification port against fake native modules whose alarms outlive a simulated
 * restart. Before each test the mocks are reset, the phone's alarms are cancelled and the port is
 * imported anew, so what the port's modules held in memory is gone while the fake phone carries
 * on. The tests follow permission, channels, the renewal of alarms and the delivery of taps.
 */
import { rmSync } from 'node:fs';
import { join } from 'node:path';
import { storage } from '@test/platform/native/storage';
// Loaded before any restart, so that its files are in the same storage.
import 'expo-file-system';
import { beforeEach, expect, test, vi } from 'vitest';
import type { NotificationPort, ScheduledNotice } from '@/core/device';

/**
 * `vi.mock` calls are lifted above the imports, so the spies their factory uses have to be hoisted
 * as well.
 */
const native = vi.hoisted(() => ({
  setNotificationChannelAsync: vi.fn(async (_id: string, _channel: { name: string }) => {}),
  getPermissionsAsync: vi.fn(),
  requestPermissionsAsync: vi.fn(async () => ({ granted: true, status: 'granted' })),
}));
// The spies are spread last, so they replace the fake module's functions of the same names.
vi.mock('expo-notifications', async () => ({
  ...(await import('@test/platform/native/expo-notifications')),
  ...native,
}));

vi.mock('expo-file-system', () => import('@test/platform/native/expo-file-system'));

const target = { channelId: 'tf1', key: 'match' };
const notice: ScheduledNotice = {
  id: 'ivro.alert.1',
  at: Date.now() + 60_000,
  title: 'Coup d’envoi',
  body: 'Sur TF1',
  target,
};
/**
 * One pair for each call, in call order, so a channel made twice shows up twice.
 */
const channelsMade = () => native.setNotificationChannelAsync.mock.calls.map(([id, { name }]) => [id, name]);

let port: NotificationPort;
let phone: typeof import('@test/platform/native/expo-notifications');

/** A new run of the app on the same phone, with nothing left in memory. */
async function restart(): Promise<void> {
  // The import has to follow the reset: only then does the module code run again, with no memory
  // of the channels already made.
  vi.resetModules();
  port = (await import('./notification-port')).createNotificationPort();
}

beforeEach(async () => {
  vi.resetAllMocks();
  phone = await vi.importMock('expo-notifications');
  for (const id of phone.alarms.keys()) await phone.cancelScheduledNotificationAsync(id);
  await restart();
});

// These states carry no `canAskAgain`, so 'denied' counts as the user's answer and no prompt
// follows. The channels are made before the status is looked at, hence both exist either way.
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

test('a phone that says "denied" before any question is asked once, and the next phone once more', async () => {
  // With `canAskAgain` true, the marker file decides: while it is absent the answer is
  // 'undetermined'. The first request creates it, so the second returns 'denied' without a prompt.
  const denied = { granted: false, status: 'denied', canAskAgain: true };
  native.getPermissionsAsync.mockResolvedValue(denied);
  native.requestPermissionsAsync.mockResolvedValue(denied);
  const answers = [await port.permission(), await port.request(), await port.request()];
  expect(answers).toEqual(['undetermined', 'denied', 'denied']);
  expect(native.requestPermissionsAsync).toHaveBeenCalledTimes(1);
  // A new phone gets all of the old one's files but these.
  rmSync(join(storage.root, 'cache'), { recursive: true });
  expect(await port.permission()).toBe('undetermined');
});

test('notices scheduled together make their channel once', async () => {
  const warning = { ...notice, channel: 'downloads' } as const;
  // Both calls wait for the same channel promise, and as they share an id, the second alarm
  // replaces the first.
  await Promise.all([port.schedule(warning), port.schedule(warning)]);
  expect(channelsMade()).toEqual([['downloads', 'Téléchargements']]);
  expect([...phone.alarms.values()]).toEqual([
    {
      identifier: 'ivro.alert.1',
      content: { title: 'Coup d’envoi', body: 'Sur TF1', sound: 'default', data: target },
      trigger: { type: 'date', date: notice.at, channelId: 'downloads' },
    },
  ]);
});

test('a channel that fails keeps no notice back, and is tried again', async () => {
  // Notice 1 meets the failure, notice 2 makes the channel, and notice 3 reuses it: two calls for
  // three notices.
  native.setNotificationChannelAsync.mockRejectedValueOnce(new Error('busy'));
  for (const id of ['1', '2', '3']) await port.schedule({ ...notice, id });
  expect(phone.alarms.size).toBe(3);
  expect(channelsMade()).toHaveLength(2);
});

test('after a forced stop, what is still to come rings as planned, unless it was changed meanwhile', async () => {
  for (const id of ['kept', 'moved', 'cancelled']) await port.schedule({ ...notice, id });
  const planned = phone.alarms.get('kept');
  phone.forceStop();
  await restart();
  const moved = { ...notice, id: 'moved', at: notice.at + 60_000 };
  // Started together, all three wait for one renewal. Without that wait, renewing could bring
  // 'cancelled' back or return 'moved' to its old time.
  await Promise.all([port.pending(), port.cancel(['cancelled']), port.schedule(moved)]);
  expect(await port.pending()).toEqual(['kept', 'moved']);
  expect(phone.alarms.get('kept')).toEqual(planned);
  expect(phone.alarms.get('moved')?.trigger.date).toBe(moved.at);
  expect(phone.alarms.size).toBe(2);
});

test('each tap is delivered once, the launching one included, and nothing else is', async () => {
  const opened: string[] = [];
  const listen = () => port.onOpen(({ key }) => opened.push(key));
  // The date is part of what identifies a tap, so the same date means the same tap reported again.
  // It also serves as the key, which lets `opened` show which taps got through.
  const tap = (date: number) => phone.respond({ ...target, key: `${date}` }, { date });
  tap(1);
  const stopListening = listen();
  expect(opened).toEqual(['1']);
  // Three responses that must be dropped: a repeated tap, an action other than the default one,
  // and data without a valid target.
  tap(1);
  phone.respond(target, { date: 2, actionIdentifier: 'dismiss' });
  phone.respond({}, { date: 3 });
  tap(4);
  expect(opened).toEqual(['1', '4']);

  // Android rebuilds the activity.
  stopListening();
  // The new port knows of no delivered taps, so tap 4 stays away only because the last response
  // was cleared on delivery.
  await restart();
  listen();
  expect(opened).toEqual(['1', '4']);
});
