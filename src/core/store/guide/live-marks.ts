import type { SqlReader } from '@/core/store/sql-driver';

/** Some guides end the title of what is live with it. */
export const LIVE_MARK = 'ᴸᶦᵛᵉ';

const LIVE_PROGRAMS = 'derived_live_programs';
const IS_LIVE = `instr(title, '${LIVE_MARK}') > 0`;

export const CREATE_LIVE_PROGRAMS = `
  CREATE INDEX ${LIVE_PROGRAMS} ON programs (epg_channel_id, source_id) WHERE ${IS_LIVE};`;

/**
 * The channels whose guide marks what is live. Where two sources write the programmes to come of a guide channel, both
 * must: the marks of one tell nothing of the other's.
 */
export async function channelsWithLiveMarks(reader: SqlReader, now: number): Promise<ReadonlySet<string>> {
  const rows = await reader.all<{ id: string }>(
    `WITH marked AS MATERIALIZED (
       SELECT DISTINCT epg_channel_id, source_id FROM programs INDEXED BY ${LIVE_PROGRAMS} WHERE ${IS_LIVE}
     )
     SELECT c.id FROM channels c WHERE c.epg_channel_id IN (SELECT epg_channel_id FROM marked) AND NOT EXISTS (
       SELECT 1 FROM sources s WHERE EXISTS (
         SELECT 1 FROM programs p WHERE p.source_id = s.id AND p.epg_channel_id = c.epg_channel_id AND p.stop > ?
       ) AND NOT EXISTS (
         SELECT 1 FROM marked m WHERE m.source_id = s.id AND m.epg_channel_id = c.epg_channel_id))`,
    [now],
  );
  return new Set(rows.map(({ id }) => id));
}
