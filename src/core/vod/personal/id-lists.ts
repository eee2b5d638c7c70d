import { textsOf } from '@/core/base';
import type { Store } from '@/core/store';

/** Film and series ids, the newest first. */
export const WATCHLIST_KEY = 'watchlist';

export async function readIdList({ kv }: Store, key: string): Promise<string[]> {
  return textsOf(await kv.get(key));
}

export async function isListed(store: Store, key: string, id: string): Promise<boolean> {
  return (await readIdList(store, key)).includes(id);
}

/** Returns whether the list holds the id now. */
export async function toggleInIdList({ kv }: Store, key: string, id: string): Promise<boolean> {
  const updated = await kv.update(key, (stored) => {
    const ids = textsOf(stored);
    return ids.includes(id) ? ids.filter((other) => other !== id) : [id, ...ids];
  });
  return updated.includes(id);
}
