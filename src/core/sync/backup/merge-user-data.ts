/*
 * Merges a parsed payload into the local database, turning its refs back into items and its source
 * positions back into local variant ids. The repositories are all built on the database handle
 * passed in, so the writes share whatever scope the caller opened on it. Picks are handled apart
 * by restorePicks, which reports whether the file's identity was taken or the device's own was
 * kept.
 */
import { PICKS_IDENTITY_KEY, PICKS_ROOMS_KEY } from '@/core/picks';
import { mergeRewards } from '@/core/rewards';
import {
  type Database,
  InterestsRepository,
  KeyValueRepository,
  PortableRepository,
  preferencesFrom,
  SeenRepository,
  WatchMonthsRepository,
} from '@/core/store';
import { type ItemRef, itemOfRef } from '@/core/sync/items/item-ref';
import { editWatchlist } from '@/core/sync/items/watchlist';
import { mergeAlertSettings } from './alert-settings';
import { type SetupPayload, variantOfRef } from './setup-payload';

/**
 * 'none' means that the file has no picks, 'kept' that the device's own rooms won and nothing was
 * written.
 */
export type PicksOutcome = 'none' | 'restored' | 'kept';

/** Removes nothing. `sourceIds` has the local id of each of the payload's sources, by position. */
export async function mergeUserData(
  database: Database,
  payload: SetupPayload,
  sourceIds: readonly string[],
  now: number,
): Promise<void> {
  const portable = new PortableRepository(database);
  const kv = new KeyValueRepository(database);
  // The watchlist and the seen marks are stored by item id alone, so their refs are first looked
  // up as current items.
  const idsOf = async (refs: readonly ItemRef[]) =>
    (await portable.currentItems(refs.map(itemOfRef))).map(({ itemId }) => itemId);
  await portable.mergeFavorites(payload.favorites.map(({ ref, ...row }) => ({ ...itemOfRef(ref), ...row })));
  await portable.mergeHistory(
    payload.history.map(({ ref, variant, watchedAt }) => ({
      ...itemOfRef(ref),
      variantId: variantOfRef(variant, sourceIds),
      watchedAt,
    })),
  );
  await portable.mergeProgress(payload.progress.map(({ ref, ...row }) => ({ ...itemOfRef(ref), ...row })));
  await portable.mergeOverrides(
    payload.overrides.flatMap(({ channel, variant }) => {
      const variantId = variantOfRef(variant, sourceIds);
      // Unlike a history row, which is merged even with a null variantId, an override without a
      // variant is skipped.
      return variantId === null ? [] : { ...itemOfRef(channel), variantId };
    }),
  );
  await editWatchlist(kv, await idsOf(payload.watchlist));
  // The file doesn't tell when they were marked, only that it was before. What was played since is under way again.
  const markedAt = Math.min(payload.createdAt, now);
  // The minimum keeps the mark out of this device's future: with createdAt 5000 and now 3000,
  // items are marked at 3000.
  await new SeenRepository(database).add(await idsOf(payload.seen), markedAt);
  await portable.noteFilms(filmKeysOf(payload));
  const interests = new InterestsRepository(database);
  for (const interest of payload.interests) {
    // An interest already stored under the same id wins, so local edits survive and a second
    // import adds no duplicate.
    if (!(await interests.get(interest.id))) await interests.upsert(interest);
  }
  await new WatchMonthsRepository(database).merge(payload.watchMonths);
  await mergeRewards(kv, payload.rewards);
  await mergeAlertSettings(kv, payload.alerts);
  if (payload.preferences) await kv.savePreferences(preferencesFrom(payload.preferences));
}

/**
 * Collects the keys of movie refs; a ref that has just an id adds nothing. A film that is both a
 * favorite and seen appears twice. Overrides aren't read, as their refs are to channels.
 */
function filmKeysOf({ favorites, history, progress, watchlist, seen }: SetupPayload): string[] {
  const refs = [...[...favorites, ...history, ...progress].map(({ ref }) => ref), ...watchlist, ...seen];
  return refs.flatMap((ref) => (ref.type === 'movie' && 'key' in ref ? ref.key : []));
}

/** A device whose player is already in a room keeps that identity: replacing it would lose their points. */
export async function restorePicks(kv: KeyValueRepository, { picks }: SetupPayload): Promise<PicksOutcome> {
  if (!picks) return 'none';
  const ownRooms = await kv.get(PICKS_ROOMS_KEY);
  // Any stored room counts here, without the currentRooms filter used on export. A missing value
  // or an empty list lets the file's identity in.
  if (Array.isArray(ownRooms) && ownRooms.length > 0) return 'kept';
  await kv.set(PICKS_IDENTITY_KEY, { playerId: picks.playerId, nickname: picks.nickname });
  await kv.set(PICKS_ROOMS_KEY, picks.rooms);
  return 'restored';
}
