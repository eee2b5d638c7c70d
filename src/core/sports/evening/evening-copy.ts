/*
 * Turns a planned match evening into short French text: a status line with a flag for running
 * matches, a countdown and a sport emoji. The phase picks the wording; before kick-off, the
 * sport's own word for the start is joined to the countdown. Nothing here reads the clock, so the
 * text is only as fresh as the startsInMs passed in.
 */
import { DAY_MS, HOUR_MS, MINUTE_MS, type Sport, twoDigits } from '@/core/base';
import type { MatchEvening } from './plan-evening';

export type EveningStatus = { text: string; live: boolean };

const STADIUM = '\u{1F3DF}\u{FE0F}';

const SPORT_EMOJIS: Record<Sport | 'baseball', string> = {
  football: '\u{26BD}',
  hockey: '\u{1F3D2}',
  basket: '\u{1F3C0}',
  'american-football': '\u{1F3C8}',
  baseball: '\u{26BE}',
  rugby: '\u{1F3C9}',
  tennis: '\u{1F3BE}',
  handball: '\u{1F93E}',
  volley: '\u{1F3D0}',
};

const SPORTS_IN_HALVES = new Set<Sport>(['football', 'rugby', 'handball']);

export function sportEmoji(sport: Sport | 'baseball' | null): string {
  return sport ? SPORT_EMOJIS[sport] : STADIUM;
}

function kickoffWord(sport: Sport | null): string {
  switch (sport) {
    case 'football':
    case 'rugby':
    case 'handball':
    case 'american-football':
      return 'Coup d’envoi';
    case 'hockey':
      return 'Mise au jeu';
    case 'basket':
      return 'Entre-deux';
    default:
      return 'Début du match';
  }
}

export function countdownLabel(durationMs: number): string {
  // Zero and negative durations end here too, so "0 min" is never shown.
  if (durationMs < MINUTE_MS) return 'un instant';
  const days = Math.floor(durationMs / DAY_MS);
  const hours = Math.floor((durationMs % DAY_MS) / HOUR_MS);
  // The remainder drops whole hours: 3_900_000 ms leaves 300_000, so 5 minutes, shown as "1 h 05".
  const minutes = Math.floor((durationMs % HOUR_MS) / MINUTE_MS);
  // From one day on, minutes are dropped: 172_900_000 ms is 2 days and 100 seconds, hence "2 j".
  if (days > 0) return hours > 0 ? `${days} j ${hours} h` : `${days} j`;
  if (hours > 0) return minutes > 0 ? `${hours} h ${twoDigits(minutes)}` : `${hours} h`;
  return `${minutes} min`;
}

export function eveningStatus({
  match,
  phase,
  startsInMs,
}: Pick<MatchEvening, 'match' | 'phase' | 'startsInMs'>): EveningStatus {
  switch (phase) {
    case 'before':
      return { text: `${kickoffWord(match.sport)} dans ${countdownLabel(startsInMs ?? 0)}`, live: false };
    case 'live':
      return { text: match.clock ? `En direct · ${match.clock}` : 'En direct', live: true };
    case 'halftime':
      return { text: SPORTS_IN_HALVES.has(match.sport) ? 'Mi-temps' : 'Pause', live: true };
    case 'finished':
      return { text: 'Terminé', live: false };
  }
}
