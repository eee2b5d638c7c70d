export const PROGRAMS_BY_SOURCE = 'derived_programs_by_source';

/**
 * A search reads this index alone, and deleting a source's row doesn't read the other sources' guides.
 * It follows the order in which guides are written: ordered by time, it would slow them down by half.
 */
export const CREATE_PROGRAMS_BY_SOURCE = `
  CREATE INDEX ${PROGRAMS_BY_SOURCE} ON programs (source_id, epg_channel_id, stop, start, search_text);`;
