/*
 * Turns a work shown on screen into the files whose header is worth reading now. The work's id
 * leads to its canonical key, then to the stored versions, and `isUnread` keeps those without
 * known languages whose probe is due.
 */
import type { Variant } from '@/core/store';
import type { EnrichmentDeps } from './enrichment-deps';
import { headerProbeDue, PROBE_INTERVAL_MS } from './probe-policy';
import type { VisibleWork } from './queues/visible-queue';

/** The files to read for a work: every unread version of a film, but one episode for a whole series. */
export async function visibleFiles(deps: EnrichmentDeps, { kind, id }: VisibleWork): Promise<Variant[]> {
  const { vod } = deps.store;
  const canonicalKey = await vod.canonicalKey(kind, id);
  if (canonicalKey === null) return [];
  if (kind === 'movie') {
    const versions = await vod.versions(canonicalKey, 'movie');
    const areUnread = await Promise.all(versions.map((version) => isUnread(deps, version)));
    return versions.filter((_, place) => areUnread[place]);
  }

  let episodes = await vod.versions(canonicalKey, 'series-episode');
  // One episode with known languages settles the whole series.
  if (episodes.some(({ audioLanguages }) => audioLanguages !== null)) return [];
  if (episodes.length === 0) {
    // The pause follows a failed load too, whose error then still reaches the caller.
    await deps.loadSeriesEpisodes(id).finally(() => deps.sleep(PROBE_INTERVAL_MS));
    episodes = await vod.versions(canonicalKey, 'series-episode');
  }
  // Checked one by one, so the search ends at the first unread episode. A missing number counts as
  // 0 and sorts first.
  for (const episode of episodes.sort(byAiring)) {
    if (await isUnread(deps, episode)) return [episode];
  }
  return [];
}

export async function isUnread({ store, now }: EnrichmentDeps, file: Variant): Promise<boolean> {
  return file.audioLanguages === null && headerProbeDue(await store.library.headerProbeOf(file.id), now());
}

function byAiring(a: Variant, b: Variant): number {
  return (a.season ?? 0) - (b.season ?? 0) || (a.episode ?? 0) - (b.episode ?? 0);
}
