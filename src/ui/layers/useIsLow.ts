import { useScreenLayout } from '@/ui/layout/ScreenLayout';

const MIN_STACKED_HEIGHT = 520;

/** In landscape, a sheet's contents stand side by side, or its buttons would be off screen. */
export function useIsLow(): boolean {
  return useScreenLayout().height < MIN_STACKED_HEIGHT;
}
