export { BackupError, isBackupError } from './backup/backup-error';

export {
  type BackupPreview,
  BackupService,
  type RestoreResult,
  type SealedConfig,
} from './backup/backup-service';
export {
  assessPassphrase,
  type PassphraseStrength,
} from './backup/passphrase';
export { reconcilePendingRestore } from './backup/pending-restore';
export type { AdultPinOutcome } from './backup/restore';
export { adultPinNote, type BackupSummary, summaryLines } from './backup/summary';
export { type KdfParams, KEY_BYTES, type Scrypt } from './crypto/key-derivation';

export { MAX_DEVICE_NAME_CHARS } from './mailbox/sync-doc';
export {
  PAIRING_GONE_TEXT,
  type PairingCollectResult,
  type PairingOffer,
  type PairingRequest,
} from './pairing/handshake';
export { buildPairingUrl, PAIRING_TTL_MS, pairingCountdown, parsePairingUrl } from './pairing/pairing-link';
export { formatPairingCode, typedPairingCode } from './space/pairing-code';

export { SyncScheduler } from './sync-scheduler';
export { createSyncService, SyncService } from './sync-service';
export type { SyncStatus } from './sync-status';
