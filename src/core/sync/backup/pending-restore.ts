import { isRecord } from '@/core/base';
import { type SecretStore, secretKeyFor } from '@/core/device';
import type { Store } from '@/core/store';

export const PENDING_RESTORE_KEY = 'backup.pending_restore';

/**
 * A restore inserts its sources before their secrets. When it was cut off in between, this removes the
 * sources that never got theirs, and returns how many there were.
 */
export async function reconcilePendingRestore(store: Store, secrets: SecretStore): Promise<number> {
  const pending = await store.kv.get(PENDING_RESTORE_KEY);
  if (pending === null) return 0;
  const sourceIds: unknown[] = isRecord(pending) && Array.isArray(pending.sourceIds) ? pending.sourceIds : [];
  let removed = 0;
  for (const id of sourceIds) {
    if (typeof id !== 'string' || (await secrets.get(secretKeyFor(id))) !== null) continue;
    await store.sources.remove(id);
    removed += 1;
  }
  await store.kv.delete(PENDING_RESTORE_KEY);
  return removed;
}
