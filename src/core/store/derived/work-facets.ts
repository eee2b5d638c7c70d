import { FACET_TABLES, WORK_TABLES } from '@/core/store/vod/tables';
import { entriesOfWork, languagesOfEntries, traitsOfEntries } from '@/core/store/vod/visibility';
import type { VodKind } from '@/core/store/vod/work';
import { restamp } from './stamps';

// A facet row is the narrow part of a work that lists sort and filter by, with a summary of its
// entries' languages. Without it, each count would visit every entry of every work.
const COPIED_COLUMNS = {
  canonical_key: 'TEXT NOT NULL UNIQUE',
  adult: 'INTEGER',
  variant_count: 'INTEGER',
  year: 'INTEGER',
  rating: 'REAL',
  added_at: 'INTEGER',
  audio_langs: 'TEXT',
  genres_json: 'TEXT',
  title_key: 'TEXT',
  search_text: 'TEXT',
};
// The columns of an entry that its work's summary depends on, but for those that say which series it is listed with:
// they only change together with these. Examining a film's file writes others.
const SUMMARISED_COLUMNS = 'canonical_key, kind, source_id, language, language_confidence, audio_version';
const OWN_COLUMN = { movie: 'duration_ms', series: 'episode_count' } as const;

export function createFacets(kind: VodKind): string {
  const copied = Object.entries(COPIED_COLUMNS).map(([name, type]) => `${name} ${type}`);
  const summary = (aggregate: string) => `(SELECT ${aggregate} ${entriesOfWork('w.canonical_key')})`;
  return `
    CREATE TABLE ${FACET_TABLES[kind]} (traits INTEGER, languages TEXT, ${OWN_COLUMN[kind]} INTEGER, ${copied.join(', ')});
    INSERT INTO ${FACET_TABLES[kind]}
      SELECT ${summary(traitsOfEntries('w.canonical_key'))}, ${summary(languagesOfEntries)}, ${copiedFrom('w', kind)}
      FROM ${WORK_TABLES[kind]} w;
    CREATE INDEX ${FACET_TABLES[kind]}_year ON ${FACET_TABLES[kind]} (year);`;
}

/**
 * A work's facet row follows every change of the work. A change of its entries only blanks the
 * summary: lists then look at the entries themselves, until the work is written again.
 */
export function facetTriggers(kind: VodKind): Record<string, string> {
  const works = WORK_TABLES[kind];
  const facets = FACET_TABLES[kind];
  const entryKinds = kind === 'movie' ? `('movie')` : `('series', 'series-episode')`;
  const add = `INSERT INTO ${facets}
    SELECT ${traitsOfEntries('NEW.canonical_key')}, ${languagesOfEntries}, ${copiedFrom('NEW', kind)} ${entriesOfWork('NEW.canonical_key')};`;
  const drop = `DELETE FROM ${facets} WHERE canonical_key = OLD.canonical_key;`;
  const blank = (keys: string) =>
    `UPDATE ${facets} SET traits = NULL, languages = NULL WHERE canonical_key ${keys};`;
  return {
    [`${works}_added`]: `AFTER INSERT ON ${works} BEGIN ${add} ${restamp(kind)} END`,
    [`${works}_changed`]: `AFTER UPDATE ON ${works} BEGIN ${drop} ${add} END`,
    [`${works}_removed`]: `AFTER DELETE ON ${works} BEGIN ${drop} END`,
    [`${facets}_changed`]: `AFTER UPDATE ON ${facets} BEGIN ${restamp(kind)} END`,
    [`${facets}_removed`]: `AFTER DELETE ON ${facets} BEGIN ${restamp(kind)} END`,
    [`${works}_entry_added`]: `AFTER INSERT ON entries WHEN NEW.kind IN ${entryKinds}
      BEGIN ${blank('= NEW.canonical_key')} END`,
    [`${works}_entry_changed`]: `AFTER UPDATE OF ${SUMMARISED_COLUMNS} ON entries
      WHEN NEW.kind IN ${entryKinds} OR OLD.kind IN ${entryKinds}
      BEGIN ${blank('IN (NEW.canonical_key, OLD.canonical_key)')} END`,
    [`${works}_entry_removed`]: `AFTER DELETE ON entries WHEN OLD.kind IN ${entryKinds}
      BEGIN ${blank('= OLD.canonical_key')} END`,
    [`${works}_source_switched`]: `AFTER UPDATE OF enabled ON sources
      BEGIN ${blank('IN (SELECT canonical_key FROM entries WHERE source_id = NEW.id)')} END`,
  };
}

function copiedFrom(row: string, kind: VodKind): string {
  return [OWN_COLUMN[kind], ...Object.keys(COPIED_COLUMNS)].map((column) => `${row}.${column}`).join(', ');
}
