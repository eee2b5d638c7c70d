/*
 * Supplies the localize context with a hook that translates for the browse surface. The hook is
 * defined at module level, so the context value stays the same between renders.
 */
import type { ReactNode } from 'react';
import type { DisplayTextKind } from '@/core/cloud';
import { LocalizeContext, type LocalizeOptions } from './localize-context';
import { useFrench } from './useFrench';

export function FrenchProvider({ children }: { children: ReactNode }) {
  return <LocalizeContext value={useBrowseFrench}>{children}</LocalizeContext>;
}

function useBrowseFrench(text: string | null | undefined, kind: DisplayTextKind, options: LocalizeOptions) {
  return useFrench(text, kind, 'browse', options);
}
