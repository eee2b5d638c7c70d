/*
 * Gives the episode rows of one series their two actions, playing and marking as seen, with the
 * refresh and messages that follow.
 */
import type { EpisodeRef } from '@/core/downloads';
import type { Episode } from '@/core/vod';
import { useApp, useFailureReport } from '@/state';
import { useToast } from '@/ui';

export function useEpisodeActions(seriesId: string) {
  const { services, playVod, refresh } = useApp();
  const toast = useToast();
  const report = useFailureReport();

  return {
    play: ({ season, episode }: EpisodeRef) =>
      playVod(services.vod.episodeRequest(seriesId, season, episode)),
    markSeen(episodes: readonly Episode[], isSeen: boolean, doneText: string) {
      const ids = episodes.map(({ id }) => id);
      // The page is refreshed and the toast shown only after the mark is stored. The failure
      // handler is the second argument of `then`, so it covers the storing and not an error thrown
      // by `refresh` or `toast`.
      services.vod.markSeen(ids, isSeen).then(
        () => {
          refresh();
          toast(doneText);
        },
        report('seen_mark_not_saved', 'Le changement n’a pas pu être enregistré.'),
      );
    },
  };
}
