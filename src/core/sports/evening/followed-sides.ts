import { type BySide, fold, type LiveMatch, type MatchSide, type Sport } from '@/core/base';
import { clubSportOf, teamKeysFor } from '@/core/import';
import { teamKeysOf } from '@/core/interests';
import { keysOfSide } from '@/core/sports/team-keys';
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

function means(team: Interest, side: MatchSide, clubSport: Sport | null): boolean {
  const keys = teamKeysOf(team, clubSport);
  if (keysOfSide(side, clubSport).some((key) => keys.has(key))) return true;
  const texts = [team.label, ...team.terms];
  // A known club is only matched by its keys: its words may well appear in another club's name.
  if (texts.some((text) => teamKeysFor(text, clubSport).length > 0)) return false;
  // The aliases of another sport's club don't count: "paris" also stands in "Stade Français Paris".
  const wanted = teamKeysFor(team.label).length > 0 ? [team.label] : texts;
  const names = [side.name, side.shortName, side.abbreviation ?? ''].map((name) => ` ${fold(name)} `);
  return wanted
    .map(fold)
    .some((words) => words.length >= MIN_NAME_CHARS && names.some((name) => name.includes(` ${words} `)));
}
