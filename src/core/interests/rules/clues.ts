import { fold, oncePerRecord, type Sport } from '@/core/base';
import {
  AMERICAN_SPORTS,
  clubSportOf,
  findCompetition,
  isAroundTheMatch,
  isPlayedIn,
  namesRace,
  plainTeamKey,
  readCategory,
  readNationalTeam,
  sportNamedIn,
  teamKeysFor,
  withoutMarks,
} from '@/core/clubs';
import type { Interest } from '@/core/store';
import { findGenre } from './genres';
import type { ProgrammeSubject } from './subject';
import { holdsAny, padded, paddedFold, toTerms } from './terms';

// An alias of Tottenham. In any sport but football, it is San Antonio's team.
const AMERICAN_NAME = 'spurs';

// Two leagues each have a team of that name, in another town.
const SHARED_NICKNAMES = new Set(['kings', 'panthers', 'jets']);

// Outside matches, such a channel shows its own name or such a title as a programme, all day long.
const LEAGUE_CHANNEL = /^(?:ligue 1\+(?: \d+)?|les matchs de ligue 1|la premier league sur canal\+)$/;

const NO_KEYS: ReadonlySet<string> = new Set();

// Each clue is read once per record, because a scan tries every interest against every programme.

/** The keys under which a match of that sport names the followed team. */
export function teamKeysOf(team: Interest, sport: Sport | null): ReadonlySet<string> {
  const { ownKeys, allKeys, keysWithoutTowns, national } = teamCluesOf(team);
  if (sport && national?.sport && sport !== national.sport) return NO_KEYS;
  // The handball players of PSG are "Paris" in the guide too, and Paris FC has none.
  if (!sport || (sport === 'handball' && allKeys.has('football:psg'))) return allKeys;
  return clubSportOf(sport) ? ownKeys : keysWithoutTowns;
}

const teamCluesOf = oncePerRecord(({ label, terms }: Interest) => {
  const paddedLabel = paddedFold(label);
  const names = [label, ...terms].map((name) => ({
    clubs: teamKeysFor(name),
    plainKey: plainTeamKey(name),
    isInLabel: paddedLabel.includes(paddedFold(name)),
  }));
  // A name that clubs share means those that another name tells apart: "paris" isn't Paris FC to a fan of PSG,
  // nor "lyon" OL to a fan of LOU.
  const certain = new Set(names.flatMap(({ clubs }) => (clubs.length === 1 ? clubs : [])));
  const clubKeys = names.flatMap(({ clubs }) => {
    const meant = clubs.filter((key) => certain.has(key));
    return meant.length > 0 ? meant : clubs;
  });
  const keysWith = (named: typeof names) =>
    new Set([...clubKeys, ...named.map(({ plainKey }) => plainKey)].filter(Boolean));
  const notAmerican = names.filter(({ plainKey }) => plainKey !== AMERICAN_NAME);
  return {
    national: readNationalTeam(label),
    // Football and rugby clubs have keys, so an alias is another club's name there: "Paris" isn't PSG in rugby.
    // A name within the label stays, or whoever typed "Bordeaux" would only follow the rugby of Bordeaux-Bègles.
    ownKeys: keysWith(names.filter(({ clubs, isInLabel }) => isInLabel || clubs.length === 0)),
    allKeys: keysWith(notAmerican),
    // A town whose clubs share its name has another in basketball: there, "Paris" is neither PSG nor Paris FC.
    // Only who follows all those clubs means the town.
    keysWithoutTowns: keysWith(
      notAmerican.filter(({ plainKey }) => teamKeysFor(plainKey).every((key) => certain.has(key))),
    ),
  };
});

/** "Lakers" and "Los Angeles Lakers" are one team. Known clubs, which play football and rugby, have no such names. */
export function isNicknameOf(team: Interest, side: string, sport: Sport | null): boolean {
  if (!sport || !AMERICAN_SPORTS.has(sport) || teamKeysFor(team.label).length > 0) return false;
  if (teamCluesOf(team).national) return false;
  const [followed, named] = [paddedFold(team.label), paddedFold(side)];
  return named.endsWith(followed) || (followed.endsWith(named) && !SHARED_NICKNAMES.has(named.trim()));
}

/** "Football : Euro Espoirs" names no sides, and the description may do so in a sentence. */
export function isNationalTeamDescribed(team: Interest, subject: ProgrammeSubject): boolean {
  const { title, foldedDescription, foldedCategory, matchups } = subject;
  return (
    teamCluesOf(team).national !== null &&
    holdsAny(foldedDescription, paddedTermsOf(team)) &&
    matchups.every(({ source }) => source === 'description') &&
    (sportNamedIn(title) !== null || findCompetition(title) !== null) &&
    !isAroundTheMatch(title) &&
    !namesRace(title) &&
    // Many guides have no categories, but "Le journal du foot" is named as what it is.
    !readCategory(title + foldedCategory).isBlocked
  );
}

export const competitionLabelsOf = oncePerRecord(
  ({ label, terms }: Interest) =>
    new Set([label, ...[label, ...terms].flatMap((name) => findCompetition(name)?.label ?? [])]),
);

/**
 * Folded again, since a record may come from a backup or another device, and without the marks under which an earlier
 * version offered shows. A genre also has the words that were added to its table after it was stored.
 */
export const paddedTermsOf = oncePerRecord(({ kind, label, terms }: Interest) => {
  const aliases = kind === 'genre' ? findGenre(label)?.aliases : undefined;
  return toTerms([...terms.map(withoutMarks), ...(aliases ?? [])]).map(padded);
});

/** Null also for a summary, a replay or another show around the matches. */
export const competitionInTitle = oncePerRecord(({ title, foldedCategory }: ProgrammeSubject) => {
  const named = findCompetition(title);
  if (!named || isAroundTheMatch(title) || LEAGUE_CHANNEL.test(fold(title))) return null;
  // Skiers have world cups too.
  if ([title, foldedCategory].some(namesRace)) return null;
  return isPlayedIn(named.label, sportNamedIn(title) ?? sportNamedIn(foldedCategory)) ? named.label : null;
});
