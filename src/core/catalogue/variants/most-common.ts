/** The most frequent value that is present; the one seen first wins a tie. */
export function mostCommon<Value>(values: readonly (Value | null | undefined)[]): Value | null {
  if (values.length < 2) return values[0] ?? null;
  const counts = new Map<Value, number>();
  for (const value of values) {
    if (value !== null && value !== undefined) counts.set(value, (counts.get(value) ?? 0) + 1);
  }

  let winner: Value | null = null;
  let highest = 0;
  for (const [value, count] of counts) {
    if (count <= highest) continue;
    winner = value;
    highest = count;
  }
  return winner;
}
