import { quoted } from '@/core/base';
import { isCutOff } from '@/core/import';
import type { HealthSeverity } from '@/core/library';
import type { ItemCounts, Source } from '@/core/store';
import { failureSentence } from '@/features/sources/failure-sentence';

type SyncState = Pick<Source, 'status' | 'lastErrorKind'>;

type SourceFacts = {
  isBusy?: boolean;
  /** Its link or account is missing on this device. */
  isLocked?: boolean;
  isExpired?: boolean;
};

export function sourceStatus(
  source: SyncState,
  { isBusy, isLocked, isExpired }: SourceFacts,
): { label: string; severity: HealthSeverity } {
  const { status, lastErrorKind } = source;
  if (isBusy || status === 'syncing') return { label: 'Synchronisation…', severity: 'warn' };
  if (isLocked) return { label: 'À reconnecter', severity: 'warn' };
  if (status === 'ok') return { label: 'Active', severity: 'ok' };
  if (isCutOff(source)) return { label: 'Import interrompu', severity: 'warn' };
  if (status === 'error') return { label: 'Inaccessible', severity: 'bad' };
  if (lacksChannels(source)) {
    return isExpired
      ? { label: 'Expiré', severity: 'bad' }
      : { label: 'Chaînes indisponibles', severity: 'warn' };
  }
  const label = lastErrorKind === 'vod-unavailable' ? 'Films indisponibles' : 'Guide indisponible';
  return { label, severity: 'warn' };
}

/** What is wrong with a source that isn't busy, and which of its card's buttons mends it. */
export function sourceProblem(
  source: SyncState & Pick<Source, 'type'>,
  refreshLabel: string,
  isLocked: boolean,
): string | null {
  if (isLocked) {
    const remedy = quoted(source.type === 'm3u-file' ? refreshLabel : 'Modifier');
    return `Cet appareil n’a pas les accès de cette source. Touchez ${remedy} pour les rétablir.`;
  }
  if (isCutOff(source))
    return `L’import a été interrompu. Touchez ${quoted(refreshLabel)} pour le reprendre.`;
  return source.lastErrorKind && !lacksChannels(source) ? failureSentence(source.lastErrorKind) : null;
}

/** The provider answered with an empty list: the channels it gave before stay. */
export function lacksChannels({ status, lastErrorKind }: SyncState): boolean {
  return status === 'partial' && lastErrorKind === 'source-unavailable';
}

/** Panels list the episodes of a series only when asked for it. */
export function areEpisodesUnknown({ series, episodes }: Pick<ItemCounts, 'series' | 'episodes'>): boolean {
  return series > 0 && episodes === 0;
}
