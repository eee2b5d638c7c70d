import { isRecord, orNull } from '@/core/base';
import { bytesToHex, type SecretStore } from '@/core/device';
import { randomBytes } from './crypto/bytes';
import type { SyncLocalStore } from './local/sync-local-store';
import { parseSpace, type SyncSpace, spaceText } from './space/sync-space';
import { SyncRecords } from './sync-records';

export const SYNC_SECRET_KEY = 'ivro.sync.space';

const CONFIG_KEY = 'sync.config';
const DEVICE_ID_BYTES = 8;

/** The id and the name stay for the life of the installation, from one space to the next. */
export type SyncConfig = { enabled: boolean; deviceId: string; deviceName: string };

/** Who this device is, and which space it belongs to. */
export class Membership {
  constructor(
    private readonly local: SyncLocalStore,
    private readonly secrets: SecretStore,
    private readonly defaultDeviceName: string,
  ) {}

  /** The first call generates the device's id. */
  async config(): Promise<SyncConfig> {
    return this.parseConfig(await this.local.kv.get(CONFIG_KEY)) ?? this.configure({});
  }

  configure(change: Partial<Omit<SyncConfig, 'deviceId'>>): Promise<SyncConfig> {
    return this.local.kv.update(CONFIG_KEY, (stored) => ({
      ...(this.parseConfig(stored) ?? {
        enabled: false,
        deviceId: hexId(),
        deviceName: this.defaultDeviceName,
      }),
      ...change,
    }));
  }

  /** null too when the secret store can't be read. */
  async space(): Promise<SyncSpace | null> {
    return parseSpace(await orNull(() => this.secrets.get(SYNC_SECRET_KEY)));
  }

  /** Returns whether the device held that space already. */
  async enter(space: SyncSpace): Promise<boolean> {
    const isReused = (await this.space())?.spaceId === space.spaceId;
    // First, so that an interruption never leaves the new space with the records of the old one.
    if (!isReused) await this.resetState();
    await this.secrets.set(SYNC_SECRET_KEY, spaceText(space));
    await this.configure({ enabled: true });
    return isReused;
  }

  async leave(): Promise<void> {
    await this.secrets.delete(SYNC_SECRET_KEY);
    await this.resetState();
    await this.configure({ enabled: false });
  }

  private resetState(): Promise<void> {
    return this.local.inOneStep(({ kv }) => new SyncRecords(kv).resetState());
  }

  private parseConfig(stored: unknown): SyncConfig | null {
    const { enabled, deviceId, deviceName } = isRecord(stored) ? stored : {};
    if (typeof deviceId !== 'string') return null;
    const hasName = typeof deviceName === 'string' && deviceName !== '';
    return { enabled: enabled === true, deviceId, deviceName: hasName ? deviceName : this.defaultDeviceName };
  }
}

function hexId(): string {
  return bytesToHex(randomBytes(DEVICE_ID_BYTES));
}
