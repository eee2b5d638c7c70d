/*
 * Turns a plain channel row into a decorated one without guide link, programmes or favourite mark,
 * unless fields override them.
 */
import type { DecoratedChannel } from '@/core/library';
import { channelRow } from './store-rows';

export function decoratedChannel(id: string, fields: Partial<DecoratedChannel> = {}): DecoratedChannel {
  const unlinked = { epgChannelId: null, epgMatch: null, firstSeenAt: 0 };
  return { ...channelRow(id), ...unlinked, now: null, next: null, favorite: false, ...fields };
}
