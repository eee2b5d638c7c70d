import type { MatchSide, Sport } from '@/core/base';
import { plainTeamKey, teamKeysFor } from '@/core/import';

/**
 * Every key under which this side may be followed. A known club goes without its plain key, which
 * for Paris FC is "paris", an alias of PSG.
 */
export function keysOfSide({ name, shortName }: MatchSide, clubSport: Sport | null): string[] {
  const keys = [name, shortName].flatMap((text) => {
    const clubs = teamKeysFor(text, clubSport);
    return clubs.length > 0 ? clubs : plainTeamKey(text);
  });
  return [...new Set(keys)].filter(Boolean);
}
