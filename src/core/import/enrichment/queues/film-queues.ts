import { forEachSliced } from '@/core/base';
import type { EnrichmentDeps } from '@/core/import/enrichment/enrichment-deps';
import { Panels } from '@/core/import/enrichment/panels';
import { awaitsPanel, HEADER_NEGATIVE_TTL_MS, headerProbeDue } from '@/core/import/enrichment/probe-policy';
import { xtreamMovieIdOf } from '@/core/sources';
import type { HeaderProbeCandidate } from '@/core/store';
import { ProbeQueue, type QueuedFilm } from './probe-queue';
import { ShelfTally } from './shelves';

/** The films whose header is to be read, and those to ask their panel about. */
export type FilmQueues = { tally: ShelfTally; header: ProbeQueue; panel: ProbeQueue };

export async function loadFilmQueues(deps: EnrichmentDeps): Promise<FilmQueues> {
  const { library } = deps.store;
  const tally = new ShelfTally();
  const queues = { tally, header: new ProbeQueue(tally), panel: new ProbeQueue(tally) };
  const sourceIds = await new Panels(deps).sourceIds();
  if (sourceIds.length === 0) return queues;

  for (const { count, ...film } of await library.examinedMoviesByGroup()) tally.add(film, count);
  const now = deps.now();
  const unread = await library.headerProbeCandidates({
    sourceIds,
    settledBefore: now - HEADER_NEGATIVE_TTL_MS,
  });
  await forEachSliced(unread, deps.slicer(), (film) => {
    if (isPanelFilm(film) && headerProbeDue(film.lastProbe, now))
      queues.header.add(queued(film, film.lastProbe?.result === 'error'));
  });
  await forEachSliced(await library.panelProbeCandidates(sourceIds), deps.slicer(), (film) => {
    if (isPanelFilm(film) && awaitsPanel(film))
      queues.panel.add(queued(film, film.languageStatus === 'error'));
  });
  return queues;
}

function isPanelFilm({ entryKey }: HeaderProbeCandidate): boolean {
  return xtreamMovieIdOf(entryKey) !== null;
}

function queued({ id, sourceId, rawGroup }: HeaderProbeCandidate, isRetry: boolean): QueuedFilm {
  return { id, sourceId, rawGroup, isRetry };
}
