/*
 * Serves the user's own channel lists, favourites and recently watched. Rows from the store supply
 * ids, which are read back as channels, stripped of locked adult ones and decorated; a curated
 * list then also loses the channels in foreign languages.
 */
import { type DecoratedChannel, decorate } from './decorated-channel';
import type { LibraryContext } from './library-deps';
import { type View, withoutForeign, withoutLockedAdult } from './visibility';

export type ChannelHistoryEntry = { channel: DecoratedChannel; watchedAt: number };

export type Curation = Pick<View, 'curated'>;

/** The newest first. */
export async function favorites(
  context: LibraryContext,
  curation: Curation = {},
): Promise<DecoratedChannel[]> {
  return channelsOf(context, await context.store.favorites.list('live'), curation);
}

export async function recentChannels(
  context: LibraryContext,
  count: number,
  curation: Curation,
): Promise<DecoratedChannel[]> {
  return channelsOf(context, await context.store.history.recentChannels(count), curation);
}

export async function channelHistory(context: LibraryContext, count: number): Promise<ChannelHistoryEntry[]> {
  const rows = await context.store.history.recentChannels(count);
  // The lookup can hold fewer channels than there are rows, as locked adult ones are gone by now.
  // Walking the rows instead of the channels keeps the order of the history and pairs each time
  // with its own channel; a row without a channel is skipped.
  const channels = new Map((await channelsOf(context, rows, {})).map((channel) => [channel.id, channel]));
  return rows.flatMap(({ itemId, watchedAt }) => {
    const channel = channels.get(itemId);
    return channel ? [{ channel, watchedAt }] : [];
  });
}

/** Read by id, so a channel hidden as dead stays in the user's own lists. */
async function channelsOf(
  context: LibraryContext,
  rows: readonly { itemId: string }[],
  { curated }: Curation,
) {
  const stored = await context.store.library.getChannels(rows.map(({ itemId }) => itemId));
  const channels = await decorate(context, await withoutLockedAdult(context, stored));
  return curated ? withoutForeign(context, channels) : channels;
}
