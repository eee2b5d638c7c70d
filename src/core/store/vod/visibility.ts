import type { AudioVersion } from '@/core/base';
import { allOf, anyOf, type Condition, condition } from '@/core/store/conditions';
import { DECIDED_CONFIDENCE } from '@/core/store/library/language-status';
import type { VodFilter } from './work';

// The language policy needs two things of a work's entries, whatever the user prefers: which of these
// traits occur among them, and which languages are spoken. Every entry has one trait: the lowest when
// nothing is known of it.
const TRAITS = { untagged: 1, VFF: 2, VF: 4, VFQ: 8, MULTI: 16, VOSTFR: 32, spoken: 64 } as const;

const IS_DECIDED = `e.language <> 'und' AND e.language_confidence >= ${DECIDED_CONFIDENCE}`;
const IS_ORIGINAL = `COALESCE(e.audio_version, 'VO') = 'VO'`;
// A known foreign sound outweighs a name such as "VF" or "MULTI", but not French subtitles.
const TRAIT = `CASE
  WHEN e.audio_version = 'VOSTFR' THEN ${TRAITS.VOSTFR}
  WHEN ${IS_DECIDED} AND (e.language <> 'fr' OR ${IS_ORIGINAL}) THEN ${TRAITS.spoken}
  WHEN ${IS_ORIGINAL} THEN ${TRAITS.untagged}
  WHEN e.audio_version = 'VFF' THEN ${TRAITS.VFF}
  WHEN e.audio_version = 'VF' THEN ${TRAITS.VF}
  WHEN e.audio_version = 'VFQ' THEN ${TRAITS.VFQ}
  ELSE ${TRAITS.MULTI} END`;

/** Aggregates over `entriesOfWork`: the sum of the traits that occur, and a text such as "<fr><en>". */
export function traitsOfEntries(keyColumn: string): string {
  // Of a whole series, only one episode's file is examined, and a panel's episodes don't tell the language that their
  // series does. So an untagged entry only counts where nothing at all is known of the same listing.
  const highestOfListings = `SELECT MAX(entry.trait) ${entriesOfWork(keyColumn)} GROUP BY entry.listing`;
  return `COALESCE(SUM(DISTINCT entry.trait), 0)
    - (MIN(entry.trait) IS ${TRAITS.untagged} AND ${TRAITS.untagged} NOT IN (${highestOfListings}))`;
}
export const languagesOfEntries = `replace(COALESCE(group_concat(
  DISTINCT CASE entry.trait WHEN ${TRAITS.spoken} THEN '<' || entry.language || '>' END), ''), ',', '')`;

/** The columns are renamed, so that a `keyColumn` without a table prefix still means the work's. */
export function entriesOfWork(keyColumn: string): string {
  return `FROM (
    SELECT e.canonical_key AS work_key, e.language, ${TRAIT} AS trait, CASE e.kind WHEN 'movie' THEN e.id
        ELSE e.source_id || ':' || COALESCE(e.meta_json ->> 'seriesRef', e.raw_group, '') END AS listing
    FROM entries e CROSS JOIN sources s ON s.id = e.source_id AND s.enabled = 1
  ) entry WHERE entry.work_key = ${keyColumn}`;
}

/** The visibility rule over a film or series row whose columns are written with this prefix. */
export function vodWhere(filter: VodFilter, prefix = ''): Condition {
  return visibility(
    filter,
    prefix,
    (aggregate) => `(SELECT ${aggregate} ${entriesOfWork(`${prefix}canonical_key`)})`,
  );
}

/** The same rule over a facet row named `f`, which avoids reading the entries unless they changed. */
export function facetWhere(filter: VodFilter): Condition {
  return visibility(
    filter,
    'f.',
    (aggregate, column) => `COALESCE(f.${column}, (SELECT ${aggregate} ${entriesOfWork('f.canonical_key')}))`,
  );
}

/** Each version is judged by itself: a work shows when one suits. */
function visibility(
  filter: VodFilter,
  prefix: string,
  summary: (aggregate: string, column: 'traits' | 'languages') => string,
): Condition {
  const { includeAdult, hideOtherLanguages, preferredLanguages, onlyUntagged } = filter;
  const traits = summary(traitsOfEntries(`${prefix}canonical_key`), 'traits');
  const languages = summary(languagesOfEntries, 'languages');
  const spoken = onlyUntagged ? [] : preferredLanguages;
  return allOf(
    !includeAdult && condition(`+${prefix}adult = 0`),
    hideOtherLanguages &&
      anyOf(
        condition(`${traits} & ? <> 0`, acceptedTraits(filter)),
        ...spoken.map((language) => condition(`instr(${languages}, ?) > 0`, `<${language}>`)),
      ),
  );
}

function acceptedTraits(filter: VodFilter): number {
  if (filter.onlyUntagged) return TRAITS.untagged;
  if (!filter.preferredLanguages.includes('fr')) return 0;

  const accepts = (version: AudioVersion) => filter.audioVersionOrder.includes(version);
  return (
    (accepts('VFF') ? TRAITS.VFF | TRAITS.VFQ : 0) |
    (accepts('VF') ? TRAITS.VF | TRAITS.VFQ : 0) |
    (accepts('VFQ') ? TRAITS.VFQ : 0) |
    (accepts('MULTI') ? TRAITS.MULTI : 0) |
    (accepts('VOSTFR') && filter.includeVostfr ? TRAITS.VOSTFR : 0) |
    (filter.showUntagged ? TRAITS.untagged : 0)
  );
}
