/*
 * Plays a season of random matches and checks that followers hear of their own team's matches and
 * of no others. Each round draws a competition and two different teams, then builds a scoreboard
 * match, a programme title in one of several styles, and a cycling programme with the same names
 * as a decoy. FOLLOWERS is built once from all the competitions, so a match is also tried on
 * followers from other sports. Mistakes are gathered in a set and compared with an empty list at
 * the end, so one failing run shows them all.
 */
import { Dice } from '@test/stand-ins/random';
import { EUROPEAN_CLUBS } from '@test/stand-ins/scores/clubs';
import {
  BUNDESLIGA,
  LIGA,
  LIGUE_1,
  NATIONS,
  NBA,
  PREMIER_LEAGUE,
  SERIE_A,
  type Team,
  TOP_14,
  team,
} from '@test/stand-ins/teams';
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test } from 'vitest';
import type { Sport } from '@/core/base';
import { createInterest, matchInterest } from '@/core/interests';
import { subjectOf } from '@/core/interests/rules/subject';
import type { Interest } from '@/core/store';
import { followedSides } from './evening/followed-sides';
import { followsMatch } from './match/follows-match';

/**
 * The test title shows the seed, so a failing season can be played again by setting SEASON_SEED to
 * it. SEASON_MATCHES makes the season longer or shorter.
 */
const SEED = Number(process.env.SEASON_SEED ?? 1);
const MATCHES = Number(process.env.SEASON_MATCHES ?? 300);

type Competition = { sport: Sport; category: string; label: string; teams: readonly Team[] };

// The kings and the panthers of two leagues; rangers that are also a football club's.
const NHL = ['New York Rangers', 'Boston Bruins', 'Los Angeles Kings', 'Florida Panthers'].map(american);
const NFL = ['New York Giants', 'Carolina Panthers', 'Arizona Cardinals', 'Detroit Lions'].map(american);

const COMPETITIONS: readonly Competition[] = [
  ...Object.entries({
    'Ligue 1': LIGUE_1,
    LaLiga: LIGA,
    'Premier League': PREMIER_LEAGUE,
    Bundesliga: BUNDESLIGA,
    'Serie A': SERIE_A,
    'Ligue Europa': EUROPEAN_CLUBS,
    'Match amical': NATIONS,
  }).map(([label, teams]) => ({ sport: 'football', category: 'Football', label, teams }) as const),
  { sport: 'rugby', category: 'Rugby', label: 'Top 14', teams: TOP_14 },
  { sport: 'basket', category: 'Basket', label: 'NBA', teams: [...NBA, american('Sacramento Kings')] },
  { sport: 'hockey', category: 'Hockey', label: 'NHL', teams: NHL },
  { sport: 'american-football', category: 'Football américain', label: 'NFL', teams: NFL },
];
/**
 * This list governs two things that must agree: which teams also get a follower under their
 * nickname, and which titles may use nicknames alone.
 */
const AMERICAN_LEAGUES = ['NBA', 'NHL', 'NFL'];
/**
 * The NBA and the NHL both have Kings, the NHL and the NFL both have Panthers. A title with the
 * bare nickname wouldn't say which team plays, so titleOf writes the full names for these.
 */
const SHARED_NICKNAMES = ['Kings', 'Panthers'];

/** One for each name that somebody could type: that of the guide and, for an American team, its nickname. */
const FOLLOWERS = new Map<string, Interest>(
  COMPETITIONS.flatMap(({ label, teams }) =>
    teams.flatMap((each) => [each.guideName, ...(AMERICAN_LEAGUES.includes(label) ? [each.shortName] : [])]),
  )
    // Those of Tottenham have the name for themselves.
    .filter((name) => name !== 'Spurs')
    .map((name) => [name, createInterest({ kind: 'team', label: name }, 0)]),
);

test(`over ${MATCHES} matches, everybody is told of those of their team, and of no other (seed ${SEED})`, () => {
  const dice = new Dice(SEED);
  const mistakes = new Set<string>();
  for (let played = 0; played < MATCHES; played++) {
    const competition = dice.pick(COMPETITIONS);
    const home = dice.pick(competition.teams);
    const away = dice.pick(competition.teams.filter((other) => other !== home));
    const { sport, category, label: leagueLabel } = competition;
    const match = scoreboardMatch(home, away, { sport, leagueLabel });
    const title = titleOf(dice, competition, home, away);
    const programme = subjectOf({ title, category, adultChannel: false });
    // Holds both names in the form of a fixture, but announces a race. Even the followers of these
    // two teams must not be told of it.
    const race = subjectOf({
      title: `Cyclisme : ${home.guideName} - ${away.guideName}`,
      category: 'Sport',
      adultChannel: false,
    });

    for (const [name, follower] of FOLLOWERS) {
      // The expected answer comes from plain equality of names, independent of the matching rules
      // under test. Whoever typed "Kings" expects the matches of both teams of that name, while
      // "Los Angeles Kings" expects only the hockey ones.
      const isTheirs = [home, away].some(({ guideName, shortName }) => [guideName, shortName].includes(name));
      const sides = followedSides(match, [follower]);
      // Three separate paths have to reach the same verdict: goal alerts, the evening's sides and
      // the guide's programmes. The keys serve as the wording of a mistake.
      const wasTold = {
        [`goals of ${home.name} – ${away.name}`]: followsMatch(match, [follower], new Set()),
        [`the evening of ${home.name} – ${away.name}`]: sides.home !== null || sides.away !== null,
        [title]: matchInterest(follower, programme) !== null,
      };
      for (const [what, isTold] of Object.entries(wasTold)) {
        // Fails both ways, for an alert too many and for one too few.
        if (isTold !== isTheirs) mistakes.add(`${name} ${isTold ? 'is told of' : 'misses'} ${what}`);
      }
      if (matchInterest(follower, race)) mistakes.add(`${name} is told of ${race.title}`);
    }
  }
  expect([...mistakes]).toEqual([]);
});

/** As one guide or another writes it; those of American leagues may use the nicknames alone. */
function titleOf(dice: Dice, { category, label }: Competition, ...teams: Team[]): string {
  // The dice are rolled last, and only when a short title is allowed. Putting that condition
  // earlier would use up extra rolls and change the season that a given seed produces.
  const isShort =
    AMERICAN_LEAGUES.includes(label) &&
    !teams.some(({ shortName }) => SHARED_NICKNAMES.includes(shortName)) &&
    dice.pick([true, false]);
  const names = teams.map(({ guideName, shortName }) => (isShort ? shortName : guideName));
  return dice.pick([
    `${label} : ${names.join(' - ')}`,
    `${category} : ${names.join(' / ')}`,
    `${names.join(' - ')} (${label})`,
  ]);
}

function american(name: string): Team {
  // The last word serves as the nickname: "New York Rangers" gives "Rangers". The fallback is
  // there for the type, as split returns at least one piece.
  return team(name, name.split(' ').at(-1) ?? name, name, '', '', '');
}
