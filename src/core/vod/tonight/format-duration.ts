/*
 * Writes a length for display, rounding before it splits off the hours, so 119.6 gives "2 h";
 * negative lengths count as 0.
 */
import { NO_BREAK_SPACE, twoDigits } from '@/core/base';

/** "45 min", "2 h", "1 h 05". */
export function formatDuration(minutes: number): string {
  const total = Math.max(0, Math.round(minutes));
  const hours = Math.floor(total / 60);
  const rest = total % 60;
  if (hours === 0) return [rest, 'min'].join(NO_BREAK_SPACE);
  return (rest === 0 ? [hours, 'h'] : [hours, 'h', twoDigits(rest)]).join(NO_BREAK_SPACE);
}
