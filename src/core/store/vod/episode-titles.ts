import { fold, searchForm, spellOut } from '@/core/base';
import { allOf, anyOf, anySpelling, type Condition, condition } from '@/core/store/conditions';

export const EPISODE_TITLES = 'derived_episode_titles';

const MAX_TESTED_TERMS = 8;
const MAX_PATTERN_LETTERS = 24;
const LATIN_BLOCKS = [
  [0x2b, 0x24f],
  [0x1e00, 0x1eff],
] as const;
const HAS_LOOSE_ACCENT = '*[\u0300-\u036f]*';
const HAS_OTHER_SCRIPT = '*[^\u0001-\u024f\u2000-\u206f]*';

const BEYOND_ASCII = `'*[^ -~]*'`;
const FRENCH_SIGNS = [...'àâçéèêëîïôöùûüœÀÂÇÉÈÊÎÔŒ’…–«»\u00a0\u202f'];
// Follows every ASCII sign, so that it tells the marked titles from the others.
const UNFOLDED_MARK = '¤';

/** A field of what the panel tells of the entry `e`. */
export function metaField(name: string): string {
  return `CASE WHEN json_valid(e.meta_json) THEN json_extract(e.meta_json, '$.${name}') END`;
}

const FRENCH_TITLE = FRENCH_SIGNS.reduce(
  (title, sign) => `replace(${title}, '${sign}', '${searchForm(sign) || ' '}')`,
  `lower(${metaField('episodeTitle')})`,
);

/**
 * The title of the episode `e` in lower case and without accents. SQLite can only do that for the signs of French: a
 * title with any other stays as it is, behind a mark.
 */
export const EPISODE_TITLE_KEY = `CASE
  WHEN ${metaField('episodeTitle')} NOT GLOB ${BEYOND_ASCII} THEN lower(${metaField('episodeTitle')})
  WHEN ${FRENCH_TITLE} GLOB ${BEYOND_ASCII} THEN '${UNFOLDED_MARK}' || ${metaField('episodeTitle')}
  ELSE ${FRENCH_TITLE} END`;

/** All that a search by title looks at, so that it reads no episode's plot. */
export const CREATE_EPISODE_TITLES = `
  CREATE INDEX ${EPISODE_TITLES} ON entries
    (canonical_key, season, episode, source_id, ${EPISODE_TITLE_KEY.replaceAll('e.meta_json', 'meta_json')}, kind)
  WHERE kind = 'series-episode';`;

/** Whether the title with that `titleKey` may hold the folded terms. The exact test comes after. */
export function titleMayHold(terms: readonly string[]): Condition {
  const isUnfolded = condition(`titleKey >= '${UNFOLDED_MARK}'`);
  // A pasted text has a thousand, and few titles hold the first ones.
  return allOf(
    ...terms
      .slice(0, MAX_TESTED_TERMS)
      .map((term) =>
        anyOf(
          condition('instr(titleKey, ?) > 0', spellOut(term)),
          allOf(isUnfolded, anySpelling(term, unfoldedMayHold)),
        ),
      ),
  );
}

/**
 * Each letter of the term becomes the set of those that fold to it. What that can't decide (other scripts,
 * combining accents) is passed on to the exact test.
 */
function unfoldedMayHold(term: string): Condition {
  const letters = [...term].slice(0, MAX_PATTERN_LETTERS).map(latinSpellingsOf);
  const pattern = `*${letters.map((spellings) => (spellings ? `[${spellings}]` : '*')).join('')}*`;
  const titleIs = (glob: string) => condition('titleKey GLOB ?', glob);
  return allOf(
    anyOf(titleIs(pattern.replace(/\*+/g, '*')), titleIs(HAS_LOOSE_ACCENT)),
    letters.includes(null) && titleIs(HAS_OTHER_SCRIPT),
  );
}

let latinSpellings: Map<string, string> | undefined;

function latinSpellingsOf(letter: string): string | null {
  latinSpellings ??= listLatinSpellings();
  const spellings = latinSpellings.get(letter);
  return spellings ? letter + spellings : null;
}

function listLatinSpellings(): Map<string, string> {
  const spellings = new Map<string, string>();
  for (const [first, last] of LATIN_BLOCKS) {
    for (let code = first; code <= last; code++) {
      const spelling = String.fromCharCode(code);
      const letter = fold(spelling);
      spellings.set(letter, (spellings.get(letter) ?? '') + spelling);
    }
  }
  return spellings;
}
