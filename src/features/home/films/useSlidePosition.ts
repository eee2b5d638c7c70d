import { useState } from 'react';

/**
 * The hero's position, which follows the shown title when a reload moves it. Listing a title changes the
 * user's taste and so the slides' order: another one would take its place under the finger.
 */
export function useSlidePosition(ids: readonly string[]): [number, (position: number) => void] {
  const [shown, setShown] = useState({ position: 0, id: ids[0] });
  const found = shown.id === undefined ? -1 : ids.indexOf(shown.id);
  const position = found >= 0 ? found : shown.position % Math.max(1, ids.length);
  const show = (target: number) => setShown({ position: target, id: ids[target] });
  if (position !== shown.position || ids[position] !== shown.id) show(position);
  return [position, show];
}
