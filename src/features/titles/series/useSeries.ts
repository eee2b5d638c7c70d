import type { SeriesView } from '@/core/vod';
import { isAdult } from '@/features/titles/page/TitleTop';
import { useApp, useScreenData, useVodLanguagesVersion } from '@/state';
import { useAsync } from '@/ui';

/** The state of the request to the provider. Stored episodes are shown in every state. */
type EpisodesStatus = 'asking' | 'answered' | 'failed';

export type SeriesData = { view: SeriesView; episodes: EpisodesStatus };

/**
 * The page is read from the store, so that neither opening it nor toggling a favourite waits for an
 * unresponsive provider. The episodes are requested from the provider separately, on opening and on `retry`.
 */
export function useSeries(id: string) {
  const { vod } = useApp().services;
  const asked = useAsync(async () => (id ? vod.series(id) : null), [vod, id]);
  const hasFailed = asked.error !== null || asked.data?.episodesFailed === true;
  const outcome = hasFailed ? 'failed' : 'answered';
  const status: EpisodesStatus = asked.loading ? 'asking' : outcome;

  const stored = useScreenData(
    async (services): Promise<SeriesData | null> => {
      const view = id ? await services.vod.series(id, { refresh: false }) : null;
      if (!view) return null;
      return { view, episodes: status === 'answered' && view.seasons.length === 0 ? 'failed' : status };
    },
    [id, status],
    {
      reloadOn: [useVodLanguagesVersion()],
      keepWhenLocked: (data) => data === null || !isAdult(data.view.series),
    },
  );

  return { ...stored, retry: asked.reload };
}
