import { isRecord } from '@/core/base';
import { BADGES, type BadgeDefinition } from './badge-table';
import type { RewardFacts } from './facts';

const LEVEL_NAMES = ['', 'bronze', 'argent', 'or'];
const MAX_NAMED_BADGES = 3;

export type BadgeStatus = Pick<BadgeDefinition, 'id' | 'emoji' | 'title' | 'hint'> & {
  /** 0 while not earned, then 1 to 3. */
  level: number;
  value: number;
  /** The threshold of the next level; null at the last one. */
  next: number | null;
  /** From 0 to 1 within the current step. */
  progress: number;
  progressText: string;
};

export type UnlockedBadge = Pick<BadgeStatus, 'id' | 'level' | 'emoji' | 'title'>;

/** The highest level announced, by badge id. Entries that this version doesn't know are kept as they are. */
export type BadgeLevels = Record<string, unknown>;

export function levelName(level: number): string {
  return LEVEL_NAMES[level] ?? '';
}

export function evaluateBadges(facts: RewardFacts): BadgeStatus[] {
  return BADGES.map((badge) => statusOf(badge, Math.max(0, Math.floor(facts[badge.value]))));
}

/** A level that falls and rises again is not new: the stored levels never go down. */
export function newlyUnlocked(
  storedValue: unknown,
  statuses: readonly UnlockedBadge[],
): { unlocked: UnlockedBadge[]; stored: BadgeLevels } {
  const stored = isRecord(storedValue) ? { ...storedValue } : {};
  const unlocked: UnlockedBadge[] = [];
  for (const { id, level, emoji, title } of statuses) {
    const announced = stored[id];
    if (level <= (typeof announced === 'number' ? announced : 0)) continue;
    unlocked.push({ id, level, emoji, title });
    stored[id] = level;
  }
  return { unlocked, stored };
}

export function unlockMessage(unlocked: readonly UnlockedBadge[]): string | null {
  const [first] = unlocked;
  if (!first) return null;
  if (unlocked.length === 1) return `🏆 Nouveau badge : ${nameOf(first)} (${levelName(first.level)})`;
  const head = `🏆 ${unlocked.length} nouveaux badges`;
  return unlocked.length > MAX_NAMED_BADGES ? `${head} !` : `${head} : ${unlocked.map(nameOf).join(', ')}`;
}

function statusOf({ id, emoji, title, hint, thresholds, unit }: BadgeDefinition, value: number): BadgeStatus {
  const level = thresholds.filter((threshold) => value >= threshold).length;
  const next = thresholds[level] ?? null;
  const base = thresholds[level - 1] ?? 0;
  const step =
    next === null
      ? { progress: 1, progressText: `${value} ${unit} · niveau or atteint` }
      : { progress: (value - base) / (next - base), progressText: `${value} / ${next} ${unit}` };
  return { id, emoji, title, hint, level, value, next, ...step };
}

function nameOf({ emoji, title }: UnlockedBadge): string {
  return `${emoji} ${title}`;
}
