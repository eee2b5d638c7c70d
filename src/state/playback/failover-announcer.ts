/*
 * Compares each start with the one before it, and shows a text only when it is a new failover.
 */
import type { PlaybackAttempt } from '@/core/playback';

type Attempts = readonly Pick<PlaybackAttempt, 'variantId' | 'outcome'>[];

export type FailoverNotice = (failedVariantIds: string[], startedVariantId: string) => Promise<string | null>;

function failedVariantIds(attempts: Attempts): string[] {
  return attempts.filter(({ outcome }) => outcome !== 'ok').map(({ variantId }) => variantId);
}

/** Says once that playback moved to another source, however often that stream reconnects afterwards. */
export class FailoverAnnouncer {
  private last: string | null = null;

  constructor(
    private readonly notice: FailoverNotice,
    private readonly show: (text: string) => void,
  ) {}

  async started(itemId: string, variantId: string, attempts: Attempts): Promise<void> {
    const failedIds = failedVariantIds(attempts);
    const key = failedIds.length > 0 ? `${itemId}:${variantId}` : null;
    const isNews = key !== null && key !== this.last;
    // Set before the await, so a reconnection during the lookup is no longer news. A start without
    // failures sets null, after which the same failover is told again.
    this.last = key;
    if (!isNews) return;
    // A failed lookup stays silent, like a null notice.
    const text = await this.notice(failedIds, variantId).catch(() => null);
    if (text) this.show(text);
  }
}
