import { createContext, useContext } from 'react';
import type { DisplayTextKind } from '@/core/cloud';

export type LocalizeOptions = { adult?: boolean };

/** A hook: a provider must provide the same one for its whole life. */
type UseDisplayText = (
  text: string | null | undefined,
  kind: DisplayTextKind,
  options: LocalizeOptions,
) => string | null;

export const LocalizeContext = createContext<UseDisplayText>(useAsIs);

/** The text to display, for components that must not depend on the app state. */
export function useLocalizedText(
  text: string | null | undefined,
  kind: DisplayTextKind,
  options: LocalizeOptions,
): string | null {
  const useDisplayText = useContext(LocalizeContext);
  return useDisplayText(text, kind, options);
}

function useAsIs(text: string | null | undefined): string | null {
  return text ?? null;
}
