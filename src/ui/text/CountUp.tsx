/*
 * Shows a count that runs towards `value` frame by frame until `COUNT_UP_MS` has passed. A new
 * value restarts the clock. Under reduced motion the value appears directly and no frame is
 * requested.
 */
import { useEffect, useState } from 'react';
import { useMotion } from '@/ui/motion/useMotion';
import { COUNT_UP_MS, countAt } from './count-at';
import { formatCount } from './format';
import { Text, type TextProps } from './Text';
import { tabular } from './text-styles';

export function CountUp({ value, style }: { value: number; style?: TextProps['style'] }) {
  const { reduced } = useMotion();
  // New digits need a new layout, which the animation thread can't do, so this one text re-renders.
  const [counted, setCounted] = useState(0);

  useEffect(() => {
    if (reduced) return;
    const startedAt = Date.now();
    let frame = 0;
    const step = () => {
      // Progress comes from the clock, not from a count of frames, so slow frames don't prolong
      // the run. The time check follows the update, so the last step is computed at or past the
      // end.
      const elapsedMs = Date.now() - startedAt;
      setCounted(countAt(elapsedMs, value));
      if (elapsedMs < COUNT_UP_MS) frame = requestAnimationFrame(step);
    };
    step();
    return () => cancelAnimationFrame(frame);
  }, [value, reduced]);

  // The label holds the final number throughout, so a screen reader isn't given the steps in
  // between.
  return (
    <Text aria-label={formatCount(value)} style={[tabular, style]}>
      {formatCount(reduced ? value : counted)}
    </Text>
  );
}
