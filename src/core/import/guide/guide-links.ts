import { compactKey } from '@/core/base';
import { aliasesOf, resolveAlias } from '@/core/catalogue';
import type { Channel, EpgLink, StreamGuideLink } from '@/core/store';

/** The keys under which a guide may name this channel, most specific first. */
export function channelNameKeys({ canonicalKey, name }: Pick<Channel, 'canonicalKey' | 'name'>): string[] {
  const nameKey = canonicalKey.split(':').slice(2).join(':');
  const ownKey = compactKey(name);
  // A row can be older than the alias it is named by, while the guide's names are read by today's rules.
  const keys = new Set([nameKey, ownKey, resolveAlias(ownKey), ...aliasesOf(name).map(compactKey)]);
  keys.delete('');
  return [...keys];
}

/** A panel's guide for this exact stream beats every guess; only an exact guide id beats it. */
export function mergeEpgLinks(
  matched: readonly EpgLink[],
  streamLinks: readonly StreamGuideLink[],
): EpgLink[] {
  const links = new Map(matched.map((link) => [link.channelId, link]));
  for (const { channelId, epgChannelId } of streamLinks) {
    if (links.get(channelId)?.method !== 'tvg-id')
      links.set(channelId, { channelId, epgChannelId, method: 'stream' });
  }
  return [...links.values()];
}
