import { type BySide, fold, type LiveMatch, type MatchSide, type Sport } from '@/core/base';
import { teamKeysFor } from '@/core/import';
import { clubSportOf, keysOfNames, keysOfSide } from '@/core/sports/team-keys';
import type { Interest } from '@/core/store';

export type FollowedSides = BySide<Interest | null>;

const MIN_NAME_CHARS = 3;

export function followedTeams(interests: readonly Interest[]): Interest[] {
  return interests.filter(({ kind, adult }) => kind === 'team' && !adult);
}

/** For each side, the first followed team that means it. */
export function followedSides(match: LiveMatch, interests: readonly Interest[]): FollowedSides {
  const teams = followedTeams(interests);
  const clubSport = clubSportOf(match.sport);
  const followerOf = (side: MatchSide) => teams.find((team) => means(team, side, clubSport)) ?? null;
  return { home: followerOf(match.home), away: followerOf(match.away) };
}

function means({ label, terms }: Interest, side: MatchSide, clubSport: Sport | null): boolean {
  const texts = [label, ...terms];
  const sideKeys = keysOfSide(side, clubSport);
  if (keysOfNames(texts, clubSport).some((key) => sideKeys.includes(key))) return true;
  // A known club is only matched by its keys: its words may well stand in another club's name.
  if (texts.some((text) => teamKeysFor(text, clubSport).length > 0)) return false;
  const names = [side.name, side.shortName, side.abbreviation ?? ''].map((name) => ` ${fold(name)} `);
  return texts
    .map(fold)
    .some((words) => words.length >= MIN_NAME_CHARS && names.some((name) => name.includes(` ${words} `)));
}
