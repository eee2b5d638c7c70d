import { parseJson } from '@/core/base';
import type { MarkedItem } from '@/core/store';
import { itemOfRef, type KeyRef } from '@/core/sync/items/item-ref';

const MAX_KEY_CHARS = 200;
const ADDRESS_OR_CREDENTIAL = /:\/\/|^https?:|^www\.|@|\/(?:live|movie|series)\/|[?&](?:user|pass|token)=/i;

/** A reference as the JSON text of a list: its type, its key and, for an episode, the two numbers. */
export type RefKey = string;

/** A careless playlist may put an address in a name: such a key never leaves the device. */
export function sendableKey(key: string): boolean {
  return key.length > 0 && key.length <= MAX_KEY_CHARS && !ADDRESS_OR_CREDENTIAL.test(key);
}

export function refKey(ref: KeyRef): RefKey {
  const numbers = ref.type === 'series-episode' ? [ref.season, ref.episode] : [];
  return JSON.stringify([ref.type, ref.key, ...numbers]);
}

/** Computed from the key alone: the library needn't hold the item. */
export function localIdOf(text: RefKey): MarkedItem | null {
  const ref = parseRefKey(text);
  return ref && itemOfRef(ref);
}

export function favoriteId({ itemType, itemId }: MarkedItem): string {
  return `${itemType}|${itemId}`;
}

export function favoriteIdOf(text: RefKey): string | null {
  const item = localIdOf(text);
  return item && favoriteId(item);
}

export function watchIdOf(text: RefKey): string | null {
  return localIdOf(text)?.itemId ?? null;
}

function parseRefKey(text: RefKey): KeyRef | null {
  const members = parseJson(text);
  if (!Array.isArray(members)) return null;
  const [type, key, season, episode]: unknown[] = members;
  if (typeof key !== 'string' || !sendableKey(key)) return null;
  if (members.length === 2 && (type === 'live' || type === 'movie' || type === 'series'))
    return { type, key };
  const isEpisode = members.length === 4 && type === 'series-episode' && isWhole(season) && isWhole(episode);
  return isEpisode ? { type, key, season, episode } : null;
}

function isWhole(value: unknown): value is number {
  return Number.isInteger(value);
}
