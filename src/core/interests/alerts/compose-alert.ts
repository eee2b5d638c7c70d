/*
 * Words the title and body of a notification by whether the programme will have started when it
 * fires and whether its title looks like a match.
 */
import { cleanText, ellipsize, MINUTE_MS } from '@/core/base';
import type { UpcomingHit } from '@/core/interests/scan/hits';

const ALERT_TITLE_STARTED = 'C’est parti';
const MAX_TITLE_CHARS = 80;

const MATCH_SEPARATOR = /\s(?:[–—]|vs\.?)\s/i;

export function composeAlert(
  hit: UpcomingHit,
  fireAt: number,
  channelNames: ReadonlyMap<string, string>,
): { title: string; body: string } {
  // Rounded up: a start 7 min 55 s after the alert reads as 8 minutes, and zero or less means it
  // has started.
  const minutes = Math.ceil((hit.startsAt - fireAt) / MINUTE_MS);
  const hasStarted = minutes <= 0;
  const title = hasStarted ? ALERT_TITLE_STARTED : `Coup d’envoi dans ${minutes} min`;

  const isMatch = MATCH_SEPARATOR.test(hit.title);
  const verb = hasStarted ? ' a commencé' : isMatch ? '' : ' commence';
  const channelName = channelNames.get(hit.channelId);
  const where = channelName ? ` · ${isMatch ? 'sur ' : ''}${channelName}` : '';
  return { title, body: `${cleanTitle(hit.title)}${verb}${where}` };
}

function cleanTitle(raw: string): string {
  return ellipsize(cleanText(raw), MAX_TITLE_CHARS);
}
