import { clamp } from '@/core/base';

export const COUNT_UP_MS = 1400;

export function countAt(elapsedMs: number, target: number): number {
  const share = clamp(elapsedMs / COUNT_UP_MS, 0, 1);
  return share === 1 ? target : Math.floor(target * (1 - (1 - share) ** 3));
}
