import { useScreenLayout } from '@/ui';

const SHORT_BELOW = 700;

/** A small phone, or any phone held sideways: a step only fits there with a tighter layout. */
export function useIsShort(): boolean {
  return useScreenLayout().height < SHORT_BELOW;
}
