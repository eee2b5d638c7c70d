import { type BySide, fold, type LiveMatch, type MatchSide, oncePerRecord, type Sport } from '@/core/base';
import { clubSportOf, teamKeysFor } from '@/core/clubs';
import { teamKeysOf } from '@/core/interests';
import { canPlay, keysOfSide } from '@/core/sports/team-keys';
import type { Interest } from '@/core/store';

export type FollowedSides = BySide<Interest | null>;

const MIN_NAME_CHARS = 3;

export function followedTeams(interests: readonly Interest[]): Interest[] {
  return interests.filter(({ kind, adult }) => kind === 'team' && !adult);
}

/** For each side, the first followed team that means it. */
export function followedSides(match: LiveMatch, interests: readonly Interest[]): FollowedSides {
  const teams = followedTeams(interests).filter((team) => canPlay(team, match.sport));
  const clubSport = clubSportOf(match.sport);
  const followerOf = (side: MatchSide) => {
    // Read once per side, not per team: home goes over the whole board every few seconds.
    const keys = keysOfSide(side, clubSport);
    const names = [side.name, side.shortName, side.abbreviation ?? ''].map((name) => ` ${fold(name)} `);
    const isMeant = (team: Interest) => {
      const teamKeys = teamKeysOf(team, clubSport);
      return keys.some((key) => teamKeys.has(key)) || isNamedIn(names, team, clubSport);
    };
    return teams.find(isMeant) ?? null;
  };
  return { home: followerOf(match.home), away: followerOf(match.away) };
}

function isNamedIn(names: readonly string[], team: Interest, clubSport: Sport | null): boolean {
  const { clubs, words } = wordingOf(team);
  // A known club is only matched by its keys: its words may well appear in another club's name.
  const isKnownClub = clubs.some((key) => !clubSport || key.startsWith(`${clubSport}:`));
  return !isKnownClub && words.some((wanted) => names.some((name) => name.includes(wanted)));
}

const wordingOf = oncePerRecord(({ label, terms }: Interest) => {
  const texts = [label, ...terms];
  // The aliases of another sport's club don't count: "paris" also stands in "Stade Français Paris".
  const wanted = teamKeysFor(label).length > 0 ? [label] : texts;
  return {
    clubs: texts.flatMap((text) => teamKeysFor(text)),
    words: wanted
      .map(fold)
      .filter(({ length }) => length >= MIN_NAME_CHARS)
      .map((words) => ` ${words} `),
  };
});
