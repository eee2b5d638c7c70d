export { BackupError, isBackupError } from './backup/backup-error';
export { BACKUP_FILE_EXTENSION } from './backup/backup-file';
export {
  type BackupPreview,
  BackupService,
  type RestoreResult,
  type SealedConfig,
} from './backup/backup-service';
export {
  assessPassphrase,
  MIN_PASSPHRASE_LENGTH,
  type PassphraseAssessment,
  type PassphraseStrength,
} from './backup/passphrase';
export { reconcilePendingRestore } from './backup/pending-restore';
export type { AdultPinOutcome, RestoreOptions } from './backup/restore';
export { adultPinNote, type BackupSummary, summaryLines } from './backup/summary';
export { type KdfParams, KEY_BYTES, type Scrypt } from './crypto/key-derivation';
export type { SyncApplyResult } from './local/sync-local-store';
export { MAX_DEVICE_NAME_CHARS } from './mailbox/sync-doc';
export {
  PAIRING_GONE_TEXT,
  type PairingClaim,
  type PairingCollectResult,
  type PairingOffer,
  type PairingRequest,
} from './pairing/handshake';
export { buildPairingUrl, PAIRING_TTL_MS, pairingCountdown, parsePairingUrl } from './pairing/pairing-link';
export { formatPairingCode, PAIRING_CODE_LENGTH, typedPairingCode } from './space/pairing-code';
export { MIN_SYNC_PASSPHRASE_LENGTH } from './space/sync-secret';
export { SYNC_INTERVAL_MS, SyncScheduler, type SyncTrigger } from './sync-scheduler';
export { createSyncService, type SyncActionResult, SyncService } from './sync-service';
export type { SyncDevice, SyncPhase, SyncStatus } from './sync-status';
