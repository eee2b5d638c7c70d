/*
 * Turns the watch log into a profile, then measures one channel against it. Viewings lose weight
 * with age and when they were short; their sum per category gives the taste, while those near the
 * present weekly slot are also kept as habits. The profile depends on the instant it was built
 * for, so it has to be rebuilt as time passes.
 */
import { DAY_MS, fold, MINUTE_MS } from '@/core/base';
import { WATCH_LOG_RETENTION_MS, type WatchLogRow } from '@/core/store';
import { slotMatch } from './time-slot';

const TASTE_HALF_LIFE_DAYS = 30;
// What was just watched is not a habit yet.
const HABIT_DELAY_MS = DAY_MS / 2;
const SAME_TASTE_SHARE = 0.8;
const CONVINCING_WEIGHT = 2;

export type WatchLogSample = Pick<WatchLogRow, 'channelId' | 'startedAt' | 'durationMs' | 'category'>;

/** Each from 0 to 1. */
export type Affinity = { taste: number; habit: number; channelHabit: number };

/** What the user watches, and what they watch at this time of the week. */
export type WatchProfile = {
  hasHistory: boolean;
  tasteByKey: Map<string, number>;
  tasteMax: number;
  habits: { channelId: string; key: string | null; weight: number }[];
};

/**
 * Folds the label so that logged and ranked categories meet under the same key.
 */
export function tasteKeyOf(label: string | null): string | null {
  return label ? fold(label) : null;
}

export function watchProfileOf(samples: readonly WatchLogSample[], now: number): WatchProfile {
  const history = samples.filter(
    ({ startedAt }) => startedAt <= now && now - startedAt <= WATCH_LOG_RETENTION_MS,
  );
  const tasteByKey = new Map<string, number>();
  const habits: WatchProfile['habits'] = [];
  for (const { channelId, startedAt, durationMs, category } of history) {
    const ageMs = now - startedAt;
    // Halves every 30 days: a two-minute viewing from 30 days ago weighs 0.5 * 0.6 = 0.3.
    const weight = 0.5 ** (ageMs / DAY_MS / TASTE_HALF_LIFE_DAYS) * durationFactor(durationMs);
    const key = tasteKeyOf(category);
    if (key) tasteByKey.set(key, (tasteByKey.get(key) ?? 0) + weight);
    // A viewing under twelve hours old still adds to the taste above, but not to the habits.
    const slot = ageMs >= HABIT_DELAY_MS ? slotMatch(startedAt, now) : 0;
    if (slot > 0) habits.push({ channelId, key, weight: slot * weight });
  }
  return {
    hasHistory: history.length > 0,
    tasteByKey,
    tasteMax: Math.max(0, ...tasteByKey.values()),
    habits,
  };
}

/**
 * Taste is relative to the strongest category and damped while evidence is thin: a sum of 1
 * against a maximum of 4 gives 0.25 * 0.5 = 0.125. The test for a positive sum also avoids
 * dividing by a zero maximum.
 */
export function affinityOf(profile: WatchProfile, channelId: string, key: string | null): Affinity {
  const tasteSum = key ? (profile.tasteByKey.get(key) ?? 0) : 0;
  let onChannel = 0;
  let elsewhere = 0;
  for (const habit of profile.habits) {
    if (habit.channelId === channelId) onChannel += habit.weight;
    else if (key && habit.key === key) elsewhere += habit.weight * SAME_TASTE_SHARE;
  }
  return {
    taste: tasteSum > 0 ? (tasteSum / profile.tasteMax) * saturated(tasteSum) : 0,
    habit: saturated(onChannel + elsewhere),
    channelHabit: saturated(onChannel),
  };
}

function saturated(weight: number): number {
  return Math.min(1, weight / CONVINCING_WEIGHT);
}

function durationFactor(durationMs: number | null): number {
  // An unknown duration counts as a full viewing.
  if (durationMs === null || durationMs >= 5 * MINUTE_MS) return 1;
  return durationMs < MINUTE_MS ? 0.2 : 0.6;
}
