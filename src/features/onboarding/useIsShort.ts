import { useScreenLayout } from '@/ui';

const SHORT_BELOW = 500;

/** A phone on its side: sizes that follow the width would push the step's button out of sight. */
export function useIsShort(): boolean {
  return useScreenLayout().height < SHORT_BELOW;
}
