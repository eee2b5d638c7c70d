/*
 * Chooses the French greeting, emoji and one-line summary from a time, a theme and some counts.
 * The functions are pure and take `now` as an argument, so a caller can ask about any moment. The
 * greeting and the summary share MORNING_HOUR, which keeps the hours before five in the previous
 * evening.
 */
import { joinWithEt, localHour, plural } from '@/core/base';
import type { SeasonTheme, ThemeId } from '@/core/cloud';

type Theme = Pick<SeasonTheme, 'id' | 'kind' | 'phase' | 'emoji'> | null;

export type HomeCounts = { resumes: number; tonight: number; matches: number };

const WISHES: Partial<Record<ThemeId, string>> = {
  halloween: 'Joyeux Halloween',
  noel: 'Joyeux Noël',
  'nouvel-an': 'Bonne année',
  'saint-valentin': 'Joyeuse Saint-Valentin',
  paques: 'Joyeuses Pâques',
  'saint-patrick': 'Bonne Saint-Patrick',
  'fete-musique': 'Bonne fête de la musique',
  'fete-quebec': 'Bonne fête nationale',
  'fete-canada': 'Bonne fête du Canada',
  'quatorze-juillet': 'Bonne fête nationale',
  'action-de-grace': 'Joyeuse Action de grâce',
};

const EMPTY_EMOJI = { noSource: '📺', noHistory: '🍿', noEvents: '🎭' };

const MORNING_HOUR = 5;

/**
 * Hours 0 to 4 and 18 to 23 give the evening greeting, 5 to 11 the morning one and 12 to 17 the
 * afternoon one.
 */
function greetingFor(now: number): string {
  const hour = localHour(now);
  if (hour < MORNING_HOUR || hour >= 18) return 'Bonsoir';
  return hour < 12 ? 'Bonjour' : 'Bon après-midi';
}

export function greeting(now: number, theme: Theme): { text: string; emoji: string | null } {
  const text = greetingFor(now);
  if (theme?.kind !== 'celebration')
    return { text, emoji: theme && localHour(now) < MORNING_HOUR ? '🌙' : null };
  // A celebration outside its `now` phase, or one without a wish, falls back to the greeting for
  // the hour but keeps its own emoji.
  return { text: (theme.phase === 'now' && WISHES[theme.id]) || text, emoji: theme.emoji[0] };
}

export function emptyEmoji(kind: keyof typeof EMPTY_EMOJI, theme: Theme): string | null {
  if (!theme) return null;
  return theme.kind === 'celebration' ? theme.emoji[0] : EMPTY_EMOJI[kind];
}

/** "2 matchs, 1 reprise et 3 programmes ce soir" */
export function homeSummary({ resumes, tonight, matches }: HomeCounts, now: number): string | null {
  // A zero count gives an empty list, so the spread leaves no gap in the sentence.
  const amount = (count: number, noun: string) => (count > 0 ? [plural(count, noun)] : []);
  const parts = joinWithEt([
    ...amount(matches, 'match'),
    ...amount(resumes, 'reprise'),
    ...amount(tonight, 'programme'),
  ]);
  if (!parts) return null;
  // Resumes alone are not tied to an evening, so they get a verb that agrees with their number.
  if (matches === 0 && tonight === 0) return `${parts} ${resumes > 1 ? 'vous attendent' : 'vous attend'}`;
  const hour = localHour(now);
  return `${parts} ${hour === 23 || hour < MORNING_HOUR ? 'cette nuit' : 'ce soir'}`;
}
