/*
 * Decides until when a match takes picks and words the time that is left. The kick-off instant
 * itself already counts as closed, for the sentence and for the list of matches alike.
 */
import { DAY_MS, HOUR_MS, type LiveMatch, MINUTE_MS, twoDigits } from '@/core/base';

export function isLocked(startsAt: number, now: number): boolean {
  return now >= startsAt;
}

export function lockLine(startsAt: number, now: number): string {
  if (isLocked(startsAt, now)) return 'Pronostics fermés';
  const leftMs = startsAt - now;
  if (leftMs < MINUTE_MS) return 'Dernière minute pour pronostiquer';
  if (leftMs >= DAY_MS) return 'Se ferme dans plus d’un jour';
  // Minutes round up here, but down below: 59 min 30 s gives "60 min", 125 min 59 s gives "2 h
  // 05".
  if (leftMs < HOUR_MS) return `Se ferme dans ${Math.ceil(leftMs / MINUTE_MS)} min`;
  const hours = `Se ferme dans ${Math.floor(leftMs / HOUR_MS)} h`;
  const minutes = Math.floor((leftMs % HOUR_MS) / MINUTE_MS);
  return minutes === 0 ? hours : `${hours} ${twoDigits(minutes)}`;
}

export function isPickable({ status, startsAt, sport }: LiveMatch, now: number): boolean {
  return status === 'upcoming' && !isLocked(startsAt, now) && sport !== 'tennis';
}

export function pickableMatches(matches: readonly LiveMatch[], now: number): LiveMatch[] {
  return matches.filter((match) => isPickable(match, now)).sort((a, b) => a.startsAt - b.startsAt);
}
