import { orNull } from '@/core/base';
import type { PlayerState } from '@/core/playback';
import type { Job } from '@/state/background/job';

/**
 * An import may bring other addresses for the channel that fails in the player, whose retries only know those that it
 * was opened with.
 */
export const reopenAfterImport: Job = ({ services, player, importActivity, logger }) => {
  const { library, playback } = services;

  async function reopen(): Promise<void> {
    const failingId = failingChannelOf(player.getState());
    const channel = failingId === null ? null : await library.channel(failingId);
    const request = channel && (await playback.requestFor(channel));
    const [best] = request?.variants ?? [];
    if (!request || !best || failingChannelOf(player.getState()) !== failingId) return;
    await player.playVariant(request, best.id);
  }

  return importActivity.subscribe(() => {
    if (importActivity.get() === null) void orNull(reopen, logger, 'channel_not_reopened');
  });
};

function failingChannelOf({ item, status, liveRetry }: PlayerState): string | null {
  return item?.kind === 'live' && (status === 'error' || liveRetry) ? item.id : null;
}
