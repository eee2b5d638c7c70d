import { groupBy, type Logger, orNull, type TimeSlicer } from '@/core/base';
import { isKnownForeign } from '@/core/catalogue';
import type { Store, Variant } from '@/core/store';
import { episodeLabel, episodesOf, latestViewings, readEpisodeVariants, type VodService } from '@/core/vod';
import type { StartedSeries } from './new-episodes';

const STARTED_SERIES_LIMIT = 8;
const RECENT_EPISODES_READ = 64;

type StartedSeriesDeps = {
  vod: Pick<VodService, 'series'>;
  store: Store;
  slicer?: TimeSlicer;
  logger?: Logger;
};

/** The series watched last, with the episodes they have now. One that can't be read is left out. */
export function startedSeriesSource({ vod, store, slicer, logger }: StartedSeriesDeps) {
  return async (refresh: boolean): Promise<StartedSeries[]> => {
    const viewings = await latestViewings(store, 'series-episode', RECENT_EPISODES_READ);
    const ids = [...new Set(viewings.map(({ workId }) => workId))];
    const adultIds = await store.vod.adultIds('series', ids);
    const { hideOtherLanguages, preferredLanguages } = await store.kv.preferences();
    const isUnderstood = (version: Variant) =>
      !hideOtherLanguages || !isKnownForeign(version, preferredLanguages);
    const started: StartedSeries[] = [];
    for (const id of ids.filter((candidate) => !adultIds.has(candidate)).slice(0, STARTED_SERIES_LIMIT)) {
      await slicer?.maybeYield();
      const view = await orNull(() => vod.series(id, { refresh }), logger, 'series_failed');
      if (!view) continue;
      const versions = groupBy(await readEpisodeVariants(store, id), episodeLabel);
      const episodes = episodesOf(view.seasons)
        .map(({ episode: { season, episode } }) => ({ season, episode }))
        // An English section is often ahead: the French episode is the news.
        .filter((episode) => versions.get(episodeLabel(episode))?.some(isUnderstood));
      // Its panel didn't answer: recorded as empty, it would announce every episode as new the next time.
      if (episodes.length === 0) continue;
      started.push({ id, title: view.series.title, adult: false, episodes });
    }
    return started;
  };
}
