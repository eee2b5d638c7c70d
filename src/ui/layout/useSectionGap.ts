import { rhythm } from '@/ui/tokens/metrics';
import { useScreenLayout } from './ScreenLayout';

const SECTION_GAP_COMPACT = 24;

/** The room above a section of a page. */
export function useSectionGap(top: number = rhythm.section): number {
  return useScreenLayout().compact ? Math.min(top, SECTION_GAP_COMPACT) : top;
}
