export type Score<Value> = { value: Value; score: number };

/**
 * For each value, the probability that at least one of its signals is right. Values are in order of first
 * appearance.
 */
export function scoreSignals<Signal extends { weight: number }, Value>(
  signals: readonly Signal[],
  subjectOf: (signal: Signal) => Value,
): Score<Value>[] {
  const doubts = new Map<Value, number>();
  for (const signal of signals) {
    const value = subjectOf(signal);
    doubts.set(value, (doubts.get(value) ?? 1) * (1 - signal.weight));
  }
  const scores: Score<Value>[] = [];
  doubts.forEach((doubt, value) => {
    scores.push({ value, score: 1 - doubt });
  });
  return scores;
}

/** The best value, the earliest on a tie, and how clearly it beats the runner-up. */
export function pickWinner<Value>(
  scores: readonly Score<Value>[],
): { value: Value; confidence: number } | null {
  let best: Score<Value> | null = null;
  let runnerUp = 0;
  for (const candidate of scores) {
    if (!best || candidate.score > best.score) {
      runnerUp = best?.score ?? 0;
      best = candidate;
    } else if (candidate.score > runnerUp) {
      runnerUp = candidate.score;
    }
  }
  return best && { value: best.value, confidence: Math.round((best.score - runnerUp / 2) * 1000) / 1000 };
}
