import { useEffect, useState } from 'react';

/** True while visible and for `exitMs` after, so that what leaves can play its exit. */
export function usePresence(visible: boolean, exitMs: number): boolean {
  const [isHeld, setHeld] = useState(visible);
  if (visible && !isHeld) setHeld(true);

  useEffect(() => {
    if (visible || !isHeld) return;
    const timer = setTimeout(() => setHeld(false), exitMs);
    return () => clearTimeout(timer);
  }, [visible, isHeld, exitMs]);

  return visible || isHeld;
}
