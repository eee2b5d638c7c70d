/*
 * Builds what the screen shows about sync from three sources: the stored config and meta, whether
 * a space is joined, and the passing activity (phase and message). Nothing is kept here: both
 * functions return a new object, so a change in a source shows only after statusOf is called
 * again.
 */
import type { SyncFailure, SyncUsage } from './mailbox/sync-failure';
import type { SyncConfig } from './membership';
import type { SyncMeta } from './sync-records';

export type SyncPhase = 'off' | 'idle' | 'syncing' | 'offline' | 'error' | 'quota' | 'unavailable';

type SyncDevice = { id: string; name: string; lastSeenAt: number; self: boolean };

export type SyncStatus = {
  /** Switched on, and in a space. */
  enabled: boolean;
  joined: boolean;
  phase: SyncPhase;
  lastSyncAt: number | null;
  /** The last failure, in words for the user. */
  message: string | null;
  deviceName: string;
  /** The latest seen first. */
  devices: SyncDevice[];
  usage: SyncUsage | null;
};

/** The members of the status that aren't stored. */
export type SyncActivity = Pick<SyncStatus, 'phase' | 'message'>;

/**
 * The Record type demands a phase for each failure kind, so a new kind doesn't compile until it
 * has one. Three kinds share 'error'; only the message can tell them apart.
 */
export const SYNC_FAILURE_PHASE: Record<SyncFailure['kind'], SyncPhase> = {
  down: 'offline',
  auth: 'error',
  rate: 'quota',
  full: 'error',
  unconfigured: 'unavailable',
  refused: 'error',
};

export function initialStatus(deviceName: string): SyncStatus {
  return {
    enabled: false,
    joined: false,
    phase: 'off',
    lastSyncAt: null,
    message: null,
    deviceName,
    devices: [],
    usage: null,
  };
}

export function statusOf(
  { config, meta, joined }: { config: SyncConfig; meta: SyncMeta; joined: boolean },
  { phase, message }: SyncActivity,
): SyncStatus {
  // The switch alone isn't enough: without a space, the phase is 'off' whatever the activity says.
  const enabled = config.enabled && joined;
  // An activity still at 'off' reads as 'idle' once sync is enabled, so 'off' and enabled never go
  // together.
  const runningPhase = phase === 'off' ? 'idle' : phase;
  return {
    enabled,
    joined,
    phase: enabled ? runningPhase : 'off',
    lastSyncAt: meta.lastSyncAt,
    message,
    deviceName: config.deviceName,
    devices: [...meta.devices]
      .map(([id, { name, at }]) => ({ id, name, lastSeenAt: at, self: id === config.deviceId }))
      .sort((a, b) => b.lastSeenAt - a.lastSeenAt),
    usage: meta.usage,
  };
}
