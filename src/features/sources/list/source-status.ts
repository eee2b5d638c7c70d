import { isCutOff } from '@/core/import';
import type { HealthSeverity } from '@/core/library';
import type { Source } from '@/core/store';

export function sourceStatus(
  { status, lastErrorKind }: Pick<Source, 'status' | 'lastErrorKind'>,
  isBusy: boolean,
): { label: string; severity: HealthSeverity } {
  if (isBusy || status === 'syncing') return { label: 'Synchronisation…', severity: 'warn' };
  if (status === 'ok') return { label: 'Active', severity: 'ok' };
  if (isCutOff({ status, lastErrorKind })) return { label: 'Import interrompu', severity: 'warn' };
  if (status === 'error') return { label: 'Inaccessible', severity: 'bad' };
  const label = lastErrorKind === 'vod-unavailable' ? 'Films indisponibles' : 'Guide indisponible';
  return { label, severity: 'warn' };
}
