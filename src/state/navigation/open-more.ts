import { createContext, useContext } from 'react';

export const OpenMoreContext = createContext<(() => void) | null>(null);

/** The function that shows the More sheet; null outside the shell's content. */
export function useOpenMore(): (() => void) | null {
  return useContext(OpenMoreContext);
}
