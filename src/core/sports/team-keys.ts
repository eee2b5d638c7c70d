import type { MatchSide, Sport } from '@/core/base';
import { plainTeamKey, teamKeysFor } from '@/core/import';

/** The sport to look a club up in: only football and rugby clubs are known by name. */
export function clubSportOf(sport: Sport): Sport | null {
  return sport === 'football' || sport === 'rugby' ? sport : null;
}

/** Every key under which a team with one of these names may be followed. */
export function keysOfNames(names: readonly string[], clubSport: Sport | null): string[] {
  const keys = names.flatMap((name) => [...teamKeysFor(name, clubSport), plainTeamKey(name)]);
  return [...new Set(keys)].filter(Boolean);
}

export function keysOfSide({ name, shortName }: MatchSide, clubSport: Sport | null): string[] {
  return keysOfNames([name, shortName], clubSport);
}
