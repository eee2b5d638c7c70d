/*
 * Turns a raw ESPN scoreboard into the app's matches. Events are first flattened into
 * competitions, then each competition is read by `matchOf`, which settles the status before
 * anything else because it decides whether scores, periods, odds and red cards may be shown. A
 * match needs two named sides, an id and a start time; lacking one of these it is dropped, while
 * other gaps only cost their own field.
 */
import { dottedLine, type LiveMatch, type Odds, type Side, type Sport } from '@/core/base';
import type { League } from '@/core/sports/leagues';
import { matchId } from '@/core/sports/match-id';
import { hasStarted } from '@/core/sports/match-state';
import { oddsFromAmerican } from '@/core/sports/odds';
import { competitorsOf, formOf, periodsOf, redCardsOf, setsWon, sideOf } from './competitors';
import { type Fields, instant, list, num, rec, records, str } from './json-readers';
import { clockOf, periodLabel, statusOf } from './status';

export type Scoreboard = LiveMatch[];

/**
 * For other sports the line scores are ignored, even when the answer has them.
 */
const SPORTS_WITH_PERIOD_SCORES = new Set<Sport>(['basket', 'hockey', 'american-football', 'tennis']);

/** Never throws: what can't be read is left out, a field or a whole match. */
export function parseScoreboard(answer: unknown, league: League, now: number): Scoreboard {
  return records(rec(answer)?.events).flatMap((event) =>
    competitionsOf(event, league.sport).flatMap(
      (competition) => matchOf(event, competition, league, now) ?? [],
    ),
  );
}

/** The first usable odds of a competition. */
export function oddsOf(entries: unknown, isDrawRequired: boolean, now: number): Odds | undefined {
  for (const entry of records(entries)) {
    const draw = isDrawRequired ? lineOf(entry, 'draw') : undefined;
    // A two-way entry is no use where a draw is possible, so the search goes on to the next one.
    if (isDrawRequired && draw === undefined) continue;
    const odds = oddsFromAmerican(
      { home: lineOf(entry, 'home'), away: lineOf(entry, 'away'), draw },
      'espn',
      now,
    );
    if (odds) return odds;
  }
  return undefined;
}

/** A tennis event is a whole tournament; any other event is one match. */
function competitionsOf(event: Fields, sport: Sport): Fields[] {
  // The slice comes before the check, so an unreadable first competition is not replaced by the
  // second.
  if (sport !== 'tennis') return records(list(event.competitions).slice(0, 1));
  return records(event.groupings)
    .filter(({ grouping }) => str(rec(grouping)?.slug)?.endsWith('singles'))
    .flatMap(({ competitions }) => records(competitions));
}

function matchOf(event: Fields, competition: Fields, league: League, now: number): LiveMatch | undefined {
  const competitors = competitorsOf(competition);
  const eventId = str(competition.id) ?? str(event.id);
  // The first text present is the one that is parsed; if it isn't a date, the later ones are not
  // tried.
  const startsAt = instant(str(competition.startDate) ?? str(competition.date) ?? str(event.date));
  if (!competitors || !eventId || startsAt === undefined) return undefined;

  const { sport } = league;
  const isTennis = sport === 'tennis';
  const progress = progressOf(rec(competition.status) ?? {}, sport);
  const isScored = hasStarted(progress.status);
  // Read before the scores, because in tennis the score is the number of sets won in these
  // periods.
  const periods = isScored && SPORTS_WITH_PERIOD_SCORES.has(sport) ? periodsOf(competitors) : [];
  const scores = isTennis
    ? setsWon(periods, progress.status === 'finished')
    : { home: num(competitors.home.score), away: num(competitors.away.score) };
  // Before the start, a score in the answer is ignored, so that an upcoming match doesn't show
  // 0-0.
  const home = sideOf(competitors.home, sport, isScored ? scores.home : undefined);
  const away = sideOf(competitors.away, sport, isScored ? scores.away : undefined);
  if (!home || !away) return undefined;

  // Half-time isn't open: odds are shown before the match and while play is on, and disappear
  // during the break.
  const isOpen = progress.status === 'upcoming' || progress.status === 'live';
  const odds = isOpen && oddsOf(competition.odds, sport === 'football', now);
  const form = formOf(competitors);
  const redCards = isScored && redCardsOf(competition.details, competitors);
  const venue = venueOf(rec(competition.venue) ?? {}, isTennis);
  // Optional fields are spread in only when they have a value, so a missing one leaves no key
  // behind. For tennis the label is the tournament's short name, with the league's label as the
  // fallback.
  return {
    id: matchId(league, eventId),
    sport,
    league: league.league,
    leagueLabel: (isTennis && str(event.shortName)) || league.label,
    ...progress,
    startsAt,
    ...(venue && { venue }),
    home,
    away,
    ...(periods.length > 0 && { periods }),
    ...(odds && { odds }),
    ...(form && { form }),
    ...(redCards && { redCards }),
  };
}

function progressOf(fields: Fields, sport: Sport): Pick<LiveMatch, 'status' | 'note' | 'clock' | 'period'> {
  const type = rec(fields.type);
  const state = statusOf(str(type?.name) ?? '', str(type?.state) ?? '');
  // Only a live match has a clock and a period; other states return with at most a note.
  if (state.status !== 'live') return state;
  // Where the time of a rugby match isn't known, its clock says "1'" until the end.
  const hasClock = sport !== 'rugby' || num(fields.clock) !== 0;
  const clock = hasClock && clockOf(sport, str(fields.displayClock));
  const period = periodLabel(sport, num(fields.period));
  return { ...state, ...(clock && { clock }), ...(period && { period }) };
}

/**
 * The court is added for tennis only. An empty result makes the caller leave the venue out.
 */
function venueOf({ fullName, court }: Fields, isTennis: boolean): string {
  return dottedLine(str(fullName), isTennis && str(court));
}

function lineOf(entry: Fields, outcome: Side | 'draw'): string | number | undefined {
  const closing = rec(rec(rec(entry.moneyline)?.[outcome])?.close);
  const plain = rec(entry[outcome === 'draw' ? 'drawOdds' : `${outcome}TeamOdds`]);
  // A closing line wins as soon as it has text, even "OFF", which then makes the entry unusable
  // instead of falling back to an older price.
  return str(closing?.odds) ?? num(plain?.moneyLine);
}
