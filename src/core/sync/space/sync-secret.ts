import { collapseSpaces } from '@/core/base';
import { isPairingCode, PAIRING_CODE_LENGTH, typedPairingCode } from './pairing-code';

const MIN_SYNC_PASSPHRASE_LENGTH = 12;

const CODE_PREFIX = 'code:';

/** Its message is written for the user and can be shown as is. */
export class SyncSecretError extends Error {
  override readonly name = 'SyncSecretError';

  constructor() {
    super(
      `Saisissez le code à ${PAIRING_CODE_LENGTH} caractères affiché sur votre autre appareil, ou une phrase d’au moins ${MIN_SYNC_PASSPHRASE_LENGTH} caractères.`,
    );
  }
}

/** The canonical form of a code or a passphrase, however it was typed. Idempotent. */
export function normalizeSyncSecret(typed: string): string {
  const code = typedPairingCode(typed);
  if (code) return CODE_PREFIX + code;
  const passphrase = collapseSpaces(typed).normalize('NFC');
  if ([...passphrase].length < MIN_SYNC_PASSPHRASE_LENGTH) throw new SyncSecretError();
  return passphrase;
}

/** null for a passphrase. */
export function codeOfSecret(secret: string): string | null {
  const code = secret.slice(CODE_PREFIX.length);
  return secret.startsWith(CODE_PREFIX) && isPairingCode(code) ? code : null;
}
