import type { MatchSide, Sport } from '@/core/base';
import { AMERICAN_SPORTS, plainTeamKey, readNationalTeam, teamKeysFor } from '@/core/clubs';
import type { Interest } from '@/core/store';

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

/** The Spurs of Tottenham are not those of San Antonio: known clubs play football and rugby. */
export function canPlay({ label }: Interest, sport: Sport): boolean {
  const onlySport = readNationalTeam(label)?.sport ?? sport;
  return onlySport === sport && (!AMERICAN_SPORTS.has(sport) || teamKeysFor(label).length === 0);
}
