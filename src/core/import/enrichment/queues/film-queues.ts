/*
 * Builds the queues of pending films from the store. Both share one tally, filled first from the
 * films already examined, so a later change to it reorders what waits in either. One pass over the
 * pending films then tests each for the two queues separately.
 */
import type { EnrichmentDeps } from '@/core/import/enrichment/enrichment-deps';
import { Panels } from '@/core/import/enrichment/panels';
import { awaitsPanel, HEADER_NEGATIVE_TTL_MS, headerProbeDue } from '@/core/import/enrichment/probe-policy';
import { xtreamMovieIdOf } from '@/core/sources';
import { ProbeQueue } from './probe-queue';
import { ShelfTally } from './shelves';

/** The films whose header is to be read, and those to ask their panel about. */
export type FilmQueues = { tally: ShelfTally; header: ProbeQueue; panel: ProbeQueue };

export async function loadFilmQueues(
  deps: Pick<EnrichmentDeps, 'store' | 'secrets' | 'now'>,
): Promise<FilmQueues> {
  const { library } = deps.store;
  const tally = new ShelfTally();
  const queues = { tally, header: new ProbeQueue(tally), panel: new ProbeQueue(tally) };
  const sourceIds = await new Panels(deps).sourceIds();
  // Without a source to ask, the tally and both queues are returned empty.
  if (sourceIds.length === 0) return queues;

  for (const { count, ...film } of await library.examinedMoviesByGroup()) tally.add(film, count);
  // Read once, so that the query and the checks on each film judge by the same moment.
  const now = deps.now();
  const settledBefore = now - HEADER_NEGATIVE_TTL_MS;
  await library.forEachPendingMovie({ sourceIds, settledBefore, now }, (film) => {
    if (xtreamMovieIdOf(film.entryKey) === null) return;
    const { id, sourceId, rawGroup, lastProbe } = film;
    const result = lastProbe?.result;
    if (!film.hasTracks && headerProbeDue(lastProbe, now))
      queues.header.add({ id, sourceId, rawGroup, isRetry: result === 'error' });
    if ((result === 'no-tracks' || result === 'unsupported') && awaitsPanel(film))
      queues.panel.add({ id, sourceId, rawGroup, isRetry: film.languageStatus === 'error' });
  });
  return queues;
}
