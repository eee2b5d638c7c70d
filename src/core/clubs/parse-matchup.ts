import { fold, NARROW_NO_BREAK_SPACE, NO_BREAK_SPACE, type Sport } from '@/core/base';
import { readCategory, readClues } from './sport-clues';
import { AROUND_THE_MATCH, RACE_SPORT } from './sport-words';
import { resolveTeams, type TeamRef, teamKeysFor } from './teams';
import { splitTitle } from './title-parts';

// A hyphen within a name separates nothing, and most descriptions hold one.
const ANY_SEPARATOR = /[–—/]|[\s)\]]-[\s([]|\s(?:vs?\.?|contre)\s/i;
const PREFIX_OR_BRACKET = /[:|([]/;
const SPACES = [' ', NO_BREAK_SPACE, NARROW_NO_BREAK_SPACE, '\t', '\n'];

/** The title of a match holds one of these, in either case. They let the database leave out most of a guide. */
export const MATCHUP_MARKS = [
  '-',
  '–',
  '—',
  '/',
  'vs',
  'v.',
  'contre',
  ...SPACES.map((space) => `v${space}`),
];

// Alone, it is a talk about the matches. Before two sides, it announces theirs.
const GREAT_EVENING = /grande soir[ée]e/gi;

const MAX_REMEMBERED_TITLES = 20_000;
const MAX_REMEMBERED_LENGTH = 250;

export type Matchup = {
  readonly home: TeamRef;
  readonly away: TeamRef;
  readonly competition: string | null;
  readonly sport: Sport | null;
  /** "weak" when only the guide's category says that this is sport, but for "A / B" or two clubs in a sport it names. */
  readonly strength: 'strong' | 'weak';
};

// The match night, the replays and the envies go over the same titles at every refresh.
const readings = new Map<string, Matchup | null>();

/** The match that a programme's title announces, if it announces exactly one. */
export function parseMatchup(title: string, category: string | null = null): Matchup | null {
  if (!mayNameMatch(title)) return null;
  const key = `${title}\u001f${category ?? ''}`;
  let matchup = readings.get(key);
  if (matchup === undefined) {
    matchup = readMatchup(title, category ?? '');
    if (readings.size >= MAX_REMEMBERED_TITLES) readings.clear();
    if (key.length <= MAX_REMEMBERED_LENGTH) readings.set(key, matchup);
  }
  return matchup;
}

/** Quick, and enough to leave out most texts. */
export function mayNameMatch(text: string): boolean {
  return ANY_SEPARATOR.test(text);
}

export function isAroundTheMatch(text: string): boolean {
  // "Football : Club Bruges - Ajax" isn't the show "Football Club".
  return (
    AROUND_THE_MATCH.test(fold(text)) &&
    text.split(/:| \| /).some((part) => AROUND_THE_MATCH.test(fold(part)))
  );
}

export function namesRace(text: string): boolean {
  return RACE_SPORT.test(fold(text));
}

function readMatchup(title: string, categoryText: string): Matchup | null {
  const category = readCategory(categoryText);
  // Most titles with a dash are shows with a subtitle, and taking each one apart is slow.
  if (category.isBlocked && !PREFIX_OR_BRACKET.test(title)) return null;
  const parts = isAroundTheMatch(title.replace(GREAT_EVENING, '')) ? null : splitTitle(title);
  if (!parts || [parts.before, parts.aside, categoryText].some(namesRace)) return null;

  const before = readClues(parts.before);
  const aside = readClues(parts.aside);
  const hasSignal = before.hasSignal || aside.hasSignal;
  if (category.isBlocked && !hasSignal) return null;

  // Handball has its "Ligue des champions" too, and every sport its "Coupe de France".
  const sportHint = before.sport ?? aside.sport ?? category.sport ?? before.likelySport ?? aside.likelySport;
  const { home, away, sport } = resolveTeams(parts.home, parts.away, sportHint);
  if (!home.key || !away.key || home.key === away.key) return null;

  const isSure = parts.isSlashed || [parts.home, parts.away].every((side) => teamKeysFor(side).length > 0);
  const isStrong = hasSignal || (home.known && away.known) || (isSure && category.sport !== null);
  if (!isStrong && !category.isSport) return null;
  const competition = before.competition ?? (aside.hasSignal ? aside.competition : null);
  return { home, away, competition, sport, strength: isStrong ? 'strong' : 'weak' };
}
