import { createContext, type ReactNode, useContext, useState } from 'react';
import { AppContextSlot, useApp } from './app-context';

const CoveredContext = createContext(false);

/**
 * Wraps one screen. While that screen is covered it keeps the app context it last saw, so it neither
 * re-renders nor reloads, and its clocks stop. It catches up in one step when it returns.
 */
export function ScreenScope({ isCovered, children }: { isCovered: boolean; children: ReactNode }) {
  const app = useApp();
  const [lastSeen, setLastSeen] = useState(app);
  if (!isCovered && lastSeen !== app) setLastSeen(app);

  return (
    <CoveredContext value={isCovered}>
      <AppContextSlot value={isCovered ? lastSeen : app}>{children}</AppContextSlot>
    </CoveredContext>
  );
}

/** Always false outside a screen, as in the dock and the overlays. */
export function useIsCovered(): boolean {
  return useContext(CoveredContext);
}
