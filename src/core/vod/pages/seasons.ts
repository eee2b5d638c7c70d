/*
 * Builds the seasons of a series from its flat list of variants, then works out from them what to
 * play next and how much is left. seasonsOf gives bare episodes; the caller adds a resume point
 * and a seen state to each before nextEpisode, episodesLeft or seasonSeen can use them. The
 * ascending order set while grouping matters throughout, since nextEpisode takes the place in the
 * list as the viewing order. Nothing here reads or writes the store.
 */
import { counted, episodeId, groupBy } from '@/core/base';
import type { EpisodeVariant, PlaybackProgress } from '@/core/store';
import { isSeenSince, type ResumePoint, resumeOf } from './resume-point';

/** One episode of a series, merged from its variants. */
export type Episode = {
  id: string;
  seriesId: string;
  season: number;
  episode: number;
  title: string | null;
  plot: string | null;
  durationMs: number | null;
  stillUrl: string | null;
  variantCount: number;
};

export type SeasonEpisode = { episode: Episode; resume: ResumePoint | null; seen: boolean };

export type Season<Item = SeasonEpisode> = { number: number; episodes: Item[] };

/** The episode a series page offers to play; `started` when it is under way. */
export type NextEpisode = { season: number; episode: number; started: boolean };

/**
 * Each field comes from the first variant that has it, so the title and the plot of one episode
 * may come from different variants. Three variants of S1 É4 make one episode with a variantCount
 * of 3.
 */
export function seasonsOf(seriesId: string, variants: readonly EpisodeVariant[]): Season<Episode>[] {
  return groupsByNumber(variants, ({ season }) => season).map(([season, ofSeason]) => ({
    number: season,
    episodes: groupsByNumber(ofSeason, ({ episode }) => episode).map(([episode, own]) => ({
      id: episodeId(seriesId, season, episode),
      seriesId,
      season,
      episode,
      title: episodeTitleOf(own),
      plot: firstValue(own, ({ meta }) => meta?.plot),
      durationMs: firstValue(own, ({ meta }) => meta?.durationMs),
      stillUrl: firstValue(own, ({ logoUrl }) => logoUrl),
      variantCount: own.length,
    })),
  }));
}

/**
 * Tries in turn the latest played episode if it can be resumed, the first one after it not marked
 * since that viewing, the first unseen one, then the very first. With e2 played at time 2 and both
 * e2 and e3 marked at 3, e4 is offered. Null is left for a series without episodes.
 */
export function nextEpisode(
  seasons: readonly Season[],
  progress: readonly PlaybackProgress[],
  marks: ReadonlyMap<string, number>,
): NextEpisode | null {
  const episodes = episodesOf(seasons);
  // Un-marking an episode rewinds it to 0 with a new time, which doesn't count as a viewing.
  const [latest] = progress
    .filter(({ positionMs }) => positionMs > 0)
    .sort((a, b) => b.updatedAt - a.updatedAt);
  // This is -1 when nothing was played or the episode played is no longer listed. current is then
  // undefined, and the choice falls to the first unseen episode.
  const place = episodes.findIndex(({ episode }) => episode.id === latest?.itemId);
  const current = episodes[place];
  if (current && latest && resumeOf(latest) && !isSeenSince(marks, latest)) return offer(current, true);

  // An episode marked longer ago is offered: a series may be watched again.
  const isAhead = ({ episode: { id } }: SeasonEpisode) =>
    latest && !isSeenSince(marks, { itemId: id, updatedAt: latest.updatedAt });
  const following = current && episodes.slice(place + 1).find(isAhead);
  const next = following ?? episodes.find(({ seen }) => !seen) ?? episodes[0];
  return next ? offer(next, false) : null;
}

/** null for a series that the user never began, or has seen whole. */
export function episodesLeft(seasons: readonly Season[]): number | null {
  const episodes = episodesOf(seasons);
  const isBegun = episodes.some(({ seen, resume }) => seen || resume !== null);
  const left = episodes.filter(({ seen }) => !seen).length;
  return isBegun && left > 0 ? left : null;
}

export function episodesLeftLine(left: number): string {
  return `Plus que ${counted(left, 'épisode')}`;
}

/**
 * every() is true of an empty list, so the length check keeps an empty season from passing as
 * seen.
 */
export function seasonSeen({ episodes }: Season): boolean {
  return episodes.length > 0 && episodes.every(({ seen }) => seen);
}

export function episodesOf<Item>(seasons: readonly Season<Item>[]): Item[] {
  return seasons.flatMap(({ episodes }) => episodes);
}

export function episodeTitleOf(variants: readonly EpisodeVariant[]): string | null {
  return firstValue(variants, ({ meta }) => meta?.episodeTitle);
}

/** "S1 · É4" */
export function episodeLabel({ season, episode }: { season: number; episode: number }): string {
  return `S${season} · É${episode}`;
}

function offer({ episode: { season, episode } }: SeasonEpisode, started: boolean): NextEpisode {
  return { season, episode, started };
}

/**
 * The sort compares numbers, so 10 comes after 9 whatever the order of the variants.
 */
function groupsByNumber(variants: readonly EpisodeVariant[], numberOf: (variant: EpisodeVariant) => number) {
  return [...groupBy(variants, numberOf)].sort(([a], [b]) => a - b);
}

/**
 * An empty text or a duration of 0 is passed over like a missing value, and the next variant is
 * tried.
 */
function firstValue<T>(
  variants: readonly EpisodeVariant[],
  read: (variant: EpisodeVariant) => T | null | undefined,
): T | null {
  return variants.map(read).find(Boolean) ?? null;
}
