import { useState } from 'react';

/**
 * The value as it was when `key` last changed. It keeps a costly lookup from re-running after polls that
 * don't affect it.
 */
export function useKeyed<Value>(value: Value, key: string): Value {
  const [kept, setKept] = useState({ key, value });
  if (kept.key === key) return kept.value;
  setKept({ key, value });
  return value;
}
