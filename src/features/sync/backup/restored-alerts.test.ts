/*
 * Checks which explanation is chosen for each kind of restored alert, and that none is chosen when
 * all are off.
 */
import { expect, test, vi } from 'vitest';
import { type AlertServices, explanationFor } from './restored-alerts';

vi.mock('@/state', () => import('@/state/alerts/alert-permission'));

test.each([
  [{ notify: true, mode: 'top' }, 'Être alerté au coup d’envoi'],
  [{ envies: true, mode: 'top' }, 'Être prévenu de vos nouveautés'],
  [{ mode: 'breaking', enabled: true }, 'Être alerté des infos'],
  [{ enabled: true }, 'Être alerté des bons plans'],
  [{ mode: 'off', enabled: false }, undefined],
])('the restored alerts %j are explained as "%s"', async (settings, title) => {
  // One stub stands for all four services, so each sees the whole row. The first row would also
  // satisfy the news check, which shows that the kick-off alerts are looked at first.
  const service = { list: async () => [settings], settings: async () => ({ mode: 'off', ...settings }) };
  const services = {
    interests: service,
    personalAlerts: service,
    newsAlerts: service,
    dealAlerts: service,
  } as unknown as AlertServices;
  // With no alert on, the result is null and `?.title` turns it into the undefined of the last
  // row.
  expect((await explanationFor(services))?.title).toBe(title);
});
