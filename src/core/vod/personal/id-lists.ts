/*
 * Keeps lists of ids in the key-value store, one list per key, the latest added first.
 */
import { textsOf } from '@/core/base';
import type { Store } from '@/core/store';

export { WATCHLIST_KEY } from '@/core/store';

export async function readIdList({ kv }: Store, key: string): Promise<string[]> {
  return textsOf(await kv.get(key));
}

export async function isListed(store: Store, key: string, id: string): Promise<boolean> {
  return (await readIdList(store, key)).includes(id);
}

/** Returns whether the list holds the id now. */
export async function toggleInIdList({ kv }: Store, key: string, id: string): Promise<boolean> {
  // Whether to add or remove is decided from the value handed to the update, not from an earlier
  // read that could be out of date.
  const updated = await kv.update(key, (stored) => {
    const ids = textsOf(stored);
    return withId(ids, id, !ids.includes(id));
  });
  return updated.includes(id);
}

/** An id that is in the list already keeps its place. */
export async function setInIdList({ kv }: Store, key: string, id: string, isIn: boolean): Promise<void> {
  await kv.update(key, (stored) => withId(textsOf(stored), id, isIn));
}

function withId(ids: string[], id: string, isIn: boolean): string[] {
  // Removing drops every copy of the id, and an absent id changes nothing.
  if (!isIn) return ids.filter((other) => other !== id);
  return ids.includes(id) ? ids : [id, ...ids];
}
