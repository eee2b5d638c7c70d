import { HOUR_MS } from '@/core/base';

export const HIDDEN_SCORES_KEY = 'replay.hiddenScores';
const HIDDEN_SCORES_LIMIT = 200;

const SAME_MATCH_WITHIN_MS = 3 * HOUR_MS;

/** Whether the replayed match with this key is among the hidden ones. */
export function isScoreHidden(keys: readonly string[], key: string): boolean {
  return keys.some((other) => isSameMatch(other, key));
}

/** The keys of the replayed matches whose score stays hidden, newest choice first. */
export function withScoreHidden(keys: readonly string[], key: string, hidden: boolean): string[] {
  const others = keys.filter((other) => !isSameMatch(other, key));
  return hidden ? [key, ...others].slice(0, HIDDEN_SCORES_LIMIT) : others;
}

/** A key ends with the median start of the match's channels, which moves when one's archive runs out. */
function isSameMatch(a: string, b: string): boolean {
  if (a === b) return true;
  const startAt = a.lastIndexOf('@') + 1;
  if (startAt === 0 || !b.startsWith(a.slice(0, startAt))) return false;
  return Math.abs(Number(a.slice(startAt)) - Number(b.slice(startAt))) < SAME_MATCH_WITHIN_MS;
}
