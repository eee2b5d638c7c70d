export const HIDDEN_SCORES_KEY = 'replay.hiddenScores';
export const HIDDEN_SCORES_LIMIT = 200;

/** The keys of the replayed matches whose score stays hidden, newest choice first. */
export function withScoreHidden(keys: readonly string[], key: string, hidden: boolean): string[] {
  const others = keys.filter((other) => other !== key);
  return hidden ? [key, ...others].slice(0, HIDDEN_SCORES_LIMIT) : others;
}
