import { chunk, forEachSliced, noYield, type TimeSlicer } from '@/core/base';
import { IDS_PER_STATEMENT, stepsOver, type WriteStep } from '@/core/store/batches';
import { allOf, anyOf, type Condition, condition, containsAny, containsWhole } from '@/core/store/conditions';
import type { Program } from '@/core/store/guide/program';
import { PROGRAMS_BY_SOURCE } from '@/core/store/guide/source-index';
import { containsAllNumbered, otherNumerals } from '@/core/store/numerals';
import type { SqlReader } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import type { Channel, ChannelFilter, Listing, ProgramLanguageNote, ScheduledProgram } from './channel';
import { channelWhere } from './channel-columns';
import { getChannels } from './channel-queries';
import { GUIDED_CHANNELS } from './guided-index';

type ScheduledRow = Listing & Pick<Program, 'description'> & { textLanguage: string | null };

export type StartWindow = { from: number; to: number; minDurationMs: number; limit: number };

/** The title holds one name from each list, and none of the others, all as whole words. */
export type Wording = { names: readonly (readonly string[])[]; others: readonly string[] };

type ProgramSearch = {
  terms: readonly string[];
  otherwise: Wording | null;
  after: number;
  limit: number;
};

/** The programmes wanted, and the value that orders those of equally popular channels. */
type Selection = {
  programs: Condition;
  tieBreak: string;
  limit: number;
  /** Applied to the rows within the limit, so it may use any column. */
  kept?: Condition;
};

type PackedListing = [channelId: string, title: string, start: number, end: number, category: string | null];
type PackedRow = [...PackedListing, description: string | null, textLanguage: string | null];

const LISTING_COLUMNS = 'p.title, p.start, p.stop, p.category';
const SCHEDULED_COLUMNS = `${LISTING_COLUMNS}, p.description, p.text_language`;
// Larger texts are slower to hand over: a script engine gives each its own piece of memory.
const ROWS_PER_PACK = 100;
const SOURCES_WITH_GUIDE =
  'SELECT id FROM sources s WHERE EXISTS (SELECT 1 FROM programs WHERE source_id = s.id)';

export function listingsStarting(
  reader: SqlReader,
  filter: ChannelFilter,
  window: StartWindow,
  titleMarks: readonly string[],
  slicer: TimeSlicer,
): Promise<Listing[]> {
  const selection = { ...startingIn(window), kept: containsAny('p.title', titleMarks) };
  return selectByPopularity(
    reader,
    `${LISTING_COLUMNS}, p.epg_channel_id`,
    filter,
    selection,
    slicer,
    ([channelId, title, start, end, category, epgChannelId]: [...PackedListing, epgChannelId: string]) => ({
      channelId,
      title,
      start,
      end,
      category,
      epgChannelId,
    }),
  );
}

export async function programsStarting(
  reader: SqlReader,
  filter: ChannelFilter,
  window: StartWindow,
  slicer: TimeSlicer,
): Promise<ScheduledProgram[]> {
  return withChannels(reader, await selectScheduled(reader, filter, startingIn(window), slicer), slicer);
}

export async function programsOnAir(
  reader: SqlReader,
  filter: ChannelFilter,
  at: number,
  limit: number,
  slicer: TimeSlicer,
): Promise<ScheduledProgram[]> {
  const onAir = { programs: condition('p.stop > ? AND p.start <= ?', at, at), tieBreak: 'c.name', limit };
  return withChannels(reader, await selectScheduled(reader, filter, onAir, slicer), slicer);
}

/**
 * Ranks each programme once, by the most popular channel that airs it, without reading its row. The page
 * can only come from the first `limit` of them.
 */
export async function searchPrograms(
  reader: SqlReader,
  filter: ChannelFilter,
  { terms, otherwise, after, limit }: ProgramSearch,
): Promise<ScheduledProgram[]> {
  // For a filter that admits no language, SQLite would find no use for the indexes named below, and throw.
  if (terms.length === 0 || filter.languages?.length === 0) return [];
  const channels = channelWhere(filter);
  const titles = anyOf(
    containsAllNumbered('p.search_text', terms, { formsOf: numeralsInGuides }),
    otherwise !== null && isWorded(otherwise),
  );
  const rows = await reader.all<ScheduledRow>(
    `WITH guides AS (
       SELECT c.epg_channel_id AS id, MIN(c.popularity) AS popularity FROM channels c INDEXED BY ${GUIDED_CHANNELS}
       WHERE c.epg_channel_id IS NOT NULL AND ${channels.sql} GROUP BY c.epg_channel_id
     ), hits AS (
       SELECT p.rowid AS position FROM guides CROSS JOIN programs p INDEXED BY ${PROGRAMS_BY_SOURCE}
       WHERE p.source_id IN (${SOURCES_WITH_GUIDE}) AND p.epg_channel_id = guides.id AND p.stop > ? AND ${titles.sql}
       ORDER BY p.start, guides.popularity LIMIT ?
     )
     SELECT c.id AS channelId, p.title, p.start, p.stop AS "end", p.category, p.description,
       p.text_language AS textLanguage
     FROM hits
     CROSS JOIN programs p ON p.rowid = hits.position
     CROSS JOIN channels c INDEXED BY channels_epg ON c.epg_channel_id = p.epg_channel_id
     WHERE ${channels.sql} ORDER BY p.start, c.popularity LIMIT ?`,
    [...channels.params, after, ...titles.params, limit, ...channels.params, limit],
  );
  return withChannels(reader, rows, noYield);
}

