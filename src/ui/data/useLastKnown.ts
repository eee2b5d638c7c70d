import { useState } from 'react';

/** `value`, or the last one that wasn't null: a closing sheet keeps its text while it slides away. */
export function useLastKnown<Value>(value: Value | null): Value | null {
  const [last, setLast] = useState(value);
  if (value !== null && value !== last) setLast(value);
  return value ?? last;
}
