import { onTestFinished } from 'vitest';
import { systemTimers } from '@/core/base';
import { memorySecretStore, type SecretStore } from '@/core/device';
import { createIvroServices, type IvroServices, type PlatformAdapters } from '@/core/services';
import { createFetchHttpClient } from '@/core/sources';
import { openNodeSqlite } from './node-sqlite';
import { tempFolder } from './temp-folder';
import { createTestPlatform } from './test-platform';

/** "fails" spoils one step. "dies" spoils it and all that follow, so that no clean-up runs either. */
export type Mishap = 'fails' | 'dies';

/**
 * An installation on a database file with two connections, as on the phone. Any step may go wrong: a
 * write to the database or the secret store, the sending of a POST, the arrival of its answer.
 */
export class FragileDevice {
  readonly secrets = memorySecretStore();
  services!: IvroServices;
  adapters!: PlatformAdapters;
  /** Runs while the answer to a POST is on its way. */
  duringCall: ((url: string) => Promise<unknown>) | null = null;

  private readonly folder = tempFolder();
  private fuse: { mishap: Mishap; stepsLeft: number } | null = null;

  constructor(private readonly overrides: Partial<PlatformAdapters> = {}) {
    onTestFinished(async () => {
      await this.adapters.sql.close();
      this.folder[Symbol.dispose]();
    });
  }

  async start(): Promise<this> {
    const sql = openNodeSqlite(this.folder.file('ivro.db'));
    const http = createFetchHttpClient();
    const secrets: SecretStore = {
      get: this.secrets.get,
      set: this.fragile(this.secrets.set),
      delete: this.fragile(this.secrets.delete),
    };
    const post = this.fragile<typeof http.post>(async (url, body, options) => {
      const response = await http.post(url, body, options);
      await this.duringCall?.(url);
      this.step();
      return response;
    });
    this.adapters = createTestPlatform(systemTimers, {
      ...this.overrides,
      sql: { ...sql, exec: this.fragile(sql.exec), run: this.fragile(sql.run) },
      secrets,
      http: { get: http.get, post },
    }).adapters;
    this.services = await createIvroServices(this.adapters);
    return this;
  }

  /** Spoils the work after so many steps, and starts the app again if it died. False when it ended before. */
  async suffer(mishap: Mishap, afterSteps: number, work: () => Promise<unknown>): Promise<boolean> {
    const fuse = { mishap, stepsLeft: afterSteps };
    this.fuse = fuse;
    await work().catch((error) => {
      if (fuse.stepsLeft >= 0) throw error;
    });
    this.fuse = null;
    const hasBlown = fuse.stepsLeft < 0;
    if (hasBlown && mishap === 'dies') {
      await this.adapters.sql.close();
      await this.start();
    }
    return hasBlown;
  }

  private fragile<Operation extends (...args: never[]) => Promise<unknown>>(operation: Operation): Operation {
    return (async (...args) => {
      this.step();
      return operation(...args);
    }) as Operation;
  }

  private step(): void {
    if (!this.fuse) return;
    const left = --this.fuse.stepsLeft;
    if (left === -1 || (left < 0 && this.fuse.mishap === 'dies'))
      throw new Error(`The device ${this.fuse.mishap}`);
  }
}
