/*
 * Fills the gaps that XMLTV guides leave by asking an Xtream panel for short guides, stream by
 * stream. `importApiGuide` relinks first, because the choice of streams reads the links that this
 * leaves. A few workers then share one list of streams and one list of results, which is stored in
 * a single call before old programmes are pruned. Relinking to the new guides is left to the
 * caller, and a failure gives the same zero counts as having nothing to ask.
 */
import { describeError, sumBy } from '@/core/base';
import type { SourceSecret } from '@/core/device';
import { XtreamProvider, xtreamStreamIdOf } from '@/core/sources';
import type { StreamGuide } from '@/core/store';
import type { GuideDeps, GuideProgressListener, PanelGuideOutcome } from './guide-types';
import { guideWindow } from './guide-window';
import { parseXtreamListings } from './panel-listings';
import { relinkGuide } from './relink-guide';
import { exhaustedGuides, exhaustedXmltvIds } from './stored-guide';

type PanelStream = { streamId: number; entryKey: string; channelName: string };

/**
 * More channels are read than are ever asked for, because many of them already have a guide or
 * aren't carried by this panel.
 */
const CHANNELS_CONSIDERED = 1600;
const MAX_STREAMS_ASKED = 400;
const PARALLEL_REQUESTS = 6;
const GIVE_UP_AFTER_STREAMS = 12;
const GIVE_UP_AFTER_FAILURES = 12;
const NOTHING: PanelGuideOutcome = { programs: 0, channels: 0 };

type PanelGuideOptions = {
  onProgress?: GuideProgressListener;
  /** Short guides that end sooner are asked again. */
  neededForMs?: number;
  /** Past programmes that the panel no longer lists stay. */
  keepsPast?: boolean;
};

/** Asks a panel for the short guides of popular channels that have no guide. Never rejects. */
export async function importApiGuide(
  deps: GuideDeps,
  sourceId: string,
  { origin }: SourceSecret,
  { onProgress, neededForMs = 0, keepsPast }: PanelGuideOptions = {},
): Promise<PanelGuideOutcome> {
  if (origin.kind !== 'xtream') return NOTHING;
  const { store, http, connectivity, logger } = deps;
  try {
    await relinkGuide(deps);
    const streams = await streamsWithoutGuide(deps, sourceId, neededForMs);
    if (streams.length === 0) return NOTHING;

    const { baseUrl, username, password } = origin;
    const panel = new XtreamProvider(
      { baseUrl, credentials: { username, password } },
      { http, connectivity },
    );
    const { asked, guides } = await askPanel(deps, panel, sourceId, streams, onProgress);
    // Guides collected before the panel was given up are stored too, since `askPanel` then returns
    // what it has instead of throwing.
    await store.epg.upsertStreamGuides(sourceId, guides, { keepsPast });
    await store.epg.pruneBefore(guideWindow(deps.now()).from);
    await store.translations.pruneProgrammes(deps.now());

    const programs = sumBy(guides, (guide) => guide.programs.length);
    logger.info('api guide imported', { asked, channels: guides.length, programs });
    return { programs, channels: guides.length };
  } catch (error) {
    logger.warn('api guide failed', { message: describeError(error) });
    return NOTHING;
  }
}

