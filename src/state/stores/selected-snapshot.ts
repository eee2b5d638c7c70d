/** Reads a slice of a store, and keeps the slice's identity for as long as `equal` sees no change. */
export function selectedSnapshot<State, Slice>(
  getState: () => State,
  select: (state: State) => Slice,
  equal: (kept: Slice, next: Slice) => boolean = Object.is,
): () => Slice {
  let kept: { state: State; slice: Slice } | null = null;
  return () => {
    const state = getState();
    if (kept && kept.state === state) return kept.slice;
    const slice = select(state);
    kept = { state, slice: kept && equal(kept.slice, slice) ? kept.slice : slice };
    return kept.slice;
  };
}
