/*
 * Gathers everything that could be suggested for a mood, from the VOD lists and from what is on
 * air, as items of one shape. The lists load side by side, and each item's place in its list
 * becomes a rank that can be compared across lists of different lengths. A work found in several
 * lists is kept once, and showings of the same programme are merged. Scoring and filtering are
 * left to the code that receives the items.
 */
import { groupBy, type Logger, orNull } from '@/core/base';
import { categoryLabel } from '@/core/catalogue';
import { parseMatchup } from '@/core/clubs';
import type { DecoratedChannel, LibraryService, OnAirPick } from '@/core/library';
import type { Program } from '@/core/store';
import { type Poster, VOD_KINDS, type VodService } from '@/core/vod';
import type { Mood, MoodKind } from './moods';

/**
 * Only the first three genres of a mood get a list of their own, so the order of its genres
 * matters.
 */
const GENRES_LOADED = 3;
const WORKS_PER_GENRE = 30;
const WORKS_OF_ANY_GENRE = 60;
const ON_AIR_PICKS = 60;
const DESCRIPTION_CHARS = 400;

export type MoodItem = {
  key: string;
  kind: MoodKind;
  title: string;
  year: number | null;
  genres: readonly string[];
  plot: string | null;
  /** From 0 for the first of its list to 1 for the last. */
  rank: number;
  poster: Poster | null;
  channel: DecoratedChannel | null;
};

export type MoodSources = {
  vod: Pick<VodService, 'list'>;
  library: Pick<LibraryService, 'onAirForYou'>;
  logger?: Logger;
};

/** A list that fails to load adds nothing. */
export async function loadMoodItems({ vod, library, logger }: MoodSources, mood: Mood): Promise<MoodItem[]> {
  // The last query has no genre, so well rated works come in whatever the mood. With three genres,
  // each kind is asked for up to 3 × 30 + 60 = 150 works.
  const queries = [
    ...mood.genres.slice(0, GENRES_LOADED).map((genre) => ({ genre, limit: WORKS_PER_GENRE })),
    { limit: WORKS_OF_ANY_GENRE },
  ];
  // Functions rather than running promises, so that orNull starts each load and catches its
  // failure on its own.
  const loads = VOD_KINDS.filter((kind) => mood.kinds.includes(kind)).flatMap((kind) =>
    queries.map(
      (query) => async () => workItems(await vod.list(kind, { sort: 'rating', curated: true, ...query })),
    ),
  );
  if (mood.kinds.includes('channel')) {
    loads.push(async () => channelItems(await library.onAirForYou({ limit: ON_AIR_PICKS })));
  }

  const lists = await Promise.all(loads.map((load) => orNull(load, logger, 'mood_list_not_loaded')));
  const best = new Map<string, MoodItem>();
  for (const item of lists.flatMap((items) => items ?? [])) {
    const known = best.get(item.key);
    // The best place wins: a film at 0.6 in the general list and 0.2 in a genre list keeps 0.2. On
    // a tie the first one found stays.
    if (!known || item.rank < known.rank) best.set(item.key, item);
  }
  return [...best.values()];
}

function workItems(posters: readonly Poster[]): MoodItem[] {
  return posters.map((poster, index) => {
    const { kind, id, title, year, genres, plot } = poster;
    const rank = rankOf(index, posters.length);
    return { key: `${kind}:${id}`, kind, title, year, genres, plot, rank, poster, channel: null };
  });
}

/** What several channels show at once, such as a match, is one idea. */
function channelItems(picks: readonly OnAirPick[]): MoodItem[] {
  // Ranks are taken over all picks, before those without a programme drop out, so the others keep
  // their original place.
  const onAir = picks.flatMap(({ channel, program }, index) =>
    program ? [{ channel, program, rank: rankOf(index, picks.length) }] : [],
  );
  return [...groupBy(onAir, ({ program }) => showOf(program)).values()].flatMap((showings) => {
    // Not every channel's guide may say that it is sport.
    const genres = [...new Set(showings.flatMap(genresOf))].filter(Boolean);
    // The first showing stands for the group with its channel, title and rank, while the genres
    // come from all showings. An empty description becomes null.
    return showings.slice(0, 1).map(({ channel, program, rank }) => ({
      key: `channel:${channel.id}`,
      kind: 'channel' as const,
      title: program.title,
      year: null,
      genres,
      plot: program.description?.slice(0, DESCRIPTION_CHARS) || null,
      rank,
      poster: null,
      channel,
    }));
  });
}

/** Guides spell a match in several ways: "PSG / OM", "Ligue 1 : PSG - OM". */
function showOf({ title, category, start }: Program): string {
  const match = parseMatchup(title, category);
  // The start time is part of the key, so a repeat later in the day is a separate idea. Without a
  // recognised match, the titles must be equal.
  return `${start} ${match ? `${match.home.key} ${match.away.key}` : title}`;
}

function genresOf({ channel, program }: { channel: DecoratedChannel; program: Program }): string[] {
  // "Film, Horreur" becomes two genres, so each can match a wanted or an avoided one. The
  // channel's own category is added as one more.
  return [...(program.category?.split(', ') ?? []), categoryLabel(channel.category)];
}

function rankOf(index: number, count: number): number {
  // Five items get 0, 0.25, 0.5, 0.75 and 1. A single item gets 0, which also avoids dividing by
  // zero.
  return count > 1 ? index / (count - 1) : 0;
}
