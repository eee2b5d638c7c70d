import type { LiveMatch } from '@/core/base';
import { clubSportOf, findCompetition } from '@/core/clubs';
import { matchInterest, type ProgrammeSubject } from '@/core/interests';
import { canPlay, keysOfSide } from '@/core/sports/team-keys';
import type { Interest } from '@/core/store';

/** A match is followed once its page was opened, or when one of its teams or its competition is. */
export function followsMatch(
  match: LiveMatch,
  interests: readonly Interest[],
  openedIds: ReadonlySet<string>,
): boolean {
  if (openedIds.has(match.id)) return true;
  const followed = interests.filter(
    (interest) =>
      !interest.adult &&
      (interest.kind === 'competition' || (interest.kind === 'team' && canPlay(interest, match.sport))),
  );
  if (followed.length === 0) return false;
  const subject = subjectOf(match);
  return followed.some((interest) => matchInterest(interest, subject));
}

/** The match as a programme with no text but its title, and one matchup for each way to name its sides. */
function subjectOf({ home, away, leagueLabel, sport: matchSport }: LiveMatch): ProgrammeSubject {
  const sport = clubSportOf(matchSport);
  const competition = findCompetition(leagueLabel)?.label ?? leagueLabel;
  const matchup = { home: home.name, away: away.name, competition, sport, source: 'event' } as const;
  const awayKeys = keysOfSide(away, sport);
  return {
    title: `${home.name} – ${away.name}`,
    description: '',
    foldedTitle: ' ',
    foldedDescription: ' ',
    foldedCategory: ' ',
    adultChannel: false,
    matchups: keysOfSide(home, sport).flatMap((homeKey) =>
      awayKeys.map((awayKey) => ({ ...matchup, homeKey, awayKey })),
    ),
  };
}
