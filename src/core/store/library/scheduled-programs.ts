import { stepsOver, type WriteStep } from '@/core/store/batches';
import { allOf, type Condition, condition, containsAll } from '@/core/store/conditions';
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

const HOUR_MS = 3_600_000;

/** A search looks this far ahead, then further: a common word fills its page long before the guide ends. */
const SEARCH_HORIZONS_MS = [2 * HOUR_MS, 12 * HOUR_MS, Number.POSITIVE_INFINITY];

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
  return selectScheduled(reader, filter, isOnAir(at), 'c.popularity, c.name', limit);
}

export async function searchPrograms(
  reader: SqlReader,
  filter: ChannelFilter,
  { terms, after, limit }: { terms: readonly string[]; after: number; limit: number },
): Promise<ScheduledProgram[]> {
  if (terms.length === 0) return [];
  const spans = SEARCH_HORIZONS_MS.map((horizonMs, index) => {
    const from = after + (SEARCH_HORIZONS_MS[index - 1] ?? 0);
    const to = Math.min(after + horizonMs, Number.MAX_SAFE_INTEGER);
    return condition('p.start > ? AND p.start <= ? AND +p.stop > ?', from, to, after);
  });
  const found: ScheduledProgram[] = [];
  for (const span of [isOnAir(after), ...spans]) {
    if (found.length >= limit) break;
    const matches = allOf(span, containsAll('p.search_text', terms));
    found.push(
      ...(await selectScheduled(reader, filter, matches, 'p.start, c.popularity', limit - found.length)),
    );
  }
  return found;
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

/** The "+" steers SQLite to the index that holds both times, so that only the row on air is read. */
function isOnAir(at: number): Condition {
  return condition('p.stop > ? AND +p.start <= ?', at, at);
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
    `SELECT ${CHANNEL_COLUMNS}, p.start, p.stop, p.title, p.description,
       p.category AS programCategory, p.text_language AS textLanguage
     FROM channels c CROSS JOIN programs p ON p.epg_channel_id = c.epg_channel_id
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
