/*
 * Checks with two tables where a tapped notification leads and what the user sees while the
 * permission is asked for. Both tests record the effects in order and compare the whole list, so
 * an extra step fails as much as a missing one.
 */
import { expect, test, vi } from 'vitest';
import type { NotificationPermission } from '@/core/device';
import { ALERT_COPY, askForAlertPermission } from './alert-permission';
import { type AlertOpener, openAlert } from './open-alert';

const match = { home: { name: 'Lyon' }, away: { name: 'Nantes' } };

// The mock ignores the list of live matches: an event matches when its home team is Lyon.
vi.mock('@/core/library', () => ({ findLiveMatch: ({ home }: { home: string }) => home === 'Lyon' || null }));

test.each([
  ['news:deal:7', '/actus'],
  ['picks:BAR234', '/pronostics'],
  ['event:7', '/evenements'],
  ['dl:', '/downloads'],
  ['dl:sr_1:s1e2', '/downloads?focus=sr_1%3As1e2'],
  ['vod:series:sr_1', '/serie/sr_1'],
  ['match:unseen', '/scores'],
  ['match:seen', 'plays a among a,b'],
  ['ch_known', 'plays ch_known'],
  ['ch_gone', '/live'],
  ['ch_broken', '/live'],
])('the notification of %s gives %s', async (channelId, expected) => {
  const done: string[] = [];
  const services = {
    liveAlerts: { matchOf: (id: string) => (id === 'seen' ? match : null) },
    library: {
      channel: async (id: string) => (id === 'ch_gone' ? null : { id }),
      // Lille comes first, so that channels taken from the wrong event would show.
      matchNight: async () => [
        { home: 'Lille', channels: [{ id: 'c' }] },
        { home: 'Lyon', channels: [{ id: 'a' }, { id: 'b' }] },
      ],
    },
  } as unknown as AlertOpener['services'];
  await openAlert(
    { channelId, key: '' },
    {
      services,
      navigate: (route) => done.push(route),
      async play({ id }, list) {
        if (id === 'ch_broken') throw new Error('No stream');
        // The array is joined with commas by the template, hence "a,b" in the table.
        done.push(`plays ${id}${list ? ` among ${list.map((channel) => channel.id)}` : ''}`);
      },
    },
  );
  expect(done).toEqual([expected]);
});

const { explainTitle, deniedAndroid, openSettingsTitle } = ALERT_COPY;

// The columns are the permission before, the answer to each dialog, what the system would then
// reply, the result and what was seen. In the first and last rows the system's reply contradicts
// the result, which shows it wasn't asked.
test.each<[NotificationPermission, boolean, NotificationPermission, boolean, string[]]>([
  ['granted', false, 'denied', true, []],
  ['undetermined', false, 'granted', false, [explainTitle]],
  ['undetermined', true, 'granted', true, [explainTitle]],
  ['undetermined', true, 'denied', false, [explainTitle, deniedAndroid]],
  ['denied', true, 'granted', false, [deniedAndroid, openSettingsTitle, 'settings']],
])('%s, accepting: %s, then %s', async (before, accepts, after, expected, expectedSeen) => {
  const seen: string[] = [];
  const isGranted = await askForAlertPermission({
    alerts: { supported: true, permission: async () => before, ensurePermission: async () => after },
    // `push` returns the new length, above 0, so the title is recorded and the answer is
    // `accepts`.
    confirm: async ({ title }) => seen.push(title) > 0 && accepts,
    toast: (text) => void seen.push(text),
    openSettings: async () => void seen.push('settings'),
  });
  expect([isGranted, seen]).toEqual([expected, expectedSeen]);
});
