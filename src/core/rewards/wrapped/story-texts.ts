/*
 * Turns watch time and the story of a year into French text.
 */
import { counted, groupDigits, HOUR_MS, joinWithEt, MINUTE_MS } from '@/core/base';
import type { YearStory } from './year-story';

/** Whole hours, or whole minutes below an hour. */
export function watchedLabel(watchedMs: number): string {
  const hours = Math.floor(watchedMs / HOUR_MS);
  // Rounded down, so 119 minutes read "1 heure"; the plural starts at 2.
  if (hours >= 1) return `${groupDigits(hours, ' ')} ${hours > 1 ? 'heures' : 'heure'}`;
  return counted(Math.floor(watchedMs / MINUTE_MS), 'minute');
}

export function shareText({
  year,
  totalMs,
  topChannels,
  topMovies,
  topSeries,
  personality,
}: YearStory): string {
  const head = `Mon année Ivro ${year}`;
  const profile = `Mon profil : ${personality.title}.`;
  // Below a minute the label would say 0 minutes, so time and leaders are left out.
  if (totalMs < MINUTE_MS) return `${head} commence à peine. ${profile}`;
  // The channel comes first and bare, titles in quotes; an empty ranking adds nothing.
  const leaders = [
    ...topChannels.slice(0, 1).map(({ label }) => label),
    ...[...topMovies.slice(0, 1), ...topSeries.slice(0, 1)].map(({ label }) => `« ${label} »`),
  ];
  const leadersText = leaders.length > 0 ? ` En tête : ${joinWithEt(leaders)}.` : '';
  return `${head} : ${watchedLabel(totalMs)} devant l’écran.${leadersText} ${profile}`;
}
