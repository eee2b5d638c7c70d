/*
 * Gives sync tests devices that share one cloud and hold the same small library. `open` starts a
 * device and fills its store, `joined` also enters the common space and syncs once, then `like`,
 * `run` and `liked` change, exchange and read favourites. Ids come from the titles alone, so a
 * favourite set on one device names the same film on another.
 */
import { type Cloud, startCloud } from '@test/stand-ins/cloud';
import { onTestFinished } from 'vitest';
import { type Clock, stableId } from '@/core/base';
import type { Interest } from '@/core/store';
import { SyncService } from '@/core/sync';
import { SyncLocalStore } from '@/core/sync/local/sync-local-store';
import { FragileDevice } from './fragile-device';
import { nodeScrypt, QUICK_KDF } from './node-scrypt';
import { channelRow, vodRow } from './store-rows';

export const SYNC_PHRASE = 'trois pommes sur le balcon';

/** Every device has a channel, a film and a series of each name; those named "nuit" are adult. */
export const TITLES = ['amelie', 'belphegor', 'cyrano', 'delicatessen', 'nuit'] as const;

export const channelId = (title: string) => stableId('ch', `ch:${title}`);
export const movieId = (title: string) => stableId('mv', `mv:${title}`);
export const seriesId = (title: string) => stableId('sr', `sr:${title}`);

export function interest(label: string, fields: Partial<Interest> = {}): Interest {
  return {
    id: `keyword:${label}`,
    kind: 'keyword',
    label,
    terms: [label],
    notify: false,
    adult: false,
    createdAt: 1,
    ...fields,
  };
}

/**
 * Vitest accepts `onTestFinished` only while a test runs, so this has to be called from inside
 * one. The cloud is then closed even if the test fails.
 */
export async function startSyncCloud(): Promise<Cloud> {
  const cloud = await startCloud();
  onTestFinished(() => cloud.close());
  return cloud;
}

/** A device with a small library and its sync service, which is built anew at each start. */
export class SyncDevice extends FragileDevice {
  /**
   * Set by `start`, not by the constructor. Read it from the device again after a restart: a
   * reference kept from before is the older service.
   */
  sync!: SyncService;

  static async open(cloud: Cloud, name: string, now: Clock = cloud.now): Promise<SyncDevice> {
    const device = await new SyncDevice(cloud, name, now).start();
    const { library, vod } = device.store;
    const fields = (title: string, prefix: string) => ({
      canonicalKey: `${prefix}:${title}`,
      adult: title === 'nuit',
    });
    await library.applyChannels(
      TITLES.map((title) => channelRow(channelId(title), fields(title, 'ch'))),
      [],
      0,
    );
    await vod.apply(
      'movie',
      TITLES.map((title) => vodRow(movieId(title), fields(title, 'mv'))),
      [],
      0,
    );
    await vod.apply(
      'series',
      TITLES.map((title) => vodRow(seriesId(title), fields(title, 'sr'))),
      [],
      0,
    );
    return device;
  }

  /** In the space of `SYNC_PHRASE`, after one run. */
  static async joined(cloud: Cloud, name: string, now?: Clock): Promise<SyncDevice> {
    // An undefined `now` falls to the default of `open`, the cloud's own clock.
    const device = await SyncDevice.open(cloud, name, now);
    await device.sync.join(SYNC_PHRASE);
    await device.run();
    return device;
  }

  private constructor(
    private readonly cloud: Cloud,
    readonly name: string,
    readonly now: Clock,
  ) {
    super({ now });
  }

  /**
   * A getter, so that it follows the services the device holds at the time.
   */
  get store() {
    return this.services.store;
  }

  override async start(): Promise<this> {
    // Comes first, as the sync service is built over the store and adapters of the started device.
    await super.start();
    this.sync = new SyncService({
      http: this.adapters.http,
      secrets: this.adapters.secrets,
      local: new SyncLocalStore(this.store.database, this.now),
      endpoint: async () => this.cloud.endpoint,
      scrypt: nodeScrypt,
      kdf: QUICK_KDF,
      now: this.now,
      defaultDeviceName: this.name,
    });
    return this;
  }

  run() {
    return this.sync.syncNow('manual');
  }

  like(title: string): Promise<void> {
    return this.store.favorites.add('movie', movieId(title), this.now());
  }

  /** The titles of the favourite films. */
  async liked(): Promise<string[]> {
    const ids = (await this.store.favorites.list('movie')).map(({ itemId }) => itemId);
    // In the order of `TITLES`, not of liking: 'cyrano' then 'amelie' gives ['amelie', 'cyrano'].
    return TITLES.filter((title) => ids.includes(movieId(title)));
  }
}
