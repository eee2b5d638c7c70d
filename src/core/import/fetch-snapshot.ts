/*
 * Downloads everything a source offers into one snapshot, timed as the download step. A playlist,
 * from an address or a file, goes through one provider. A panel is asked for its account, live
 * channels, films and series in turn, and the answers are joined.
 */
import { type EntryKind, IvroError, toFailureKind } from '@/core/base';
import type { SourceOrigin } from '@/core/device';
import {
  M3UProvider,
  type PlaylistOrigin,
  type PlaylistReader,
  type Snapshot,
  type XtreamProvider,
} from '@/core/sources';
import type { ImportContext } from './import-deps';
import type { ImportRun } from './import-run';
import { type PanelOrigin, panelProvider } from './panel-access';

export function fetchSnapshot(
  run: ImportRun,
  origin: SourceOrigin,
  read: PlaylistReader | null,
): Promise<Snapshot> {
  return run.timed('download', () => {
    switch (origin.kind) {
      case 'm3u-url':
        return fetchPlaylist(run, { kind: 'url', url: origin.url });
      case 'm3u-file':
        // A stored origin can't supply the text of a file, so the caller has to pass a reader.
        if (!read) throw new IvroError('invalid-playlist', 'File contents unavailable');
        return fetchPlaylist(run, { kind: 'text', read });
      case 'xtream':
        return fetchPanel(run, origin);
    }
  });
}

function fetchPlaylist({ context, onProgress }: ImportRun, origin: PlaylistOrigin): Promise<Snapshot> {
  const { http, connectivity, slicer } = context;
  return new M3UProvider(origin, { http, connectivity, slicer: slicer() }).load(onProgress);
}

/** One list after the other: many accounts allow a single connection. */
async function fetchPanel(run: ImportRun, origin: PanelOrigin): Promise<Snapshot> {
  const { context, sourceId } = run;
  const { library } = context.store;
  const panel = panelProvider(context, origin, {
    hasLiveEntries: async () => (await library.counts(sourceId)).live > 0,
    // After a move to another panel, the same number means another stream.
    groupsByKey: (kind) => library.groupsByEntryKey(sourceId, kind, `${origin.baseUrl}/`),
  });
  // A failure here or in the live list rejects the whole snapshot, while films or series that fail
  // only leave their own list empty.
  const account = await panel.authenticate();
  run.report('download', 0, null);
  const live = await panel.getLiveChannels();
  const { movies, ...filmFacts } = await xtreamMovies(context, panel);
  const series = await panel.getSeries().then(
    ({ entries }) => entries,
    () => [],
  );

  // A failed list and an empty one look alike by now, so either marks its kind as unavailable.
  // Series take their episodes with them.
  const unavailableKinds: EntryKind[] = [...(live.unavailableKinds ?? [])];
  if (movies.length === 0) unavailableKinds.push('movie');
  if (series.length === 0) unavailableKinds.push('series', 'series-episode');
  // `live` is spread first, so that the joined entries and the extended kinds replace its own.
  return { ...live, entries: live.entries.concat(movies, series), unavailableKinds, ...filmFacts, account };
}

/** Some panels can't list their films, yet name them in their playlist. */
async function xtreamMovies({ logger }: ImportContext, panel: XtreamProvider) {
  // Returned only when the playlist fails as well: a playlist that could be read settles the
  // matter, even without films.
  let mayLackFilms = false;
  try {
    const { entries } = await panel.getMovies();
    if (entries.length > 0) return { movies: entries, hasBareFilms: false };
  } catch (error) {
    const kind = toFailureKind(error);
    // A panel without films may also answer with a blank list or a refusal.
    mayLackFilms = kind === 'source-unavailable';
    logger.warn('xtream vod list failed', { kind });
  }
  // Reached after an empty film list as well as after a failed one.
  try {
    const entries = await panel.getMoviesFromPlaylist();
    if (entries.length > 0) logger.info('xtream films read from playlist', { films: entries.length });
    return { movies: entries, hasBareFilms: true };
  } catch (error) {
    logger.warn('xtream playlist films failed', { kind: toFailureKind(error) });
    return { movies: [], hasBareFilms: false, mayLackFilms };
  }
}
