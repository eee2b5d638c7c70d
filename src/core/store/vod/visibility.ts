import type { AudioVersion } from '@/core/base';
import { allOf, type Condition, condition } from '@/core/store/conditions';
import { DECIDED_CONFIDENCE } from '@/core/store/library/language-status';
import type { VodFilter } from './work';

// The language policy needs two things of a work's entries, whatever the user prefers: which of these
// traits occur among them, and which languages are decided.
const TRAITS = { VFF: 1, VF: 2, VFQ: 4, MULTI: 8, VOSTFR: 16, untagged: 32, spoken: 64 } as const;

const IS_DECIDED = `(entry.language <> 'und' AND entry.confidence >= ${DECIDED_CONFIDENCE})`;
const IS_ORIGINAL = `COALESCE(entry.version, 'VO') = 'VO'`;

const TRAIT_TESTS: Record<keyof typeof TRAITS, string> = {
  VFF: `entry.version = 'VFF'`,
  VF: `entry.version = 'VF'`,
  VFQ: `entry.version = 'VFQ'`,
  MULTI: `entry.version = 'MULTI'`,
  VOSTFR: `entry.version = 'VOSTFR'`,
  untagged: `${IS_ORIGINAL} AND NOT ${IS_DECIDED}`,
  spoken: `${IS_ORIGINAL} AND ${IS_DECIDED}`,
};

/** Aggregates over `entriesOfWork`: the sum of the traits that occur, and a text such as "<fr><en>". */
export const traitsOfEntries = (Object.keys(TRAITS) as (keyof typeof TRAITS)[])
  .map((trait) => `${TRAITS[trait]} * COALESCE(MAX(${TRAIT_TESTS[trait]}), 0)`)
  .join(' + ');
export const languagesOfEntries = `replace(COALESCE(
  group_concat(DISTINCT CASE WHEN ${IS_DECIDED} THEN '<' || entry.language || '>' END), ''), ',', '')`;

/** The columns are renamed, so that a `keyColumn` without a table prefix still means the work's. */
export function entriesOfWork(keyColumn: string): string {
  return `FROM (
    SELECT e.canonical_key AS work_key, e.audio_version AS version, e.language, e.language_confidence AS confidence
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

function visibility(
  filter: VodFilter,
  prefix: string,
  summary: (aggregate: string, column: 'traits' | 'languages') => string,
): Condition {
  const { includeAdult, hideOtherLanguages, preferredLanguages } = filter;
  const foreignLanguages = preferredLanguages.reduce(
    (languages) => `replace(${languages}, ?, '')`,
    summary(languagesOfEntries, 'languages'),
  );
  return allOf(
    !includeAdult && condition(`+${prefix}adult = 0`),
    hideOtherLanguages && condition(`${summary(traitsOfEntries, 'traits')} & ? <> 0`, acceptedTraits(filter)),
    // Intentional: one decided foreign version hides the whole work, whatever its other versions.
    hideOtherLanguages &&
      preferredLanguages.length > 0 &&
      condition(`${foreignLanguages} = ''`, ...preferredLanguages.map((language) => `<${language}>`)),
  );
}

function acceptedTraits(filter: VodFilter): number {
  if (filter.onlyUntagged) return TRAITS.untagged;
  if (filter.preferredLanguages.length === 0) return 0;
  // Any decided language will do here: a work with a foreign one is hidden anyway.
  if (!filter.preferredLanguages.includes('fr')) return TRAITS.spoken;

  const accepts = (version: AudioVersion) => filter.audioVersionOrder.includes(version);
  return (
    TRAITS.spoken |
    (accepts('VFF') ? TRAITS.VFF | TRAITS.VFQ : 0) |
    (accepts('VF') ? TRAITS.VF | TRAITS.VFQ : 0) |
    (accepts('VFQ') ? TRAITS.VFQ : 0) |
    (accepts('MULTI') ? TRAITS.MULTI : 0) |
    (accepts('VOSTFR') && filter.includeVostfr ? TRAITS.VOSTFR : 0) |
    (filter.showUntagged ? TRAITS.untagged : 0)
  );
}
