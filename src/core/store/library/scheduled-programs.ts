import { stepsOver, type WriteStep } from '@/core/store/batches';
import { allOf, type Condition, condition, containsAll } from '@/core/store/conditions';
import { PROGRAMS_BY_SOURCE } from '@/core/store/guide/source-index';
import type { SqlReader } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import type { ChannelFilter, ProgramLanguageNote, ScheduledProgram } from './channel';
import { CHANNEL_COLUMNS, channelWhere, type StoredChannel, toChannel } from './channel-columns';

type ScheduledRow = StoredChannel & {
  epgChannelId: string;
  start: number;
  stop: number;
  title: string;
  description: string | null;
  programCategory: string | null;
  textLanguage: string | null;
};

const SCHEDULED_COLUMNS = `${CHANNEL_COLUMNS}, p.start, p.stop, p.title, p.description,
  p.category AS programCategory, p.text_language AS textLanguage`;
const SOURCES_WITH_GUIDE =
  'SELECT id FROM sources s WHERE EXISTS (SELECT 1 FROM programs WHERE source_id = s.id)';

export function programsStarting(
  reader: SqlReader,
  filter: ChannelFilter,
  { from, to, minDurationMs, limit }: { from: number; to: number; minDurationMs: number; limit: number },
): Promise<ScheduledProgram[]> {
  const when = condition('p.start >= ? AND p.start < ? AND p.stop - p.start >= ?', from, to, minDurationMs);
  return selectScheduled(reader, filter, when, 'c.popularity, p.start', limit);
}

export function programsOnAir(
  reader: SqlReader,
  filter: ChannelFilter,
  at: number,
  limit: number,
): Promise<ScheduledProgram[]> {
  // The "+" steers SQLite to the index that holds both times, so that only the row on air is read.
  const when = condition('p.stop > ? AND +p.start <= ?', at, at);
  return selectScheduled(reader, filter, when, 'c.popularity, c.name', limit);
}

/**
 * Ranks each programme once, by the most popular channel that airs it, without reading its row. The page
 * can only come from the first `limit` of them.
 */
export async function searchPrograms(
  reader: SqlReader,
  filter: ChannelFilter,
  { terms, after, limit }: { terms: readonly string[]; after: number; limit: number },
): Promise<ScheduledProgram[]> {
  if (terms.length === 0) return [];
  const channels = channelWhere(filter);
  const titles = containsAll('p.search_text', terms);
  const rows = await reader.all<ScheduledRow>(
    `WITH guides AS (
       SELECT c.epg_channel_id AS id, MIN(c.popularity) AS popularity FROM channels c
       WHERE +c.epg_channel_id IS NOT NULL AND ${channels.sql} GROUP BY +c.epg_channel_id
     ), hits AS (
       SELECT p.rowid AS position FROM guides CROSS JOIN programs p INDEXED BY ${PROGRAMS_BY_SOURCE}
       WHERE p.source_id IN (${SOURCES_WITH_GUIDE}) AND p.epg_channel_id = guides.id AND p.stop > ? AND ${titles.sql}
       ORDER BY p.start, guides.popularity LIMIT ?
     )
     SELECT ${SCHEDULED_COLUMNS} FROM hits
     CROSS JOIN programs p ON p.rowid = hits.position
     CROSS JOIN channels c INDEXED BY channels_epg ON c.epg_channel_id = p.epg_channel_id
     WHERE ${channels.sql} ORDER BY p.start, c.popularity LIMIT ?`,
    [...channels.params, after, ...titles.params, limit, ...channels.params, limit],
  );
  return rows.map(toScheduled);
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

/** From the channels to their programmes: most of a guide belongs to channels that the filter leaves out. */
async function selectScheduled(
  reader: SqlReader,
  filter: ChannelFilter,
  programs: Condition,
  order: string,
  limit: number,
): Promise<ScheduledProgram[]> {
  const { sql, params } = allOf(channelWhere(filter), programs);
  const rows = await reader.all<ScheduledRow>(
    `SELECT ${SCHEDULED_COLUMNS} FROM channels c CROSS JOIN programs p ON p.epg_channel_id = c.epg_channel_id
     WHERE ${sql} ORDER BY ${order} LIMIT ?`,
    [...params, limit],
  );
  return rows.map(toScheduled);
}

function toScheduled(row: ScheduledRow): ScheduledProgram {
  const { epgChannelId, start, stop, title, description, programCategory, textLanguage } = row;
  return {
    channel: toChannel(row),
    program: { epgChannelId, start, end: stop, title, description, category: programCategory },
    textLanguage,
  };
}
