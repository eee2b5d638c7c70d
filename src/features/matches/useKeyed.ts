import { useState } from 'react';

/** The value as it was when `key` last changed. It spares a costly lookup the polls that change nothing for it. */
export function useKeyed<Value>(value: Value, key: string): Value {
  const [kept, setKept] = useState({ key, value });
  if (kept.key === key) return kept.value;
  setKept({ key, value });
  return value;
}
