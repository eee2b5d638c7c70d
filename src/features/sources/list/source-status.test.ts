import { expect, test } from 'vitest';
import { sourceStatus } from './source-status';

test.each([
  ['error', 'source-unavailable', true, 'Synchronisation…', 'warn'],
  ['syncing', 'source-unavailable', false, 'Synchronisation…', 'warn'],
  ['ok', null, false, 'Active', 'ok'],
  ['partial', 'vod-unavailable', false, 'Films indisponibles', 'warn'],
  ['partial', 'epg-unavailable', false, 'Guide indisponible', 'warn'],
  ['error', 'vod-unavailable', false, 'Inaccessible', 'bad'],
  ['error', null, false, 'Import interrompu', 'warn'],
] as const)(
  'a source in state %s after %s (busy: %s) reads %s',
  (status, lastErrorKind, isBusy, label, severity) => {
    expect(sourceStatus({ status, lastErrorKind }, isBusy)).toEqual({ label, severity });
  },
);
