/*
 * Loads the story of a year, then asks for a tagline for its top film. The second request waits
 * for the first, and its failure is only logged, so `hasFailed` speaks of the story alone.
 */
import { orNull } from '@/core/base';
import { taglineKey } from '@/features/posters';
import { useApp, useLogger } from '@/state';
import { useAsync } from '@/ui';

/** The story stays as it was opened: a `refresh` doesn't change the cards under the reader's finger. */
export function useYearStory(year: number) {
  const { wrapped, cloudAi } = useApp().services;
  const logger = useLogger();

  const { data, error, loading, reload } = useAsync(async () => {
    await wrapped.flush();
    return wrapped.story(year);
  }, [wrapped, year]);
  // Hides a story that belongs to another year than the one now asked for.
  const story = data?.year === year ? data : undefined;
  const film = story?.topMovies[0];

  const { data: taglines } = useAsync(async () => {
    if (!film) return null;
    const ask = () => cloudAi.taglines([{ kind: 'movie', id: film.key, title: film.label }]);
    return orNull(ask, logger, 'taglines_not_fetched');
  }, [cloudAi, film, logger]);

  return {
    story,
    tagline: film && taglines?.get(taglineKey({ kind: 'movie', id: film.key })),
    hasFailed: error !== null && !loading,
    reload,
  };
}
