import { finiteOf, isFiniteNumber, isRecord, textsOf } from '@/core/base';
import type { KeyValueRepository } from '@/core/store';
import { type SyncUsage, usageOf } from './mailbox/sync-failure';
import { parseMap, parseState, stateJson } from './state/state-json';
import type { SyncState } from './state/sync-state';

const META_KEY = 'sync.meta';
const STATE_KEYS = { replica: 'sync.replica', outbox: 'sync.outbox' } as const;

type SeenDevice = { name: string; at: number };

export type SyncMeta = {
  /** The address of the service that the cursor belongs to. */
  service: string | null;
  /** The replica holds every blob of the mailbox up to this number. */
  cursor: number;
  lastSyncAt: number | null;
  /** The device has read the whole mailbox once, and taken over the space's preferences. */
  initialDone: boolean;
  devices: ReadonlyMap<string, SeenDevice>;
  usage: SyncUsage | null;
  /** The replica's envies that aren't stored here, because an adult one has their id. */
  withheldInterestIds: readonly string[];
  /** The local data's stamp when the last run that finished compared them; null while changes wait to be sent. */
  comparedStamp: string | null;
};

/** The replica is all that the device knows of its space; the outbox, its own changes still to push. */
export type StateRecord = keyof typeof STATE_KEYS;

/** The device's view of its space. */
export class SyncRecords {
  constructor(private readonly kv: KeyValueRepository) {}

  async meta(): Promise<SyncMeta> {
    const stored = await this.kv.get(META_KEY);
    const meta = isRecord(stored) ? stored : {};
    return {
      service: typeof meta.service === 'string' ? meta.service : null,
      cursor: finiteOf(meta.cursor) ?? 0,
      lastSyncAt: finiteOf(meta.lastSyncAt),
      initialDone: meta.initialDone === true,
      devices: parseMap(meta.devices, parseSeenDevice),
      usage: isRecord(meta.usage) ? usageOf(meta.usage) : null,
      withheldInterestIds: textsOf(meta.withheldInterestIds),
      comparedStamp: typeof meta.comparedStamp === 'string' ? meta.comparedStamp : null,
    };
  }

  saveMeta(meta: SyncMeta): Promise<void> {
    return this.kv.set(META_KEY, { ...meta, devices: Object.fromEntries(meta.devices) });
  }

  async state(record: StateRecord): Promise<SyncState> {
    return parseState(await this.kv.get(STATE_KEYS[record]));
  }

  saveState(record: StateRecord, state: SyncState): Promise<void> {
    return this.kv.set(STATE_KEYS[record], stateJson(state));
  }

  async resetState(): Promise<void> {
    for (const key of [META_KEY, ...Object.values(STATE_KEYS)]) await this.kv.delete(key);
  }
}

function parseSeenDevice(json: unknown): SeenDevice | null {
  const { name, at } = isRecord(json) ? json : {};
  return typeof name === 'string' && isFiniteNumber(at) ? { name, at } : null;
}
