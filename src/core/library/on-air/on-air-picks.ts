/*
 * Picks what to suggest from the channels on air now, each with a reason. Current programmes and
 * the watch history are read together, then each channel gets its reliability, and rankLiveNow
 * chooses and orders. When no programme is left after the filter on understood ones, plain
 * channels take their place, so the list doesn't depend on a guide.
 */
import { type DecoratedChannel, decorateRows } from '@/core/library/decorated-channel';
import type { LibraryContext } from '@/core/library/library-deps';
import { understoodPrograms, viewFilter } from '@/core/library/visibility';
import { type Channel, type Program, WATCH_LOG_RETENTION_MS } from '@/core/store';
import { rankLiveNow } from './rank-live-now';

const MAX_CANDIDATES = 300;
const DEFAULT_PICKS = 12;

export type OnAirPick = { channel: DecoratedChannel; program: Program | null; reason: string };

export type OnAirQuery = { languages?: readonly string[]; limit?: number };

export async function onAirForYou(context: LibraryContext, query: OnAirQuery): Promise<OnAirPick[]> {
  const { languages, limit = DEFAULT_PICKS } = query;
  const { library, watchLog } = context.store;
  const now = context.now();
  // includeAdult comes after the spread, so it overrides whatever the view filter says.
  const filter = { ...(await viewFilter(context, { languages, curated: true })), includeAdult: false };
  const [onAir, samples] = await Promise.all([
    library.programsOnAir(filter, now, MAX_CANDIDATES),
    watchLog.since(now - WATCH_LOG_RETENTION_MS),
  ]);
  let rows: { channel: Channel; program: Program | null }[] = await understoodPrograms(context, onAir);
  if (rows.length === 0) {
    const channels = await library.listChannels({ ...filter, limit: MAX_CANDIDATES });
    rows = channels.map((channel) => ({ channel, program: null }));
  }

  // Looked up after the fallback, so that it covers whichever rows are used.
  const reliability = await library.channelReliability(rows.map(({ channel }) => channel.id));
  const candidates = rows.map(({ channel, program }) => ({
    channel,
    channelId: channel.id,
    channelCategory: channel.category,
    popularity: channel.popularity,
    program,
    reliability: reliability.get(channel.id) ?? null,
  }));
  // The limit goes to the ranker, so only the chosen rows are decorated.
  const ranked = rankLiveNow({ candidates, samples, now, limit });
  return decorateRows(
    context,
    ranked.map(({ candidate: { channel, program }, reason }) => ({ channel, program, reason })),
  );
}
