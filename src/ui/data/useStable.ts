import { useState } from 'react';
import { keepUnchanged } from './keep-unchanged';

/** Reloaded data whose unchanged parts keep their identity, so that only what changed re-renders. */
export function useStable<Value>(value: Value): Value {
  const [kept, setKept] = useState({ value, stable: value });
  if (Object.is(kept.value, value)) return kept.stable;
  const stable = keepUnchanged(kept.stable, value);
  setKept({ value, stable });
  return stable;
}
