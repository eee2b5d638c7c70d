/*
 * Hands a page's top and bottom insets down through context, with 18 and 48 where there is no
 * provider.
 */
import { createContext, type ReactNode, useContext, useMemo } from 'react';

/** What a scrolling page keeps clear above and below its content. */
export type ContentInsets = { top: number; bottom: number };

const InsetsContext = createContext<ContentInsets>({ top: 18, bottom: 48 });

export function ContentInsetsProvider({ value, children }: { value: ContentInsets; children: ReactNode }) {
  const { top, bottom } = value;
  // Depends on the two numbers, so a new but equal `value` object doesn't re-render the consumers.
  const insets = useMemo(() => ({ top, bottom }), [top, bottom]);
  return <InsetsContext value={insets}>{children}</InsetsContext>;
}

export function useContentInsets(): ContentInsets {
  return useContext(InsetsContext);
}
