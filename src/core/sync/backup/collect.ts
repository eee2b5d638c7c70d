/*
 * Reads the device's sources, user data, settings and picks into one SetupPayload. Sources come
 * first, because history and override rows name their source by its position in the exported list
 * instead of by its local id. Library items are then resolved together into refs, which replace
 * the local item ids wherever the resolver finds a match.
 */
import { ENTRY_KINDS } from '@/core/base';
import { holdsPin, PARENTAL_PIN_SECRET_KEY, readSourceSecret } from '@/core/device';
import { currentRooms, PICKS_IDENTITY_KEY, PICKS_ROOMS_KEY, readIdentity } from '@/core/picks';
import { readRewards } from '@/core/rewards';
import { type MarkedItem, PortableRepository, type Store } from '@/core/store';
import type { ItemRef } from '@/core/sync/items/item-ref';
import { asWork, refResolver } from '@/core/sync/items/ref-resolver';
import { readWatchlist } from '@/core/sync/items/watchlist';
import { readAlertSettings } from './alert-settings';
import type { BackupContext } from './backup-deps';
import {
  type BackupPicks,
  type BackupSource,
  PAYLOAD_KIND,
  PAYLOAD_VERSION,
  refOfVariant,
  type SetupPayload,
} from './setup-payload';

/**
 * Applied by kindByKind to each entry kind separately, not to the history as a whole.
 */
const MAX_HISTORY_PER_KIND = 1_000_000;

export async function collect(context: BackupContext, includeAdultPin: boolean): Promise<SetupPayload> {
  const { store, secrets, now } = context;
  const { sources, sourceIds, skippedFileSources } = await collectSources(context);
  const pinRecord = includeAdultPin ? await secrets.get(PARENTAL_PIN_SECRET_KEY) : null;
  // The month bounds take in any four-digit year. Preferences are null when none were saved, which
  // tells mergeUserData to leave those of the receiving device alone.
  return {
    kind: PAYLOAD_KIND,
    version: PAYLOAD_VERSION,
    createdAt: now(),
    sources,
    skippedFileSources,
    ...(await collectUserData(store, sourceIds)),
    interests: await store.interests.list(),
    watchMonths: await store.watchMonths.between('0000-01', '9999-12'),
    rewards: await readRewards(store.kv),
    alerts: await readAlertSettings(store.kv),
    preferences: (await store.kv.hasPreferences()) ? await store.kv.preferences() : null,
    adultPin: holdsPin(pinRecord) ? pinRecord : null,
    picks: await collectPicks(context),
  };
}

/**
 * Keeps sources and sourceIds parallel: both are pushed together or not at all. With sources A, B
 * and C where B is a file, sourceIds is [A, C], so C has position 1 and skippedFileSources is 1. A
 * source without a secret is left out and not counted.
 */
async function collectSources({ store, secrets }: BackupContext) {
  const sources: BackupSource[] = [];
  const sourceIds: string[] = [];
  let skippedFileSources = 0;
  for (const { id, name, type, displayLocation, epg, enabled, createdAt } of await store.sources.list()) {
    const secret = await readSourceSecret(secrets, id);
    if (secret?.origin.kind === 'm3u-file') {
      skippedFileSources++;
    } else if (secret) {
      sources.push({
        name,
        type,
        displayLocation,
        epgDisplayUrl: epg.displayUrl,
        enabled,
        createdAt,
        secret,
      });
      sourceIds.push(id);
    }
  }
  return { sources, sourceIds, skippedFileSources };
}

async function collectUserData(store: Store, sourceIds: readonly string[]) {
  const portable = new PortableRepository(store.database);
  const favorites = kindByKind(await portable.favorites());
  const history = kindByKind(await portable.history(), MAX_HISTORY_PER_KIND);
  const progress = await portable.progress();
  const watchlist = (await readWatchlist(store.kv)).map(asWork);
  const seen = (await store.seen.ids()).map(asWork);
  // An override means nothing without its variant, so it is dropped when refOfVariant gives none;
  // a history row stays, with a null variant.
  const overrides = (await portable.overrides()).flatMap(({ channelId, variantId }) => {
    const variant = refOfVariant(variantId, sourceIds);
    return variant ? { itemType: 'live' as const, itemId: channelId, variant } : [];
  });

  const items = [...favorites, ...history, ...progress, ...watchlist, ...seen, ...overrides];
  const resolve = await refResolver(portable, items);
  // An unresolved item falls back to its plain id, the other form that parseRef accepts.
  const refOf = (item: MarkedItem): ItemRef => resolve(item)?.ref ?? { type: item.itemType, id: item.itemId };
  return {
    favorites: favorites.map((row) => ({ ref: refOf(row), createdAt: row.createdAt })),
    history: history.map((row) => ({
      ref: refOf(row),
      variant: refOfVariant(row.variantId, sourceIds),
      watchedAt: row.watchedAt,
    })),
    progress: progress.map((row) => ({
      ref: refOf(row),
      positionMs: row.positionMs,
      durationMs: row.durationMs,
      updatedAt: row.updatedAt,
    })),
    watchlist: watchlist.map(refOf),
    seen: seen.map(refOf),
    overrides: overrides.map((row) => ({ channel: refOf(row), variant: row.variant })),
  };
}

async function collectPicks({ store, now }: BackupContext): Promise<BackupPicks | null> {
  const identity = readIdentity(await store.kv.get(PICKS_IDENTITY_KEY));
  // Without an identity there are no picks to export, and the rooms aren't read.
  return identity && { ...identity, rooms: currentRooms(await store.kv.get(PICKS_ROOMS_KEY), now()) };
}

/**
 * Groups rows in ENTRY_KINDS order, keeping their order within a kind; an undefined limit keeps
 * them all. With limit 2, live A, movie B, live C and live D give A, C and B: D is the third live
 * row.
 */
function kindByKind<Row extends MarkedItem>(rows: readonly Row[], limit?: number): Row[] {
  return ENTRY_KINDS.flatMap((kind) => rows.filter(({ itemType }) => itemType === kind).slice(0, limit));
}
