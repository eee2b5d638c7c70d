import { compactKey, fold, type Sport } from '@/core/base';
import { mentionedCompetition } from './competitions';
import { FOOTBALL_LEAGUE, LEAGUE_SPORTS, NON_SPORT_GENRE, SPORT_WORDS } from './sport-words';
import { isShortName, stripEdges } from './title-parts';

const MAX_COMPETITION_WORDS = 4;

const MATCH_PHRASE = /^ *(?:le )?(?:match|rencontre)s? +(?:de la |de l['’]|de |du |des |d['’])?/i;
const LIVE_MENTION = /\b(?:en direct|direct|live)\b/gi;

export type Clues = {
  competition: string | null;
  /** Named by a word of its own, or by a competition that no other sport has. */
  sport: Sport | null;
  /** The sport that usually goes with the competition's name. */
  likelySport: Sport | null;
  /** The text itself says that this is sport. */
  hasSignal: boolean;
};

/** `isBlocked`: the category names a genre that is no live sport. */
export type CategoryReading = { isSport: boolean; sport: Sport | null; isBlocked: boolean };

/** Reads what stands around the two sides of a match. */
export function readClues(text: string): Clues {
  const folded = fold(text);
  const known = mentionedCompetition(folded);
  const sports: (Sport | null)[] = [];
  const otherWords: string[] = [];
  const words = joinSportNames(text.replace(MATCH_PHRASE, '').replace(LIVE_MENTION, ' ')).split(' ');
  for (const word of words) {
    // "Basket-ball" is one word, as "basketball" is.
    const sport = SPORT_WORDS.get(compactKey(word));
    if (sport !== undefined) sports.push(sport);
    else if (word) otherWords.push(word);
  }
  for (const { pattern, sport } of LEAGUE_SPORTS) if (pattern.test(folded)) sports.push(sport);
  const leftover = stripEdges(otherWords.join(' '));
  const likelySport = known ? known.sport : FOOTBALL_LEAGUE.test(folded) ? 'football' : null;
  // Other sports borrow the names of football's competitions, but there is only one Top 14.
  const isBorrowed = likelySport === 'football';
  return {
    competition: known?.label ?? (leftover && isShortName(leftover, MAX_COMPETITION_WORDS) ? leftover : null),
    sport: firstSport(isBorrowed ? sports : [...sports, likelySport]),
    likelySport,
    hasSignal: known !== null || likelySport !== null || sports.length > 0 || MATCH_PHRASE.test(text),
  };
}

export function sportNamedIn(text: string): Sport | null {
  return readCategory(text).sport;
}

export function readCategory(category: string): CategoryReading {
  const folded = fold(category);
  const sports = joinSportNames(folded)
    .split(' ')
    .map((word) => SPORT_WORDS.get(word))
    .filter((sport) => sport !== undefined);
  return { isSport: sports.length > 0, sport: firstSport(sports), isBlocked: NON_SPORT_GENRE.test(folded) };
}

/** "Football américain" is not football, and "sur glace" is no competition. */
function joinSportNames(text: string): string {
  return text
    .replace(/\bfoot(?:ball)? am[ée]ricain\b/gi, 'footballamericain')
    .replace(/\bhockey sur glace\b/gi, 'hockey');
}

function firstSport(sports: readonly (Sport | null)[]): Sport | null {
  return sports.find((sport) => sport !== null) ?? null;
}
