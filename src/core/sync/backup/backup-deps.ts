/*
 * Names what the backup code needs from its host. The context is the same set once the logger and
 * the clock, optional at first, are present.
 */
import type { Clock, Logger } from '@/core/base';
import type { AdultLock, SecretStore } from '@/core/device';
import type { Store } from '@/core/store';
import type { KdfParams, Scrypt } from '@/core/sync/crypto/key-derivation';

export type BackupDeps = {
  store: Store;
  secrets: SecretStore;
  adult: AdultLock;
  /** The host's, from the platform's adapters. */
  scrypt: Scrypt;
  logger?: Logger;
  now?: Clock;
  kdf?: KdfParams;
};

export type BackupContext = BackupDeps & { logger: Logger; now: Clock };
