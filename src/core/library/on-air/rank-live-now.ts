/*
 * Ranks the channels on air for one user. The candidates are first cut to one per channel and rid
 * of the unreliable ones, then scored against a profile built from the watch log. Without any
 * usable history the score rests on popularity, freshness and reliability alone. The sorted list
 * is spread over taste categories before it is cut to the limit, so a channel pushed back for
 * variety can drop out of the result.
 */
import { type CategoryId, capitalise, clamp, compareFrench, MINUTE_MS } from '@/core/base';
import type { Program } from '@/core/store';
import { slotPhrase } from './time-slot';
import { watchCategory } from './watch-category';
import { type Affinity, affinityOf, tasteKeyOf, type WatchLogSample, watchProfileOf } from './watch-profile';

const MAX_PER_TASTE = 3;
const REASON_POPULAR = 'Populaire en ce moment';
const REASON_JUST_STARTED = 'Vient de commencer';

/**
 * Stands in for an unknown reliability in the score, so an untried channel ranks below a proven
 * one but well above a failing one.
 */
const DEFAULT_RELIABILITY = 0.7;
const MIN_RELIABILITY = 0.2;
const ENDING_SOON_MS = 5 * MINUTE_MS;
const JUST_STARTED_MIN = 10;
const RECENTLY_STARTED_MIN = 30;
const WORTH_A_REASON = 0.5;

export type LiveCandidate = {
  channelId: string;
  channelCategory: CategoryId;
  /**
   * A rank, not a quantity: the lower the number, the more popular the channel.
   */
  popularity: number;
  program: Program | null;
  reliability: number | null;
};

export type RankedLive<C> = { channelId: string; score: number; reason: string; candidate: C };

type RankingInput<C> = {
  candidates: readonly C[];
  samples: readonly WatchLogSample[];
  now: number;
  limit: number;
};

/** What is on air, best first for this user, each with the reason to show. */
export function rankLiveNow<C extends LiveCandidate>(input: RankingInput<C>): RankedLive<C>[] {
  const { now } = input;
  const profile = watchProfileOf(input.samples, now);
  // Overlaps are settled before the filter, and the popularity scale below is built from what is
  // left, so dropped channels do not stretch it.
  const candidates = onePerChannel(input.candidates).filter(
    ({ reliability }) => reliability === null || reliability >= MIN_RELIABILITY,
  );
  const popularities = candidates.map(({ popularity }) => popularity).sort((a, b) => a - b);

  const scored = candidates.map((candidate) => {
    const { channelId, program } = candidate;
    const label = watchCategory(program?.category ?? null, candidate.channelCategory);
    const key = tasteKeyOf(label);
    const affinity = affinityOf(profile, channelId, key);
    // Position in the sorted ranks, from 1 downwards. Ranks 1, 4, 4, 9 give 1, 0.75, 0.75, 0.25:
    // equal ranks share a value because indexOf finds the first.
    const popularity = 1 - popularities.indexOf(candidate.popularity) / popularities.length;
    const score = scoreOf(candidate, profile.hasHistory ? affinity : null, popularity, now);
    return { key, entry: { channelId, score, reason: reasonFor(label, affinity, program, now), candidate } };
  });
  scored.sort(({ entry: a }, { entry: b }) => b.score - a.score || byPopularity(a.candidate, b.candidate));
  return withVariety(scored).slice(0, input.limit);
}

/** Of overlapping programmes, the one that started last. */
function onePerChannel<C extends LiveCandidate>(candidates: readonly C[]): C[] {
  const kept = new Map<string, C>();
  const startOf = ({ program }: C) => program?.start ?? 0;
  for (const candidate of candidates) {
    const earlier = kept.get(candidate.channelId);
    // A candidate without a programme counts as started at 0, so one with a programme replaces it.
    // On equal starts the earlier candidate stays.
    if (!earlier || startOf(candidate) > startOf(earlier)) kept.set(candidate.channelId, candidate);
  }
  return [...kept.values()];
}

function scoreOf(
  candidate: LiveCandidate,
  affinity: Affinity | null,
  popularity: number,
  now: number,
): number {
  const { program } = candidate;
  const reliability = candidate.reliability ?? DEFAULT_RELIABILITY;
  const freshness = program ? freshnessOf(program, now) : 0;
  // Both sets of weights add up to 1, and their inputs lie between 0 and 1, which keeps the two
  // formulas on one scale.
  const score = affinity
    ? 0.35 * affinity.taste + 0.25 * affinity.habit + 0.15 * freshness + 0.15 * reliability + 0.1 * popularity
    : 0.45 * popularity + 0.3 * freshness + 0.25 * reliability;
  // Halved rather than excluded, so a programme about to end can still fill a short list.
  return program && program.end - now < ENDING_SOON_MS ? score / 2 : score;
}

function freshnessOf(program: Program, now: number): number {
  // Full up to 10 minutes in, then falling evenly to nothing at 30: 20 minutes in gives (30 - 20)
  // / 20 = 0.5.
  const left = (RECENTLY_STARTED_MIN - minutesInto(program, now)) / (RECENTLY_STARTED_MIN - JUST_STARTED_MIN);
  return clamp(left, 0, 1);
}

function reasonFor(label: string | null, affinity: Affinity, program: Program | null, now: number): string {
  if (label && affinity.taste >= WORTH_A_REASON) {
    const when = affinity.habit >= WORTH_A_REASON ? slotPhrase(now) : 'souvent';
    return `${capitalise(label)} — vous en regardez ${when}`;
  }
  if (affinity.channelHabit >= WORTH_A_REASON) return `Vous la regardez ${slotPhrase(now)}`;
  if (!program) return REASON_POPULAR;
  // Rounded before comparing, so 10.4 minutes still reads as just started and 29.6 already falls
  // back to popularity.
  const minutes = Math.round(minutesInto(program, now));
  if (minutes <= JUST_STARTED_MIN) return REASON_JUST_STARTED;
  return minutes < RECENTLY_STARTED_MIN ? `Commencé il y a ${minutes} min` : REASON_POPULAR;
}

function minutesInto({ start }: Program, now: number): number {
  return Math.max(0, now - start) / MINUTE_MS;
}

function byPopularity(a: LiveCandidate, b: LiveCandidate): number {
  return a.popularity - b.popularity || compareFrench(a.channelId, b.channelId);
}

/** Once a taste category has used its quota, its other channels move to the end. */
function withVariety<T>(ranked: readonly { key: string | null; entry: T }[]): T[] {
  const picksByKey = new Map<string, number>();
  const picks: T[] = [];
  const overflow: T[] = [];
  for (const { key, entry } of ranked) {
    // Entries without a key are not counted and so never overflow.
    const count = key ? (picksByKey.get(key) ?? 0) : 0;
    if (key) picksByKey.set(key, count + 1);
    (count < MAX_PER_TASTE ? picks : overflow).push(entry);
  }
  return picks.concat(overflow);
}
