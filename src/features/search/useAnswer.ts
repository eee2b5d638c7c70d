import type { IvroServices } from '@/core/services';
import { useLogger, useScreenData } from '@/state';
import { useLastKnown } from '@/ui';

export type Answer<Found> = {
  /** The trimmed text that `found` is the result of. It lags behind the query while a search runs. */
  q: string | null;
  found: Found | undefined;
  busy: boolean;
  failed: boolean;
};

/** One of the searches. It runs again for each query, `attempt` and `refresh`. */
export function useAnswer<Found>(
  query: string,
  attempt: number,
  search: (services: IvroServices, query: string) => Promise<Found>,
): Answer<Found> {
  const logger = useLogger();
  const run = useScreenData(
    async (services) => {
      const outcome = { q: query.trim(), attempt, found: undefined, failed: false };
      if (outcome.q === '') return outcome;
      return search(services, query).then(
        (found) => ({ ...outcome, found }),
        (error: unknown) => {
          logger.warn('search_failed', { error });
          return { ...outcome, failed: true };
        },
      );
    },
    [query, attempt, search, logger],
  );
  // Only a failure falls back on the last result: what the adult lock has dropped is forgotten here too.
  const lastGood = useLastKnown(run.data?.failed ? null : run.data);
  // After a failure, the rows of an earlier text would be mistaken for the result.
  const answer = lastGood?.q === run.data?.q ? lastGood : null;

  return {
    q: answer?.q ?? null,
    found: answer?.found,
    busy: run.loading || run.isStale,
    failed: run.data?.failed ?? false,
  };
}
