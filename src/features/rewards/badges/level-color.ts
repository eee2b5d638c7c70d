/*
 * Gives a badge level its colour, muted for level 0 and for any level outside the table.
 */
import { colors } from '@/ui';

const LEVEL_COLORS = [colors.muted, '#D08A4E', '#C3CBD6', '#FFC83D'];

export function levelColor(level: number): string {
  return LEVEL_COLORS[level] ?? colors.muted;
}
