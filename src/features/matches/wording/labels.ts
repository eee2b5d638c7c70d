/*
 * Turns league names, sides and channels into the short French texts that go with a match. The
 * functions are pure and hold no state, so a text depends on its arguments alone.
 */
import { type BySide, joinPresent, type MatchSide } from '@/core/base';

const LETTER = /\p{L}/u;
const ABBREVIATION = /^\p{L}{2,4}$/u;

// The first match wins, so the cups are listed from the most specific name to the most general.
const SHORT_LEAGUES: readonly (readonly [RegExp, string])[] = [
  [/conf[ée]rence/i, 'C4'],
  [/europa/i, 'C3'],
  [/champions/i, 'C1'],
  [/la ?liga/i, 'Liga'],
  [/ligue 1/i, 'Ligue 1'],
  [/ligue 2/i, 'Ligue 2'],
  [/premier league/i, 'Premier League'],
  [/serie a/i, 'Serie A'],
  [/bundesliga/i, 'Bundesliga'],
];

/**
 * A label that no pattern fits comes back unchanged, as "NBA" does.
 */
export function shortLeague(label: string): string {
  return SHORT_LEAGUES.find(([pattern]) => pattern.test(label))?.[1] ?? label;
}

export function initialsOf({ name, abbreviation }: Pick<MatchSide, 'name' | 'abbreviation'>): string {
  // A code with a digit, such as "S04", fails the pattern, and the name is used instead.
  if (abbreviation && ABBREVIATION.test(abbreviation)) return abbreviation.toUpperCase();
  // Words without a letter add nothing: "1. saint-étienne Loire" gives s, é and L, cut to "SÉ". A
  // name like "1860" leaves an empty string, hence the "?".
  const letters = name.split(/[\s-]+/).flatMap((word) => LETTER.exec(word)?.[0] ?? []);
  return letters.slice(0, 2).join('').toUpperCase() || '?';
}

export function versus({ home, away }: BySide<Pick<MatchSide, 'shortName'>>): string {
  return `${home.shortName} contre ${away.shortName}`;
}

export function watchOnLabel(channelName: string): string {
  return `Regarder sur ${channelName}`;
}

export function replayOnLabel(channelName: string): string {
  return `Revoir sur ${channelName}`;
}

export function otherChannelsLabel(count: number): string | null {
  return count > 0 ? `Autres chaînes · ${count}` : null;
}

export function matchA11yLabel(texts: {
  title: string;
  competition?: string | null;
  status: string;
}): string {
  return joinPresent([texts.title, texts.competition, texts.status], ', ');
}
