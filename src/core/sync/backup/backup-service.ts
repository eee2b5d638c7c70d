/*
 * Seals the device's configuration into a passphrase-protected file and brings such a file back in
 * two steps. Export collects a payload, serialises it to UTF-8 JSON and seals those bytes. Import
 * first opens and validates the file into a BackupPreview, which the caller then hands to restore,
 * so the passphrase isn't needed a second time. Failures of either import step go through
 * toBackupError, are logged by their code and rethrown.
 */
import { silentLogger, systemClock } from '@/core/base';
import { toUtf8 } from '@/core/sync/crypto/bytes';
import type { OnKdfProgress } from '@/core/sync/crypto/key-derivation';
import type { BackupContext, BackupDeps } from './backup-deps';
import { BackupError, toBackupError } from './backup-error';
import { type BackupFile, backupFileName, openBackup, sealBackup } from './backup-file';
import { collect } from './collect';
import { parsePayload } from './parse-payload';
import { assessPassphrase } from './passphrase';
import { type Restored, type RestoreOptions, restorePayload } from './restore';
import type { SetupPayload } from './setup-payload';
import { type BackupSummary, summarize } from './summary';

export type SealedConfig = { bytes: BackupFile; fileName: string; summary: BackupSummary };

/** Holds the credentials in the clear: keep it no longer than the sheet that asks for the restore. */
export type BackupPreview = { summary: BackupSummary; payload: SetupPayload };

/** The new sources have no entries yet: the caller imports them. */
export type RestoreResult = Restored & { summary: BackupSummary };

/** Encrypts the user's configuration into a file, and merges such a file into this device. */
export class BackupService {
  private readonly context: BackupContext;

  constructor(deps: BackupDeps) {
    const logger = (deps.logger ?? silentLogger).child('backup');
    // The spread comes first so that an undefined logger or clock in deps can't overwrite the
    // default.
    this.context = { ...deps, logger, now: deps.now ?? systemClock };
  }

  async exportConfig(
    passphrase: string,
    onProgress?: OnKdfProgress,
    options: { includeAdultPin?: boolean } = {},
  ): Promise<SealedConfig> {
    const { scrypt, kdf, logger, now } = this.context;
    // Checked before any secret is read or any key derived; weak and fair passphrases pass.
    if (assessPassphrase(passphrase).strength === 'too-short') throw new BackupError('passphrase-short');
    // The PIN goes into the file on an explicit true alone; an absent option leaves it out.
    const payload = await collect(this.context, options.includeAdultPin === true);
    const bytes = await sealBackup(toUtf8(JSON.stringify(payload)), passphrase, { scrypt, kdf, onProgress });
    const summary = summarize(payload);
    // The log gets the summary, as the payload itself carries the source credentials in the clear.
    logger.info('configuration exported', summary);
    return { bytes, fileName: backupFileName(now()), summary };
  }

  /** Changes nothing. */
  async previewImport(
    bytes: Uint8Array,
    passphrase: string,
    onProgress?: OnKdfProgress,
  ): Promise<BackupPreview> {
    const { scrypt, logger } = this.context;
    try {
      const payload = parsePayload(await openBackup(bytes, passphrase, { scrypt, onProgress }));
      const summary = summarize(payload);
      logger.info('configuration read', summary);
      return { summary, payload };
    } catch (error) {
      const failure = toBackupError(error, 'payload');
      logger.warn('configuration refused', { code: failure.code });
      throw failure;
    }
  }

  async deviceHasAdultPin(): Promise<boolean> {
    return (await this.context.adult.status()).enabled;
  }

  /** When it fails, the device is as it was. */
  async restore({ summary, payload }: BackupPreview, options: RestoreOptions = {}): Promise<RestoreResult> {
    const { adult, logger } = this.context;
    try {
      const restored = await restorePayload(this.context, payload, options);
      logger.info('configuration restored', {
        ...summary,
        newSources: restored.newSourceIds.length,
        adultPinOutcome: restored.adultPin,
        picksOutcome: restored.picks,
      });
      return { summary, ...restored };
    } catch (error) {
      const failure = toBackupError(error, 'restore');
      logger.error('configuration restore failed', { code: failure.code });
      throw failure;
    } finally {
      // Runs after success and failure alike, and before the caller gets the result or the error,
      // so adult reloads whatever the restore did about the PIN.
      adult.reload();
    }
  }
}