/** One stream of this panel for each channel that lacks a guide, most popular first. */
async function streamsWithoutGuide(
  deps: GuideDeps,
  sourceId: string,
  neededForMs: number,
): Promise<PanelStream[]> {
  const { kv, library } = deps.store;
  const { preferredLanguages, hideOtherLanguages, hideAdult } = await kv.preferences();
  const channels = await library.listChannels({
    languages: hideOtherLanguages ? preferredLanguages : null,
    includeAdult: !hideAdult,
    limit: CHANNELS_CONSIDERED,
  });
  // A short guide holds about a day; once it has run out, its channel is as good as without one.
  const exhausted = await exhaustedGuides(
    deps,
    channels.flatMap(({ epgChannelId, epgMatch }) =>
      epgChannelId && epgMatch === 'stream' ? epgChannelId : [],
    ),
    deps.now() + neededForMs,
  );
  // So is every channel of an XMLTV guide that could not be renewed in time.
  const exhaustedXmltv = await exhaustedXmltvIds(deps);
  const wanted = channels.filter(
    ({ epgChannelId: id }) => id === null || exhausted.has(id) || exhaustedXmltv.has(id),
  );

  const streamsByKey = new Map<string, Omit<PanelStream, 'channelName'>>();
  for (const variant of await library.variantsForKeys(wanted.map((channel) => channel.canonicalKey))) {
    const streamId = variant.sourceId === sourceId ? xtreamStreamIdOf(variant.entryKey) : null;
    // The first usable variant stands for its channel, so a channel with several versions on this
    // panel costs one request.
    if (streamId === null || streamsByKey.has(variant.canonicalKey)) continue;
    streamsByKey.set(variant.canonicalKey, { streamId, entryKey: variant.entryKey });
  }
  // Going through `wanted` again keeps the library's order. Channels that this panel lacks drop
  // out before the cut and so take none of the 400 places.
  return wanted
    .flatMap(({ canonicalKey, name }) => {
      const stream = streamsByKey.get(canonicalKey);
      return stream ? { ...stream, channelName: name } : [];
    })
    .slice(0, MAX_STREAMS_ASKED);
}

async function askPanel(
  { now, slicer, logger }: GuideDeps,
  panel: XtreamProvider,
  sourceId: string,
  streams: readonly PanelStream[],
  onProgress?: GuideProgressListener,
): Promise<{ asked: number; guides: StreamGuide[] }> {
  const { from, to } = guideWindow(now());
  const guides: StreamGuide[] = [];
  let asked = 0;
  let failuresInRow = 0;
  let isLockedOut = false;

  // All workers draw from `asked`. Nothing is awaited between the check and the increment, so no
  // stream is handed out twice.
  const takeStream = () => {
    // While the first twelve streams have brought no guide, no worker takes a thirteenth. A single
    // guide lifts this limit for the rest of the run.
    const isFruitless = asked >= GIVE_UP_AFTER_STREAMS && guides.length === 0;
    return isFruitless || isLockedOut || asked >= streams.length ? undefined : streams[asked++];
  };
  const ask = async (streamId: number): Promise<unknown> => {
    try {
      const answer = await panel.getStreamGuide(streamId);
      // The count is shared by the workers, so a success of any one of them starts it afresh.
      failuresInRow = 0;
      return answer;
    } catch (error) {
      logger.debug('stream guide failed', { message: describeError(error) });
      // Some panels lock out an account that calls too often, and each further call prolongs that.
      if (++failuresInRow === GIVE_UP_AFTER_FAILURES) isLockedOut = true;
      // Throwing here would reject the `Promise.all` below and lose the guides that the other
      // workers have collected.
      return null;
    }
  };
  const work = async () => {
    for (let stream = takeStream(); stream; stream = takeStream()) {
      // The source id keeps equal stream numbers of two panels apart.
      const id = `xt:${sourceId}:${stream.streamId}`;
      const answer = await ask(stream.streamId);
      // A programme that began before the window but runs into it stays. A guide that lies wholly
      // outside counts as none.
      const programs = parseXtreamListings(answer, id).filter(({ start, end }) => end >= from && start <= to);
      const channel = { id, displayNames: [stream.channelName], iconUrl: null, streamKey: stream.entryKey };
      if (programs.length > 0) guides.push({ channel, programs });
      // `done` counts the streams handed out, so it can reach the total while other workers still
      // wait for answers.
      onProgress?.({ stage: 'epg', done: asked, total: streams.length });
      await slicer().maybeYield();
    }
  };
  await Promise.all(Array.from({ length: PARALLEL_REQUESTS }, work));
  return { asked, guides };
}
