/*
 * Works out from a rail's scroll metrics which ends it has reached and where a page turn lands.
 */
import { clamp } from '@/core/base';

export type RailMetrics = {
  offset: number;
  viewport: number;
  content: number;
  /** An item's width and the gap after it. */
  step: number;
  padding: number;
};

const EDGE_TOLERANCE = 4;

export function railEdges({ offset, viewport, content }: RailMetrics): { prev: boolean; next: boolean } {
  return { prev: offset > EDGE_TOLERANCE, next: offset + viewport < content - EDGE_TOLERANCE };
}

export function railPage(
  { offset, viewport, content, step, padding }: RailMetrics,
  direction: -1 | 1,
): number {
  const stepsInPage = Math.max(1, Math.floor((viewport - padding) / step));
  // Counts from the nearest item, so a rail at rest between two comes back into line: 790 / 262
  // rounds to 3.
  const target = (Math.round(offset / step) + direction * stepsInPage) * step;
  return clamp(target, 0, Math.max(0, content - viewport));
}
