const EGG_TAPS = 7;
const MAX_PAUSE_MS = 1500;

/** The taps of the current run, and the time of the last one. It starts with both at 0. */
export type EggState = { count: number; at: number };

export type EggTap = { state: EggState; fired: boolean };

export function tapEgg(state: EggState, at: number): EggTap {
  const count = at - state.at > MAX_PAUSE_MS ? 1 : state.count + 1;
  const fired = count >= EGG_TAPS;
  return { state: { count: fired ? 0 : count, at }, fired };
}
