/*
 * Builds the list of scenes that the salon shows in turn. Channels come from envie hits and from
 * what is on air; matches, stories and films each pass their own filter. Every kind is capped
 * before `takeTurns` interleaves them, and the result is cut to twelve. Nothing is kept between
 * calls: the time comes in as `now`, and the order of the inputs decides who gets the places.
 */
import { fold, HOUR_MS, isOnAir, type LiveMatch, MINUTE_MS, uniqueBy } from '@/core/base';
import type { InterestHit } from '@/core/interests';
import type { DecoratedChannel } from '@/core/library';
import { isRunning } from '@/core/sports';
import type { Poster } from '@/core/vod';
import {
  type ChannelScene,
  KICK_OFF_GRACE_MS,
  type SalonProgram,
  type SalonScene,
  type SalonStory,
} from './salon-scene';

const SALON_MAX_SCENES = 12;
export const SALON_REFRESH_MS = MINUTE_MS;

const MAX_CHANNEL_SCENES = 7;
const MAX_SCENES_OF_OTHER_KINDS = 3;
const MATCH_HORIZON_MS = 3 * HOUR_MS;
/**
 * Channels have two turns in each round of five. With every list full, the twelve places go to
 * five channels, three matches, two stories and two films.
 */
const TURNS = ['channel', 'match', 'news', 'channel', 'film'] as const;
/**
 * With no end time, the rotation never treats these scenes as over.
 */
const PLAIN_SCENE = { wanted: false, endsAt: null };

/**
 * Tested on folded text. A word must start the text or follow something other than a letter or
 * digit, so "118+" and "Maxxx" pass, but its end is open: "porn" also catches "porno". Keep it
 * without the `g` flag, with which `test` would remember its position from one call to the next.
 */
const ADULT_WORDS =
  /(?:^|[^a-z0-9])(?:porn|erotiq|erotic|libertin|xxx|hentai|nsfw|x rated|pour adulte|adults? only|18 ?\+)/;

type SalonChannel = Pick<DecoratedChannel, 'id' | 'name' | 'logoUrl' | 'adult' | 'category' | 'next'>;
type SalonHit = Pick<InterestHit, 'adult' | 'start' | 'end' | 'title' | 'reason'> & {
  channels: readonly SalonChannel[];
};
type SalonPick = { channel: SalonChannel; program: SalonProgram | null };

export type SalonInput<Story extends SalonStory> = {
  now: number;
  wanted: readonly SalonHit[];
  onAir: readonly SalonPick[];
  matches: readonly LiveMatch[];
  stories: readonly Story[];
  films: readonly Poster[];
};

/** A short, varied list without anything adult: the salon is on show for the whole room. */
export function buildSalonScenes<Story extends SalonStory>(input: SalonInput<Story>): SalonScene<Story>[] {
  const { now, wanted, onAir, matches, stories, films } = input;
  // Hits go first so that, for a channel present in both lists, the wanted scene is the one kept.
  // Filtering before duplicates are removed matters too: a hit that has ended must not displace
  // the same channel's current programme.
  const channels = [...wanted.flatMap(hitScene), ...onAir.flatMap(pickScene)].filter(
    ({ program }) => isOnAir(program, now) && !looksAdult(program.title, program.category),
  );
  return takeTurns<Story>({
    channel: uniqueBy(channels, ({ channel }) => channel.id).slice(0, MAX_CHANNEL_SCENES),
    match: firstFew(matchesToShow(matches, now)).map((match) => ({
      ...PLAIN_SCENE,
      id: `match:${match.id}`,
      kind: 'match',
      match,
    })),
    news: firstFew(storiesToShow(stories)).map((story) => ({
      ...PLAIN_SCENE,
      id: `news:${story.key}`,
      kind: 'news',
      story,
    })),
    film: firstFew(films.filter(canShowFilm)).map((poster) => ({
      ...PLAIN_SCENE,
      id: `film:${poster.kind}:${poster.id}`,
      kind: 'film',
      poster,
    })),
  });
}

export function looksAdult(...texts: (string | null)[]): boolean {
  return texts.some((text) => text !== null && ADULT_WORDS.test(fold(text)));
}

/**
 * Shows the hit on its first channel that isn't adult, or nowhere if there is none. A hit carries
 * no category, so its title alone is checked later.
 */
function hitScene({ channels, adult, title, start, end, reason }: SalonHit): ChannelScene[] {
  const channel = channels.find((candidate) => !isAdultChannel(candidate));
  return channel && !adult
    ? [{ ...channelScene(channel, { title, start, end, category: null }), wanted: true, reason }]
    : [];
}

function pickScene({ channel, program }: SalonPick): ChannelScene[] {
  return program && !isAdultChannel(channel) ? [channelScene(channel, program)] : [];
}

/**
 * The programme's start is part of the id, so the next programme on the same channel counts as a
 * new scene for the rotation. An adult `next` is blanked without losing the scene itself.
 */
function channelScene({ id, name, logoUrl, next }: SalonChannel, program: SalonProgram): ChannelScene {
  return {
    id: `channel:${id}:${program.start}`,
    kind: 'channel',
    wanted: false,
    endsAt: program.end,
    channel: { id, name, logoUrl },
    program,
    next: next && !looksAdult(next.title, next.category) ? next : null,
    reason: null,
  };
}

function isAdultChannel({ adult, category, name }: SalonChannel): boolean {
  return adult || category === 'adultes' || looksAdult(name);
}

/**
 * Running matches lead because only the first three are kept. An upcoming one counts from three
 * hours ahead until one minute after its planned start, both bounds included.
 */
function matchesToShow(matches: readonly LiveMatch[], now: number): LiveMatch[] {
  const isNear = ({ status, startsAt }: LiveMatch) =>
    status === 'upcoming' && startsAt >= now - KICK_OFF_GRACE_MS && startsAt - now <= MATCH_HORIZON_MS;
  return [...matches.filter(({ status }) => isRunning(status)), ...matches.filter(isNear)];
}

/**
 * One illustrated story is enough to drop all those without a picture; they appear only when no
 * story has one. Adult titles go first, so their pictures don't count.
 */
function storiesToShow<Story extends SalonStory>(stories: readonly Story[]): Story[] {
  const decent = stories.filter(({ title }) => !looksAdult(title));
  const illustrated = decent.filter(({ image }) => image);
  return illustrated.length > 0 ? illustrated : decent;
}

function canShowFilm({ backdropUrl, posterUrl, title, genres }: Poster): boolean {
  return Boolean(backdropUrl || posterUrl) && !looksAdult(title, ...genres);
}

function firstFew<T>(items: readonly T[]): T[] {
  return items.slice(0, MAX_SCENES_OF_OTHER_KINDS);
}

/** Empties the lists. A kind that has run out skips its turns. */
function takeTurns<Story extends SalonStory>(
  waiting: Record<SalonScene['kind'], SalonScene<Story>[]>,
): SalonScene<Story>[] {
  const scenes: SalonScene<Story>[] = [];
  // Each round takes at least one scene, so the loop ends. `shift` alters the arrays, which is
  // fine here because the caller builds new ones. Seven channels and three films give c c f, c c
  // f, c c f, c.
  while (TURNS.some((kind) => waiting[kind].length > 0)) {
    scenes.push(...TURNS.flatMap((kind) => waiting[kind].shift() ?? []));
  }
  return scenes.slice(0, SALON_MAX_SCENES);
}
