/*
 * Adds to stored channels what is on now, what comes next and whether they are favourites. Both
 * exported functions hand their whole list to one helper, which does the reading once and returns
 * a synchronous lookup to apply to each channel. The order and length of the list are kept.
 */
import type { Channel, NowNext, Program } from '@/core/store';
import type { LibraryContext } from './library-deps';

/** A channel as the screens get it. */
export type DecoratedChannel = Channel & { now: Program | null; next: Program | null; favorite: boolean };

/** Two reads, whatever the length of the list. */
export async function decorate(
  context: LibraryContext,
  channels: readonly Channel[],
): Promise<DecoratedChannel[]> {
  return channels.map(await decoratorFor(context, channels));
}

/** Decorates the channel that each row carries. */
export async function decorateRows<Row extends { channel: Channel }>(
  context: LibraryContext,
  rows: readonly Row[],
): Promise<(Row & { channel: DecoratedChannel })[]> {
  const decorated = await decoratorFor(
    context,
    rows.map(({ channel }) => channel),
  );
  return rows.map((row) => ({ ...row, channel: decorated(row.channel) }));
}

async function decoratorFor({ store, now }: LibraryContext, channels: readonly Channel[]) {
  // Channels without a guide id add nothing to the list of ids to read.
  const guideIds = channels.flatMap(({ epgChannelId }) => epgChannelId ?? []);
  // An empty list skips the reads altogether, and the two reads run side by side.
  const [strips, favorites] = await Promise.all([
    guideIds.length > 0 ? store.epg.nowNext(guideIds, now()) : new Map<string, NowNext>(),
    channels.length > 0 ? store.favorites.list('live') : [],
  ]);
  const favoriteIds = new Set(favorites.map(({ itemId }) => itemId));
  return (channel: Channel): DecoratedChannel => {
    // A channel without a guide id, or whose id has no strip, gets null for both programmes.
    const strip = channel.epgChannelId === null ? undefined : strips.get(channel.epgChannelId);
    return {
      ...channel,
      now: strip?.now ?? null,
      next: strip?.next ?? null,
      favorite: favoriteIds.has(channel.id),
    };
  };
}
