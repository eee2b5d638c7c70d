import { clamp } from '@/core/base';

const MAX_GROWTH = 1.6;

type Row = { count: number; base: number; available: number; gap: number };

/** The width at which a few cards fill their row. They never shrink, and never grow out of shape. */
export function fillRowWidth({ count, base, available, gap }: Row): number {
  if (count <= 0) return base;
  const share = Math.floor((available - gap * (count - 1)) / count);
  return clamp(share, base, Math.floor(base * MAX_GROWTH));
}