/** "Toulouse v Bristol" has no five. */
function numeralsInGuides(term: string): string[] {
  return otherNumerals(term).filter((numeral) => numeral !== 'v');
}

function isWorded({ names, others }: Wording): Condition {
  const holdsOneOf = (phrases: readonly string[]) =>
    anyOf(...phrases.map((phrase) => containsWhole('p.search_text', phrase)));
  const { sql, params } = holdsOneOf(others);
  return allOf(...names.map(holdsOneOf), condition(`NOT ${sql}`, ...params));
}

export function programLanguageSteps(notes: readonly ProgramLanguageNote[]): WriteStep[] {
  return stepsOver(notes, (driver, slice) =>
    insertMany(
      driver,
      'UPDATE programs SET text_language = note.column3 FROM (',
      3,
      slice.map(({ epgChannelId, start, language }) => [epgChannelId, start, language]),
      ') note WHERE epg_channel_id = note.column1 AND start = note.column2',
    ),
  );
}

function startingIn({ from, to, minDurationMs, limit }: StartWindow): Selection {
  // The bound on the end follows from the others, and is the one that the index can seek.
  const programs = condition(
    'p.stop >= ? AND p.start >= ? AND p.start < ? AND p.stop - p.start >= ?',
    from + minDurationMs,
    from,
    to,
    minDurationMs,
  );
  return { programs, tieBreak: 'p.start', limit };
}

function selectScheduled(
  reader: SqlReader,
  filter: ChannelFilter,
  selection: Selection,
  slicer: TimeSlicer,
): Promise<ScheduledRow[]> {
  return selectByPopularity(
    reader,
    SCHEDULED_COLUMNS,
    filter,
    selection,
    slicer,
    ([channelId, title, start, end, category, description, textLanguage]: PackedRow) => ({
      channelId,
      title,
      start,
      end,
      category,
      description,
      textLanguage,
    }),
  );
}

/**
 * From the channels to their programmes: most of a guide belongs to channels that the filter leaves out. They
 * are ranked on the index alone; only the rows within the limit are then read, in storage order. The "LIMIT
 * -1" keeps SQLite from dropping that order. They come in packs of JSON: the driver would turn all the rows
 * into objects in one go, which holds the screen up.
 */
async function selectByPopularity<Packed, Row>(
  reader: SqlReader,
  columns: string,
  filter: ChannelFilter,
  { programs, tieBreak, limit, kept = allOf() }: Selection,
  slicer: TimeSlicer,
  unpack: (packed: Packed) => Row,
): Promise<Row[]> {
  const { sql, params } = allOf(channelWhere(filter), programs);
  const packs = await reader.all<{ pack: string }>(
    `WITH ranked AS (
       SELECT c.id AS channelId, p.rowid AS position, c.popularity, ${tieBreak} AS tieBreak
       FROM channels c CROSS JOIN programs p INDEXED BY programs_window ON p.epg_channel_id = c.epg_channel_id
       WHERE ${sql} ORDER BY c.popularity, tieBreak LIMIT ?
     ), numbered AS (
       SELECT channelId, position, ROW_NUMBER() OVER (ORDER BY popularity, tieBreak, position) AS place
       FROM ranked ORDER BY position LIMIT -1
     )
     SELECT json_group_array(json_array(numbered.channelId, ${columns}) ORDER BY numbered.place) AS pack
     FROM numbered CROSS JOIN programs p ON p.rowid = numbered.position
     WHERE ${kept.sql} GROUP BY numbered.place / ${ROWS_PER_PACK} ORDER BY numbered.place / ${ROWS_PER_PACK}`,
    [...params, limit, ...kept.params],
  );
  const rows: Row[] = [];
  await forEachSliced(packs, slicer, ({ pack }) => {
    for (const packed of JSON.parse(pack) as Packed[]) rows.push(unpack(packed));
  });
  return rows;
}

/** Each channel is read once, and its programmes share the record. */
async function withChannels(
  reader: SqlReader,
  rows: readonly ScheduledRow[],
  slicer: TimeSlicer,
): Promise<ScheduledProgram[]> {
  const channelIds = new Set<string>();
  await forEachSliced(rows, slicer, ({ channelId }) => channelIds.add(channelId));
  const channelsById = new Map<string, Channel>();
  for (const ids of chunk([...channelIds], IDS_PER_STATEMENT)) {
    for (const channel of await getChannels(reader, ids)) channelsById.set(channel.id, channel);
    await slicer.maybeYield();
  }
  const scheduled: ScheduledProgram[] = [];
  await forEachSliced(
    rows,
    slicer,
    ({ channelId, title, start, end, category, description, textLanguage }) => {
      const channel = channelsById.get(channelId);
      // An import may have removed or unlinked it between the two reads.
      if (!channel?.epgChannelId) return;
      const program = { epgChannelId: channel.epgChannelId, start, end, title, description, category };
      scheduled.push({ channel, program, textLanguage });
    },
  );
  return scheduled;
}
