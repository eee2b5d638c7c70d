import type { AlertTarget } from '@/core/device';

const NEWS_TARGET_PREFIX = 'news:';

export function newsTarget(key: string, url: string): AlertTarget {
  return { channelId: NEWS_TARGET_PREFIX + key, key: url };
}

/** True for deal alerts too: both kinds open the news screen. */
export function isNewsTarget({ channelId }: AlertTarget): boolean {
  return channelId.startsWith(NEWS_TARGET_PREFIX);
}
