import { fold, type TimeSlicer } from '@/core/base';
import { runByIds, selectInPages, stepsOver, type WriteStep } from '@/core/store/batches';
import { allOf, condition } from '@/core/store/conditions';
import type { SqlDriver, SqlReader, SqlValue } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import type { NewGuideChannel, Program, StreamGuide } from './program';

const CHANNELS_PER_STEP = 4;

export const PROGRAM_COLUMNS =
  'epg_channel_id, start, stop, title, description, category, search_text, source_id';

/**
 * An unchanged programme is not written again. The language found for its texts stays for as long as they do: two
 * sources with one guide take its programmes from each other at every refresh.
 */
export const UPDATE_CHANGED_PROGRAM = `
  ON CONFLICT (epg_channel_id, start) DO UPDATE SET stop = excluded.stop, title = excluded.title,
    description = excluded.description, category = excluded.category, search_text = excluded.search_text,
    source_id = excluded.source_id,
    text_language = CASE WHEN (title, description) IS (excluded.title, excluded.description) THEN text_language END
  WHERE (stop, title, description, category, source_id)
    IS NOT (excluded.stop, excluded.title, excluded.description, excluded.category, excluded.source_id)`;

/** Runs a statement over the programmes' `PROGRAM_COLUMNS`, placed between its head and its tail. */
export function writePrograms(
  driver: SqlDriver,
  { head, tail }: { head: string; tail: string },
  sourceId: string,
  programs: readonly Program[],
): Promise<void> {
  const valuesOf = ({ epgChannelId, start, end, title, description, category }: Program): SqlValue[] => [
    epgChannelId,
    start,
    end,
    title,
    description,
    category,
    fold(title),
    sourceId,
  ];
  return insertMany(driver, head, 8, programs.map(valuesOf), tail);
}

export function insertChannels(
  driver: SqlDriver,
  sourceId: string,
  channels: readonly NewGuideChannel[],
): Promise<void> {
  return insertMany(
    driver,
    'INSERT INTO epg_channels (source_id, id, names_json, icon_url, stream_key)',
    5,
    channels.map(({ id, displayNames, iconUrl, streamKey }) => [
      sourceId,
      id,
      JSON.stringify(displayNames),
      iconUrl,
      streamKey,
    ]),
    `ON CONFLICT (source_id, id) DO UPDATE SET
       names_json = excluded.names_json, icon_url = excluded.icon_url, stream_key = excluded.stream_key
     WHERE (names_json, icon_url, stream_key) IS NOT (excluded.names_json, excluded.icon_url, excluded.stream_key)`,
  );
}

/** Makes the stored guide of one panel stream equal to the given one, but for what ended before `keptUntil`. */
export async function writeStreamGuide(
  driver: SqlDriver,
  sourceId: string,
  { channel, programs }: StreamGuide,
  keptUntil = 0,
): Promise<void> {
  await driver.run(
    `DELETE FROM programs
     WHERE epg_channel_id = ? AND source_id = ? AND stop > ? AND start NOT IN (SELECT value FROM json_each(?))`,
    [channel.id, sourceId, keptUntil, JSON.stringify(programs.map(({ start }) => start))],
  );
  await insertChannels(driver, sourceId, [channel]);
  const statement = { head: `INSERT INTO programs (${PROGRAM_COLUMNS})`, tail: UPDATE_CHANGED_PROGRAM };
  await writePrograms(driver, statement, sourceId, programs);
}

export function deleteChannels(driver: SqlDriver, sourceId: string, ids: readonly string[]): Promise<void> {
  const sqlFor = (marks: string) => `DELETE FROM epg_channels WHERE id IN (${marks}) AND source_id = ?`;
  return runByIds(driver, ids, sqlFor, [sourceId]);
}

/** Deletes what one source wrote for these guide channels. */
export function programDeletionSteps(sourceId: string, epgChannelIds: readonly string[]): WriteStep[] {
  const sqlFor = (marks: string) =>
    `DELETE FROM programs WHERE epg_channel_id IN (${marks}) AND source_id = ?`;
  return stepsOver(
    epgChannelIds,
    (driver, ids) => runByIds(driver, ids, sqlFor, [sourceId]),
    CHANNELS_PER_STEP,
  );
}

/**
 * Reassigns the source's programmes to another source that declares their guide channel, where there is one.
 */
export function programHandoverSteps(sourceId: string, epgChannelIds: readonly string[]): WriteStep[] {
  const handOver = async (driver: SqlDriver, ids: string[]) => {
    for (const id of ids) {
      const heir = await driver.get<{ id: string }>(
        `SELECT s.id FROM sources s CROSS JOIN epg_channels g ON g.source_id = s.id AND g.id = ?
         WHERE s.id <> ? ORDER BY s.enabled DESC, s.priority LIMIT 1`,
        [id, sourceId],
      );
      const sql = 'UPDATE programs SET source_id = ? WHERE epg_channel_id = ? AND source_id = ?';
      if (heir) await driver.run(sql, [heir.id, id, sourceId]);
    }
  };
  return stepsOver(epgChannelIds, handOver, CHANNELS_PER_STEP);
}

/** Of one source, or of all. Jumps from one id to the next in an index instead of reading a million rows. */
export function idsWithPrograms(reader: SqlReader, slicer: TimeSlicer, sourceId?: string): Promise<string[]> {
  const { sql, params } = allOf(sourceId !== undefined && condition('source_id = ?', sourceId));
  const next = `SELECT MIN(epg_channel_id) FROM programs WHERE ${sql} AND epg_channel_id >`;
  return selectInPages<{ id: string }, string>(reader, slicer, {
    sql: `WITH RECURSIVE ids (id) AS (
            SELECT (${next} page.start) FROM page UNION ALL SELECT (${next} id) FROM ids WHERE id IS NOT NULL
          ), page (start) AS (SELECT ?)
          SELECT id FROM ids WHERE id IS NOT NULL`,
    params: [...params, ...params],
    cursorOf: ({ id }) => id,
    toItem: ({ id }) => id,
  });
}
