import { episodeId, type ItemKind, itemIdOf } from '@/core/base';
import type { MarkedItem } from '@/core/store';

/** Names an item on every device, by its canonical key; an episode by that of its series. */
export type KeyRef =
  | { type: 'live' | 'movie' | 'series'; key: string }
  | { type: 'series-episode'; key: string; season: number; episode: number };

/** A backup falls back on the local id of an item that the library doesn't hold. */
export type ItemRef = KeyRef | { type: ItemKind; id: string };

/** The id that the item has in the library, or will have once a source offers it. */
function idOfRef(ref: ItemRef): string {
  if ('id' in ref) return ref.id;
  if (ref.type !== 'series-episode') return itemIdOf(ref.key);
  return episodeId(itemIdOf(ref.key), ref.season, ref.episode);
}

export function itemOfRef(ref: ItemRef): MarkedItem {
  return { itemType: ref.type, itemId: idOfRef(ref) };
}
