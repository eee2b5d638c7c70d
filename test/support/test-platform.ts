/*
 * Assembles the host the app expects from parts that need no device, with adapters replaceable
 * through `overrides`. The engine runs on the timers given, so the caller decides whether its
 * answers come in real or in driven time.
 */
import type { Timers } from '@/core/base';
import { memorySecretStore } from '@/core/device';
import type { PlatformAdapters } from '@/core/services';
import { createFetchHttpClient } from '@/core/sources';
import type { HostPlatform } from '@/platform';
import { createTvOutput } from '@/platform/cast/tv-output';
import { nodeScrypt } from './node-scrypt';
import { openNodeSqlite } from './node-sqlite';
import { ScriptedEngine } from './scripted-engine';

/** A host without a screen: a real database in memory, Node's network and a scripted video engine. */
export function createTestPlatform(timers: Timers, overrides: Partial<PlatformAdapters> = {}): HostPlatform {
  // The overrides come last and win. `sql` also looks at them first, so that no database is opened
  // in memory when the caller brings one.
  const adapters: PlatformAdapters = {
    sql: overrides.sql ?? openNodeSqlite(),
    secrets: memorySecretStore(),
    http: createFetchHttpClient(fetch),
    scrypt: nodeScrypt,
    connectivity: null,
    capabilities: () => ({ hevc: true, maxQuality: '4K' }),
    ...overrides,
  };
  return {
    adapters,
    engine: new ScriptedEngine(timers),
    formFactor: 'android',
    VideoSurface: () => null,
    pictureInPicture: { supported: () => false, enter: () => {} },
    tv: createTvOutput(),
    pickPlaylistFile: async () => null,
    logs: () => [],
    corsRestricted: false,
    // Closes the database in use, the caller's own included.
    close: () => adapters.sql.close(),
  };
}
