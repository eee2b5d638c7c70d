import { expect, test } from 'vitest';
import { sourceStatus } from './source-status';

test.each([
  ['error', 'source-unavailable', true, 'Synchronisation…', 'warn'],
  ['syncing', 'source-unavailable', false, 'Synchronisation…', 'warn'],
  ['ok', null, false, 'Active', 'ok'],
  ['partial', 'vod-unavailable', false, 'Films indisponibles', 'warn'],
  ['partial', 'epg-unavailable', false, 'Guide indisponible', 'warn'],
  ['error', 'vod-unavailable', false, 'Inaccessible', 'bad'],
  ['partial', 'source-unavailable', false, 'Chaînes indisponibles', 'warn'],
  ['error', null, false, 'Import interrompu', 'warn'],
] as const)(
  'a source in state %s after %s (busy: %s) reads %s',
  (status, lastErrorKind, isBusy, label, severity) => {
    expect(sourceStatus({ status, lastErrorKind }, isBusy)).toEqual({ label, severity });
  },
);

test('a source that gives no channels any more because its account has expired says so', () => {
  const source = { status: 'partial', lastErrorKind: 'source-unavailable' } as const;
  expect(sourceStatus(source, false, true).label).toBe('Expiré');
});
