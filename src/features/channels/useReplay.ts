import type { DecoratedChannel, ReplayAiring } from '@/core/library';
import { useApp } from '@/state';
import { REPLAY_GONE } from './channel-copy';

export type StartReplay = (channel: DecoratedChannel, program: ReplayAiring['program']) => Promise<void>;

/** Plays a programme out of its channel's archive. A failure shows its own message, and never rejects. */
export function useReplay(): StartReplay {
  const { services, playVod } = useApp();
  return async (channel, program) => {
    const request = services.playback.replayRequestFor(channel, program);
    await playVod(request, REPLAY_GONE);
  };
}
