import { fold, type Sport } from '@/core/base';
import { type ClubRow, FOOTBALL_CLUBS, RUGBY_CLUBS } from './club-table';
import { readNationalTeam } from './national-teams';

const NOISE_WORDS = new Set(['fc', 'ac', 'as', 'sc', 'rc', 'cf', 'afc', 'ssc', 'us']);
/** As many as two clubs have. A longer text names no match. */
const MAX_MATCH_WORDS = 8;

/** A known club. Its key is its sport, ":" and its id. */
export type Team = { key: string; sport: Sport; label: string; aliases: readonly string[] };

/** One side of a match. Only the key of a known club holds a ":". */
export type TeamRef = { readonly key: string; readonly label: string; readonly known: boolean };

const TEAMS: readonly Team[] = [...teamsOf('football', FOOTBALL_CLUBS), ...teamsOf('rugby', RUGBY_CLUBS)];

let teamsByAlias: Map<string, Team[]> | undefined;

export function listTeams(): readonly Team[] {
  return TEAMS;
}

/** Their teams may share the name of a known club: there, the "Spurs" are those of San Antonio. */
export const AMERICAN_SPORTS: ReadonlySet<Sport> = new Set(['basket', 'hockey', 'american-football']);

/** The sport to look a club up in: only football and rugby clubs are known by name. */
export function clubSportOf(sport: Sport): Sport | null {
  return sport === 'football' || sport === 'rugby' ? sport : null;
}

/** Every club that the name can mean, football first. */
export function teamKeysFor(name: string, sport: string | null = null): string[] {
  return teamsNamed(name)
    .filter((team) => sport === null || team.sport === sport)
    .map(({ key }) => key);
}

/** What a title holds that names the clubs otherwise, folded. */
export type ClubNames = {
  /** One from each list. */
  names: readonly (readonly string[])[];
  /** None of these, which are other clubs: "Paris FC" isn't the "Paris" that stands for PSG. */
  others: readonly string[];
};

/** For a text that is a club, or two side by side. */
export function clubNamesFor(text: string): ClubNames | null {
  if (teamsNamed(text).length === 0) return namesOfBoth(fold(text).split(' '));
  const names = longNamesFor(text);
  return names.length > 0 ? { names: [names], others: [] } : null;
}

/**
 * The longer names of the clubs so called that don't hold the given one: "paris sg" for "PSG". Those of one word are
 * left out, as they may be towns.
 */
function longNamesFor(name: string): string[] {
  const folded = fold(name);
  return teamsNamed(name).flatMap(({ aliases }) =>
    aliases.filter((alias) => alias.includes(' ') && !alias.includes(folded)),
  );
}

/** Beside another club, a town stands for its own. */
function namesOfBoth(words: readonly string[]): ClubNames | null {
  if (words.length > MAX_MATCH_WORDS) return null;
  // From the longest first name on: "Paris FC Metz" isn't about PSG.
  for (let length = words.length - 1; length > 0; length--) {
    const homes = teamsNamed(words.slice(0, length).join(' '));
    const aways = teamsNamed(words.slice(length).join(' '));
    const sides = [opponentsOf(aways, homes), opponentsOf(homes, aways)];
    const all = sides.map((teams) => [...new Set(teams.flatMap(({ aliases }) => aliases))]);
    // "Paris FC / Metz" doesn't name PSG too.
    const names = all.map((own, side) =>
      own.filter((name) => !all[1 - side]?.some((other) => holds(other, name))),
    );
    if (names.every(({ length }) => length > 0))
      return { names, others: longerNames(names.flat(), sides.flat()) };
  }
  return null;
}

function opponentsOf(teams: readonly Team[], candidates: readonly Team[]): Team[] {
  return candidates.filter(({ key, sport }) =>
    teams.some((team) => team.sport === sport && team.key !== key),
  );
}

/** Those of other clubs that hold one of the names. */
function longerNames(names: readonly string[], teams: readonly Team[]): string[] {
  return TEAMS.filter((team) => !teams.includes(team))
    .flatMap(({ aliases }) => aliases)
    .filter((alias) => names.some((name) => holds(alias, name)));
}

function holds(longer: string, name: string): boolean {
  return longer !== name && ` ${longer} `.includes(` ${name} `);
}

/** The key of a team that is not a known club. */
export function plainTeamKey(name: string): string {
  return readNationalTeam(name)?.nation ?? withoutNoise(fold(name));
}

/**
 * Without a sport, it is inferred from the names; when they are ambiguous, neither side counts as a known
 * club.
 */
export function resolveTeams(
  home: string,
  away: string,
  givenSport: Sport | null = null,
): { home: TeamRef; away: TeamRef; sport: Sport | null } {
  const sport = givenSport ?? onlySportOf(home, away);
  return { home: teamRef(home, sport), away: teamRef(away, sport), sport };
}

function teamRef(name: string, sport: Sport | null): TeamRef {
  const team = teamsNamed(name).find((candidate) => candidate.sport === sport);
  return team
    ? { key: team.key, label: team.label, known: true }
    : { key: plainTeamKey(name), label: name.trim(), known: false };
}

function onlySportOf(home: string, away: string): Sport | null {
  const homeSports = teamsNamed(home).map(({ sport }) => sport);
  const awaySports = teamsNamed(away).map(({ sport }) => sport);
  const candidates =
    homeSports.length > 0 && awaySports.length > 0
      ? homeSports.filter((sport) => awaySports.includes(sport))
      : [...homeSports, ...awaySports];
  const [first = null] = candidates;
  return candidates.every((sport) => sport === first) ? first : null;
}

function teamsNamed(name: string): readonly Team[] {
  teamsByAlias ??= indexAliases();
  const folded = fold(name);
  return teamsByAlias.get(folded) ?? teamsByAlias.get(withoutNoise(folded)) ?? [];
}

function indexAliases(): Map<string, Team[]> {
  const index = new Map<string, Team[]>();
  for (const team of TEAMS) {
    for (const alias of new Set([...team.aliases, ...team.aliases.map(withoutNoise)])) {
      index.set(alias, [...(index.get(alias) ?? []), team]);
    }
  }
  return index;
}

function withoutNoise(folded: string): string {
  return folded
    .split(' ')
    .filter((word) => !NOISE_WORDS.has(word))
    .join(' ');
}

function teamsOf(sport: Sport, rows: readonly ClubRow[]): Team[] {
  return rows.map(([id, label, aliases]) => ({ key: `${sport}:${id}`, sport, label, aliases }));
}
