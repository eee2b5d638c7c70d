/*
 * Ties each way a backup can fail to a code, for callers to test, and to a French sentence, for
 * the user to read. Lower layers throw any error, and `toBackupError` gives it one of these codes.
 */
import { MIN_PASSPHRASE_LENGTH } from './passphrase';

const MESSAGES = {
  format: 'Ce fichier n’est pas une sauvegarde Ivro. Rien n’a été modifié.',
  version:
    'Cette sauvegarde vient d’une version plus récente d’Ivro. Mettez l’app à jour. Rien n’a été modifié.',
  decrypt: 'Phrase de passe incorrecte, ou fichier endommagé. Rien n’a été modifié.',
  payload: 'Le contenu de la sauvegarde est illisible. Rien n’a été modifié.',
  'passphrase-short': `Choisissez une phrase de passe d’au moins ${MIN_PASSPHRASE_LENGTH} caractères.`,
  restore: 'La restauration a échoué. Rien n’a été modifié.',
  'pin-wrong': 'Code adulte de cet appareil incorrect. Rien n’a été modifié.',
} as const;

export type BackupErrorCode = keyof typeof MESSAGES;

/** Its message is written for the user and can be shown as is. */
export class BackupError extends Error {
  override readonly name = 'BackupError';

  constructor(
    readonly code: BackupErrorCode,
    cause?: unknown,
  ) {
    // The sentence comes from the code alone; the technical error is kept as `cause`.
    super(MESSAGES[code], { cause });
  }
}

export function isBackupError(value: unknown): value is BackupError {
  return value instanceof BackupError;
}

export function toBackupError(error: unknown, fallback: BackupErrorCode): BackupError {
  // An error that already has a code keeps it, so a precise `pin-wrong` is not blurred into the
  // fallback.
  return isBackupError(error) ? error : new BackupError(fallback, error);
}
