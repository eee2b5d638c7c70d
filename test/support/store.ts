import type { TimeSlicer } from '@/core/base';
import { openStore, type Store } from '@/core/store';
import { openNodeSqlite } from './node-sqlite';

/** A real, empty store: in memory, or in the file at `path`. */
export function openTestStore(path?: string, slicer?: TimeSlicer): Promise<Store> {
  return openStore(openNodeSqlite(path), slicer);
}
