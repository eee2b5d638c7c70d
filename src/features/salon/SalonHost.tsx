import { usePathname } from 'expo-router';
import { ScreenScope, usePlayerPresentation } from '@/state';
import { SalonScreen } from './SalonScreen';

/** The salon lies over the dock and the mini player, where no route can render. */
export function SalonHost() {
  const isOpen = useIsSalonOpen();
  const isUnderPlayer = usePlayerPresentation() === 'full';
  return (
    isOpen && (
      <ScreenScope isCovered={isUnderPlayer}>
        <SalonScreen />
      </ScreenScope>
    )
  );
}

export function useIsSalonOpen(): boolean {
  return usePathname() === '/salon';
}
