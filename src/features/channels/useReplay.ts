import type { DecoratedChannel, ReplayAiring } from '@/core/library';
import { useApp, useFailureReport } from '@/state';
import { useToast } from '@/ui';
import { REPLAY_GONE } from './channel-copy';

export type StartReplay = (channel: DecoratedChannel, program: ReplayAiring['program']) => Promise<void>;

/** Plays a programme out of its channel's archive. It shows its own error message and never rejects. */
export function useReplay(): StartReplay {
  const { services, playRequest } = useApp();
  const report = useFailureReport();
  const toast = useToast();

  return async (channel, program) => {
    try {
      const request = await services.playback.replayRequestFor(channel, program);
      if (request) await playRequest(request);
      else toast(REPLAY_GONE, 'error');
    } catch (error) {
      report('replay_not_started', REPLAY_GONE)(error);
    }
  };
}
