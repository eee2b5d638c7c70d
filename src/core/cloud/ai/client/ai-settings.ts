import { orNull } from '@/core/base';
import {
  AI_ENDPOINT_SECRET_KEY,
  cloudEndpointReader,
  type SecretStore,
  type WorkerEndpoint,
  workerEndpoint,
} from '@/core/device';
import type { KeyValueRepository } from '@/core/store';

const ENABLED_KEY = 'ivro.ai.enabled';

export type AiConfig = { enabled: boolean; baseUrl: string | null; hasKey: boolean; preset: boolean };

export type AiSettingsDeps = {
  secrets: SecretStore;
  kv: KeyValueRepository;
  /** Fixed at build time: it can be neither replaced nor cleared. */
  preset?: WorkerEndpoint | null;
};

/** The user's switch, and the service it points at. */
export class AiSettings {
  private inForce?: Promise<WorkerEndpoint | null>;

  constructor(private readonly settings: AiSettingsDeps) {}

  endpoint(): Promise<WorkerEndpoint | null> {
    this.inForce ??= cloudEndpointReader(this.settings.preset ?? null, this.settings.secrets)();
    return this.inForce;
  }

  async setEndpoint(address: string, key: string): Promise<boolean> {
    const endpoint = this.settings.preset ? null : workerEndpoint(address, key);
    if (!endpoint) return false;
    await this.settings.secrets.set(AI_ENDPOINT_SECRET_KEY, JSON.stringify(endpoint));
    this.inForce = Promise.resolve(endpoint);
    return true;
  }

  async clearEndpoint(): Promise<void> {
    if (this.settings.preset) return;
    await this.settings.secrets.delete(AI_ENDPOINT_SECRET_KEY);
    this.inForce = Promise.resolve(null);
  }

  async isEnabled(): Promise<boolean> {
    return (await orNull(() => this.settings.kv.get(ENABLED_KEY))) === true;
  }

  setEnabled(isEnabled: boolean): Promise<void> {
    return this.settings.kv.set(ENABLED_KEY, isEnabled);
  }

  async isActive(): Promise<boolean> {
    return (await this.isEnabled()) && (await this.endpoint()) !== null;
  }

  async config(): Promise<AiConfig> {
    const [enabled, endpoint] = await Promise.all([this.isEnabled(), this.endpoint()]);
    return {
      enabled,
      baseUrl: endpoint?.baseUrl ?? null,
      hasKey: !!endpoint,
      preset: !!this.settings.preset,
    };
  }
}
