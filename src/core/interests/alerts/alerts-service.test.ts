/*
 * Drives the alerts service through the test services, with a clock moved by hand and a
 * notification port that keeps its notices in a map. After `setUp`, a test typically changes the
 * guide, the envies or the quiet hours, reconciles, and compares the report with the notices held.
 * What one pass records is there for the next, so the order of the `reconcile` calls within a test
 * matters.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { openTestServices } from '@test/support/services';
import { program } from '@test/support/store-rows';
import { storeTelevisedChannels } from '@test/support/televised-library';
import { expect, test, vi } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import { type NotificationPermission, type ScheduledNotice, UNSUPPORTED_NOTIFICATIONS } from '@/core/device';

/**
 * Built in local time, since quiet hours are compared with the local hour by default.
 */
const todayAt = (hour: number, minute = 0) => new Date(2026, 0, 15, hour, minute).getTime();
const MATCH = { title: 'Ligue 1 : Paris SG - Marseille', start: todayAt(21) };

/**
 * At 18:00, PSG is followed with its alert on. Of the match's two channels, the more popular one always fails
 * to start.
 */
async function setUp(permission: NotificationPermission = 'granted') {
  const clock = new DrivenClock(todayAt(18));
  // A notice stays here after its time has come, but `pending` leaves it out. That is how the
  // service sees an alert that has rung.
  const notices = new Map<string, ScheduledNotice>();
  const port = {
    ...UNSUPPORTED_NOTIFICATIONS,
    supported: true,
    // Reads the parameter at each call, so that a pass made after `request` sees the permission as
    // granted.
    permission: async () => permission,
    request: vi.fn(async () => {
      permission = 'granted';
      return 'granted' as const;
    }),
    schedule: vi.fn(async (notice: ScheduledNotice) => void notices.set(notice.id, notice)),
    cancel: async (ids: readonly string[]) => {
      for (const id of ids) notices.delete(id);
    },
    pending: vi.fn(async () =>
      [...notices.values()].filter(({ at }) => at > clock.now()).map(({ id }) => id),
    ),
  };
  const services = await openTestServices({ now: clock.now, notifications: port });
  const { store, interests } = services;
  await storeTelevisedChannels(store, [
    { name: 'En panne', shows: [MATCH] },
    { name: 'Stade 1', shows: [MATCH, { title: 'Thalassa', start: todayAt(23) }] },
  ]);
  // This failure is what puts Stade 1 ahead while both channels show the match.
  await store.variants.recordAttempt('a:En panne', { ok: false, startupMs: null, at: clock.now() });
  // Followed without an alert: its programme at 23:00 is inside the window, yet the first pass
  // schedules one notice and not two.
  await interests.add({ kind: 'show', label: 'Thalassa' });
  const [suggestion] = await interests.suggestions('psg');
  if (!suggestion) throw new Error('Nothing was suggested');
  await interests.add(suggestion);
  await interests.update(suggestion.id, { notify: true });
  return { ...services, clock, port, notices };
}

test('the match at 21:00 is announced at 20:50 on its best channel, until the envie is removed', async () => {
  const { alerts, interests, notices } = await setUp();
  expect(await alerts.reconcile()).toEqual({ status: 'done', scheduled: 1, cancelled: 0 });
  const key = `football:psg|football:om@${MATCH.start}`;
  expect([...notices.values()]).toEqual([
    {
      id: `ivro.alert.${key}`,
      at: todayAt(20, 50),
      title: 'Coup d’envoi dans 10 min',
      body: 'PSG – OM · sur Stade 1',
      target: { channelId: 'Stade 1', key },
    },
  ]);
  // The alert is pending and its ledger entry has the same start and channel, so there is nothing
  // to do.
  expect(await alerts.reconcile()).toMatchObject({ scheduled: 0, cancelled: 0 });

  await interests.remove('team:psg');
  expect(await alerts.reconcile()).toMatchObject({ cancelled: 1 });
  expect(notices.size).toBe(0);
});

