import { isCutOff } from '@/core/import';
import type { HealthSeverity } from '@/core/library';
import type { Source } from '@/core/store';

export function sourceStatus(
  { status, lastErrorKind }: Pick<Source, 'status' | 'lastErrorKind'>,
  isBusy: boolean,
  isExpired = false,
): { label: string; severity: HealthSeverity } {
  if (isBusy || status === 'syncing') return { label: 'Synchronisation…', severity: 'warn' };
  if (status === 'ok') return { label: 'Active', severity: 'ok' };
  if (isCutOff({ status, lastErrorKind })) return { label: 'Import interrompu', severity: 'warn' };
  if (status === 'error') return { label: 'Inaccessible', severity: 'bad' };
  if (lacksChannels({ status, lastErrorKind })) {
    return isExpired
      ? { label: 'Expiré', severity: 'bad' }
      : { label: 'Chaînes indisponibles', severity: 'warn' };
  }
  const label = lastErrorKind === 'vod-unavailable' ? 'Films indisponibles' : 'Guide indisponible';
  return { label, severity: 'warn' };
}

/** The provider answered with an empty list: the channels it gave before stay. */
export function lacksChannels({ status, lastErrorKind }: Pick<Source, 'status' | 'lastErrorKind'>): boolean {
  return status === 'partial' && lastErrorKind === 'source-unavailable';
}
