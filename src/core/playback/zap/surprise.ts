/*
 * Draws one channel by weighted chance. The ranking and the wishes become one list of weighted
 * candidates, which is then walked, taking each weight off a random share of the total until that
 * share drops below zero. The random source is passed in, so a fixed one gives a fixed draw.
 */
import { clamp, sumBy } from '@/core/base';

const MAX_RANKED = 30;
const RANK_DECAY = 0.88;
const WISH_BOOST = 3;
const UNRANKED_WISH_WEIGHT = 1.5;
/**
 * Just under 1, so that a `random` of 1 still lands on the last candidate.
 */
const HIGHEST_DRAW = 0.999999;

type SurpriseWish = { channelId: string; reason: string };

export type SurpriseDraw = SurpriseWish & { fromWish: boolean };

type SurpriseInput = {
  /** Best first. */
  ranked: readonly (SurpriseWish & { adult: boolean })[];
  wishes: readonly SurpriseWish[];
  exclude: ReadonlySet<string>;
  random: () => number;
};

/** Picks a channel at random, weighted towards the top of the ranking and towards what the user follows. */
export function pickSurprise(input: SurpriseInput): SurpriseDraw | null {
  const candidates = weigh(input);
  const total = sumBy(candidates, ({ weight }) => weight);
  let rest = clamp(input.random(), 0, HIGHEST_DRAW) * total;
  for (const { draw, weight } of candidates) {
    rest -= weight;
    if (rest < 0) return draw;
  }
  // Null without candidates; otherwise a net for rounding that leaves `rest` at zero or above.
  return candidates.at(-1)?.draw ?? null;
}

export function surpriseToast(name: string, reason: string): string {
  return `🎲 ${name} · ${reason}`;
}

function weigh({ ranked, wishes, exclude }: SurpriseInput): { draw: SurpriseDraw; weight: number }[] {
  const unusedWishes = new Map(wishes.map(({ channelId, reason }) => [channelId, reason]));
  const eligible = ranked.filter(({ channelId, adult }) => !adult && !exclude.has(channelId));

  const candidates = eligible.slice(0, MAX_RANKED).map(({ channelId, reason }, rank) => {
    // Read before the delete, which tells whether the channel was wished for and keeps it from
    // being added again below.
    const wishReason = unusedWishes.get(channelId);
    const fromWish = unusedWishes.delete(channelId);
    const weight = RANK_DECAY ** rank * (fromWish ? WISH_BOOST : 1);
    return { draw: { channelId, reason: wishReason ?? reason, fromWish }, weight };
  });
  for (const [channelId, reason] of unusedWishes) {
    if (exclude.has(channelId)) continue;
    candidates.push({ draw: { channelId, reason, fromWish: true }, weight: UNRANKED_WISH_WEIGHT });
  }
  return candidates;
}
