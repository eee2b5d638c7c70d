/*
 * Chooses the sentences that the backup screens show for a refused passphrase, a finished restore
 * and a failed step.
 */
import { type AdultPinOutcome, assessPassphrase, isBackupError, type RestoreResult } from '@/core/sync';

/**
 * Each note begins with a space because it is appended directly to the sentence before it.
 */
const PIN_NOTES: Record<AdultPinOutcome, string> = {
  none: '',
  restored: ' Code adulte de la sauvegarde installé.',
  kept: ' Code adulte de cet appareil conservé.',
  replaced: ' Code adulte remplacé.',
};

/** Why no export can start with these two texts; null when one can. */
export function passphraseRefusal(passphrase: string, confirmation: string): string | null {
  // Length is judged before equality: `1234567` confirmed as `autre` gets the length hint, not the
  // mismatch.
  const { strength, hint } = assessPassphrase(passphrase);
  if (strength === 'too-short') return hint;
  return passphrase === confirmation ? null : 'Les deux phrases de passe ne correspondent pas.';
}

export function restoredMessage({
  newSourceIds,
  adultPin,
}: Pick<RestoreResult, 'newSourceIds' | 'adultPin'>): string {
  const sources = newSourceIds.length > 0 ? ' Synchronisation des sources…' : '';
  return `Configuration restaurée.${sources}${PIN_NOTES[adultPin]}`;
}

/**
 * Only a backup error carries a message meant for the user; for other failures the caller's
 * fallback is shown.
 */
export function backupFailureText(failure: unknown, fallback: string): string {
  return isBackupError(failure) ? failure.message : fallback;
}
