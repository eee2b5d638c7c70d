import { joinWith, type LiveMatch, uniqueBy } from '@/core/base';
import { type Broadcaster, USUAL_BROADCASTERS } from './broadcaster-table';

// Broadcasters lend their name to channels that never show sport.
const EXCLUDED_WORDS = new Set(
  'kids enfants junior cinema cine film films serie series docs documentaire family famille box music musique novelas'.split(
    ' ',
  ),
);

const TWO_DIGITS = /^\d\d/;

export function usualBroadcasters(language: string, league: string): readonly Broadcaster[] {
  return USUAL_BROADCASTERS.get(language)?.get(league) ?? [];
}

export function broadcastersToFind(
  { league }: Pick<LiveMatch, 'league'>,
  languages: readonly string[],
): Broadcaster[] {
  return uniqueBy(
    languages.flatMap((language) => usualBroadcasters(language, league)),
    ({ label }) => label,
  );
}

/** Whether the channel with this folded name is one of the broadcaster's. */
export function nameFits(name: string, { words, multiplex }: Broadcaster): boolean {
  const nameWords = name.split(' ');
  if (nameWords.some((word) => EXCLUDED_WORDS.has(word))) return false;
  // The numbered "Canal+ Live" channels are a broadcaster of their own.
  if (!multiplex && words[0] === 'canal+' && nameWords.includes('live')) return false;
  return words.every((start) => nameWords.some((word) => beginsWith(word, start)));
}

/** "sports" begins with "sport", but the number 24 doesn't begin with 2. */
function beginsWith(word: string, start: string): boolean {
  return word.startsWith(start) && !TWO_DIGITS.test(word.slice(start.length - 1));
}

export function broadcasterList(broadcasters: readonly Broadcaster[]): string {
  return joinNames(broadcasters.map(({ label }) => label));
}

/** "beIN Sports, DAZN ou Canal+" */
export function joinNames(names: readonly string[]): string {
  return joinWith('ou', names);
}
