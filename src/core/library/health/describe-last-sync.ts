/*
 * Puts the outcome of a source's last synchronisation into one French line with a severity. The
 * source's status picks the branch, and the kind of the last error then picks the reason, with a
 * general wording for a kind that has none.
 */
import type { FailureKind } from '@/core/base';
import type { Source } from '@/core/store';
import type { HealthLine } from './health-line';

const LEAD = 'Dernière synchronisation :';

/**
 * Null is allowed as a key so that a source without an error kind can be looked up; it finds
 * nothing and gets the fallback.
 */
const FAILED_REASONS = new Map<FailureKind | null, string>([
  ['no-internet', 'hors ligne'],
  ['source-unavailable', 'le serveur ne répond pas'],
  ['invalid-credentials', 'identifiant ou mot de passe refusé'],
  ['invalid-playlist', 'playlist illisible'],
  ['storage', 'espace de stockage insuffisant'],
]);

/**
 * Separate from the failures because one kind can mean two things: source-unavailable here says
 * that the channels are missing, not that everything failed.
 */
const PARTIAL_REASONS = new Map<FailureKind | null, string>([
  ['epg-unavailable', 'sans le guide TV'],
  ['vod-unavailable', 'sans les films'],
  ['source-unavailable', 'sans les chaînes'],
]);

export function describeLastSync(
  source: Pick<Source, 'status' | 'lastErrorKind' | 'lastSuccessfulSyncAt'>,
): HealthLine {
  if (source.status === 'error') {
    const reason = FAILED_REASONS.get(source.lastErrorKind) ?? 'erreur inattendue';
    return { text: `${LEAD} échouée, ${reason}`, severity: 'bad' };
  }
  if (source.status === 'partial') {
    const reason = PARTIAL_REASONS.get(source.lastErrorKind) ?? 'avec un avertissement';
    return { text: `${LEAD} réussie, ${reason}`, severity: 'warn' };
  }
  // Any other status ignores the last error; the date alone tells a first run from a success.
  const hasSynced = source.lastSuccessfulSyncAt !== null;
  return { text: hasSynced ? `${LEAD} réussie` : 'Pas encore synchronisée', severity: 'ok' };
}
