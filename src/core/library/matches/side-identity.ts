import { fold, groupBy, type LiveMatch, type MatchSide, type Sport } from '@/core/base';
import { clubSportOf, frenchTeamName, listTeams, type Team, teamKeysFor } from '@/core/clubs';

/** The known clubs that a side surely is, by key, and its folded names. */
export type SideIdentity = { clubs: ReadonlySet<string>; names: readonly string[] };

let teamsByLabel: Map<string, Team[]> | undefined;

/** How many of the two sides are known clubs. */
export function knownClubs({ sport, home, away }: LiveMatch): number {
  if (!clubSportOf(sport)) return 0;
  return [home, away].filter((side) => matchSideIdentity(side, sport).clubs.size > 0).length;
}

/** Gives each club and nation whose French name is known that name as short name. */
export function localizeSides<Match extends Pick<LiveMatch, 'sport' | 'home' | 'away'>>(match: Match): Match {
  const { sport, home, away } = match;
  if (!clubSportOf(sport)) return { ...match };
  return { ...match, home: localized(home, sport), away: localized(away, sport) };
}

export function matchSideIdentity({ name, shortName }: MatchSide, sport: Sport): SideIdentity {
  return sideIdentity([name, shortName], sport);
}

/** A name that could mean two clubs, such as "Paris", names neither. */
export function sideIdentity(names: readonly string[], sport: Sport, key = ''): SideIdentity {
  const clubs = new Set(key.includes(':') ? [key] : []);
  for (const name of names) {
    const [club, ...others] = clubsNamed(name, clubSportOf(sport));
    if (club && others.length === 0) clubs.add(club);
  }
  return { clubs, names: names.map((name) => fold(frenchTeamName(name) ?? name)).filter(Boolean) };
}

export function isSameSide(a: SideIdentity, b: SideIdentity): boolean {
  return [...a.clubs].some((key) => b.clubs.has(key)) || a.names.some((name) => b.names.includes(name));
}

function localized(side: MatchSide, sport: Sport): MatchSide {
  const { clubs } = matchSideIdentity(side, sport);
  const club = clubs.size === 1 ? listTeams().find(({ key }) => clubs.has(key)) : undefined;
  return { ...side, shortName: club?.label ?? frenchTeamName(side.name) ?? side.shortName };
}

/** By alias, and by label: a few labels are not among their club's aliases. */
function clubsNamed(name: string, sport: Sport | null): Set<string> {
  teamsByLabel ??= groupBy(listTeams(), ({ label }) => fold(label));
  const labelled = (teamsByLabel.get(fold(name)) ?? []).filter((team) => !sport || team.sport === sport);
  return new Set([...teamKeysFor(name, sport), ...labelled.map(({ key }) => key)]);
}