test('a match that the guide moves takes its alert along, but does not ring twice', async () => {
  const { alerts, store, clock, notices } = await setUp();
  const moveTo = async (start: number) => {
    await store.epg.replacePrograms('a', [
      program('Stade 1', start, start + 2 * HOUR_MS, { title: MATCH.title }),
    ]);
    return alerts.reconcile();
  };
  await alerts.reconcile();
  // The start is part of the id, so a move to 21:05 cancels the old id and schedules a new one for
  // 20:55.
  expect(await moveTo(todayAt(21, 5))).toMatchObject({ scheduled: 1, cancelled: 1 });

  // From 18:00 this leads to 20:56, one minute after the alert has rung. The next move, from 21:05
  // to 21:10, is small enough to count as the same airing.
  await clock.advance(2 * HOUR_MS + 56 * MINUTE_MS);
  expect(await moveTo(todayAt(21, 10))).toEqual({ status: 'done', scheduled: 0, cancelled: 0 });
  expect([...notices.values()].map(({ at }) => at)).toEqual([todayAt(20, 55)]);
});

test('the alert of a match that goes to another channel names that one', async () => {
  const { alerts, store, notices } = await setUp();
  await alerts.reconcile();
  const shown = program('En panne', MATCH.start, MATCH.start + 2 * HOUR_MS, { title: MATCH.title });
  await store.epg.replacePrograms('a', [shown]);
  // The start is the same and so is the id: the notice is replaced in place, and nothing is
  // cancelled.
  expect(await alerts.reconcile()).toEqual({ status: 'done', scheduled: 1, cancelled: 0 });
  expect([...notices.values()]).toMatchObject([
    { at: todayAt(20, 50), body: 'PSG – OM · sur En panne', target: { channelId: 'En panne' } },
  ]);
  expect(await alerts.reconcile()).toMatchObject({ scheduled: 0 });
});

test('granting the permission schedules at once; a refusal is not asked again', async () => {
  const undecided = await setUp('undetermined');
  expect((await undecided.alerts.reconcile()).status).toBe('no-permission');
  // Array elements are evaluated in order, so the size is read after `ensurePermission` has
  // awaited its own pass.
  expect([await undecided.alerts.ensurePermission(), undecided.notices.size]).toEqual(['granted', 1]);

  const refused = await setUp('denied');
  expect(await refused.alerts.ensurePermission()).toBe('denied');
  expect(refused.port.request).not.toHaveBeenCalled();
  expect((await (await openTestServices()).alerts.reconcile()).status).toBe('unsupported');
});

test('failures are logged, and the next pass tries again', async () => {
  const { alerts, port, logs } = await setUp();
  port.pending.mockRejectedValueOnce(new Error('Busy'));
  port.schedule.mockRejectedValueOnce(new Error('Full'));
  // The first pass stops at `pending`, before it schedules anything, so the rejection of
  // `schedule` waits for the second. That one still ends as done, but keeps the alert out of the
  // ledger, and the third schedules it.
  expect(await alerts.reconcile()).toMatchObject({ status: 'failed' });
  expect(await alerts.reconcile()).toMatchObject({ status: 'done', scheduled: 0 });
  expect(await alerts.reconcile()).toMatchObject({ status: 'done', scheduled: 1 });
  expect(logs().map(({ event }) => event)).toEqual(['alerts.reconcile-failed', 'alerts.schedule-failed']);
});

test('calls made during a pass lead to one more, whose report they all get', async () => {
  const { alerts, port } = await setUp();
  const reports = await Promise.all(Array.from({ length: 6 }, () => alerts.reconcile()));
  // The first call starts a pass, and the five others arrive while it runs and share a second one.
  // The first pass schedules the alert, so the report they all get, the second's, counts zero.
  expect(port.pending).toHaveBeenCalledTimes(2);
  expect(reports).toEqual(Array(6).fill({ status: 'done', scheduled: 0, cancelled: 0 }));
});

test('new quiet hours cancel what falls in them; hours that do not exist are refused', async () => {
  const { alerts, notices } = await setUp();
  await alerts.reconcile();
  // The alert at 20:50 falls between 20:00 and 8:00, so it is no longer wanted and the pass made
  // by the setter cancels it.
  await alerts.setQuietHours({ enabled: true, fromHour: 20, toHour: 8 });
  expect(notices.size).toBe(0);
  await expect(alerts.setQuietHours({ enabled: true, fromHour: 24, toHour: 8 })).rejects.toThrow(
    'Quiet hours must be whole hours between 0 and 23.',
  );
});
