/*
 * Puts a salon scene into French words: the kicker above it, the line for the next programme, the
 * score line and the label of its action. The functions are pure: the current time and the time
 * format come from the caller.
 */
import type { LiveMatch } from '@/core/base';
import { KICK_OFF_GRACE_MS, type SalonProgram, type SalonScene } from './salon-scene';

type TimeFormatter = (time: number) => string;

export function salonKicker(scene: SalonScene, now: number, formatTime: TimeFormatter): string {
  switch (scene.kind) {
    case 'channel':
      return scene.wanted ? '💛 Pour vous, en ce moment' : '📺 À l’antenne';
    case 'match': {
      const { status, startsAt } = scene.match;
      // A match still marked upcoming a full minute after its planned start is announced as live,
      // since the scoreboard may lag.
      const isAhead = status === 'upcoming' && startsAt > now - KICK_OFF_GRACE_MS;
      return isAhead ? `🏟️ Coup d’envoi à ${formatTime(startsAt)}` : '🏟️ En direct';
    }
    case 'news':
      return scene.story.breaking ? '🚨 Dernière minute' : '📰 À la une';
    case 'film':
      return '🎬 À voir sur Ivro';
  }
}

export function nextLine(next: SalonProgram | null, formatTime: TimeFormatter): string | null {
  // Without a next programme, the null itself is returned.
  return next && `Ensuite · ${formatTime(next.start)} ${next.title}`;
}

export function matchScoreLine(match: LiveMatch): string {
  const { status, clock, home, away } = match;
  // Compared with undefined because 0 is a real score: a goalless match must read "0 – 0".
  const hasScore = status !== 'upcoming' && home.score !== undefined && away.score !== undefined;
  const line = hasScore
    ? `${home.shortName} ${home.score} – ${away.score} ${away.shortName}`
    : sidesLine(match);
  if (status === 'halftime') return `${line} · Mi-temps`;
  // The clock is added for live play only, so a finished match that still carries "90’" shows its
  // score alone.
  return status === 'live' && clock ? `${line} · ${clock}` : line;
}

/** What tapping the scene does. */
export function salonActionLabel(scene: SalonScene): string {
  switch (scene.kind) {
    case 'channel':
      return `Regarder ${scene.channel.name} : ${scene.program.title}`;
    case 'match':
      return `Voir les scores : ${sidesLine(scene.match)}`;
    case 'news':
      return `Lire l’article : ${scene.story.title}`;
    case 'film':
      return `Ouvrir la fiche : ${scene.poster.title}`;
  }
}

function sidesLine({ home, away }: LiveMatch): string {
  return `${home.shortName} – ${away.shortName}`;
}
