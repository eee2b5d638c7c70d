/*
 * Rates how big a match is by adding bonuses for famous clubs, a rivalry, words such as "finale"
 * and the competition. `matchupImportance` rates one matchup without a ceiling, and `importanceOf`
 * takes the highest rating of a subject and caps it. Club keys and competition labels must be
 * spelled as in the matchups, since they are compared exactly.
 */
import { sumBy, wholeWords } from '@/core/base';
import type { ProgrammeSubject, SubjectMatchup } from './subject';

/**
 * Compared with the importance alone, before any base score. Two top clubs give 30, so in the
 * "Ligue des champions", worth 10, they just reach it.
 */
export const MAIN_EVENT_MIN = 40;
const MAX_SUBJECT_IMPORTANCE = 60;
const TOP_CLUB_BONUS = 15;
const RIVALRY_BONUS = 15;

const TOP_CLUBS = new Set([
  'football:psg',
  'football:om',
  'football:real-madrid',
  'football:barcelone',
  'football:atletico',
  'football:bayern',
  'football:dortmund',
  'football:man-city',
  'football:man-united',
  'football:liverpool',
  'football:arsenal',
  'football:chelsea',
  'football:juventus',
  'football:inter',
  'football:milan',
]);

/**
 * A rival need not be a top club: "football:om" against "football:ol" earns one club bonus and the
 * rivalry, 30 in all.
 */
const RIVALRIES: readonly (readonly string[])[] = [
  ['football:psg', 'football:om'],
  ['football:real-madrid', 'football:barcelone'],
  ['football:real-madrid', 'football:atletico'],
  ['football:om', 'football:ol'],
  ['football:man-city', 'football:man-united'],
  ['football:liverpool', 'football:man-united'],
  ['football:arsenal', 'football:tottenham'],
  ['football:inter', 'football:milan'],
  ['football:juventus', 'football:inter'],
  ['football:bayern', 'football:dortmund'],
];

/**
 * The key type admits null so that a matchup without a competition can be looked up; it finds
 * nothing and counts 0.
 */
const COMPETITION_WEIGHT = new Map<string | null, number>([
  ['Coupe du monde', 12],
  ['Ligue des champions', 10],
  ['Ligue Europa', 6],
  ['Ligue 1', 5],
  ['Liga', 5],
  ['Premier League', 5],
  ['Serie A', 5],
  ['Bundesliga', 5],
]);

/** The rows add up: a "demi-finale" is also a "finale". */
const BIG_MATCH_WORDS = [
  { pattern: wholeWords('clasico', 'classique', 'derby', 'choc'), bonus: 15 },
  { pattern: wholeWords('finale', 'final'), bonus: 15 },
  { pattern: wholeWords('demi finale', 'demi finales', 'semi final'), bonus: 8 },
  { pattern: wholeWords('quart de finale', 'quarts de finale'), bonus: 5 },
];

/**
 * PSG - OM in "Ligue 1" gives 2 × 15 for the clubs, 15 for the rivalry and 5 for the competition,
 * so 50.
 */
export function matchupImportance(
  { homeKey, awayKey, competition }: SubjectMatchup,
  subject: ProgrammeSubject,
): number {
  const sides = [homeKey, awayKey];
  // The text is that of the whole programme, so its big-match words count for each of its
  // matchups.
  const text = subject.foldedTitle + subject.foldedDescription;
  // Both rivals must be present, whichever of them plays at home.
  const isRivalry = RIVALRIES.some((rivals) => rivals.every((rival) => sides.includes(rival)));
  return (
    sides.filter((side) => TOP_CLUBS.has(side)).length * TOP_CLUB_BONUS +
    (isRivalry ? RIVALRY_BONUS : 0) +
    sumBy(BIG_MATCH_WORDS, ({ pattern, bonus }) => (pattern.test(text) ? bonus : 0)) +
    (COMPETITION_WEIGHT.get(competition) ?? 0)
  );
}

/** The importance of the subject's biggest match, from 0 to 60. */
export function importanceOf(subject: ProgrammeSubject): number {
  // The 0 keeps a subject without matchups at 0, where `Math.max` of nothing would be -Infinity.
  const importances = subject.matchups.map((matchup) => matchupImportance(matchup, subject));
  return Math.min(MAX_SUBJECT_IMPORTANCE, Math.max(0, ...importances));
}
