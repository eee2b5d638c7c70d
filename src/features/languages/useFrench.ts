import { useCallback, useMemo, useSyncExternalStore } from 'react';
import { type DisplaySurface, type DisplayTextKind, frenchDisplay, needsTranslation } from '@/core/cloud';
import { useApp } from '@/state';
import type { LocalizeOptions } from './localize-context';

/** The text to display: in French once a translation of a foreign text has come. */
export function useFrench(
  text: string | null | undefined,
  kind: DisplayTextKind,
  surface: DisplaySurface,
  options: LocalizeOptions = {},
): string | null {
  const { services, prefs } = useApp();
  const { frenchText } = services;
  const adult = options.adult === true;

  // Every saved preference brings a new list of the same codes.
  const codes = prefs.preferredLanguages.join(',');
  const preferred = useMemo(() => (codes ? codes.split(',') : []), [codes]);

  const followState = useCallback((onChange: () => void) => frenchText.subscribe(onChange), [frenchText]);
  const followTranslation = useCallback(
    (onChange: () => void) => {
      let isWanted = true;
      if (text && !frenchText.peek(text) && needsTranslation(text, kind, preferred)) {
        void frenchText.request(text, { adult, kind }).then(() => isWanted && onChange());
      }
      return () => {
        isWanted = false;
      };
    },
    [frenchText, text, kind, preferred, adult],
  );
  const canTranslate = useSyncExternalStore(followState, () => frenchText.canTranslate());
  const translation = useSyncExternalStore(followTranslation, () => (text ? frenchText.peek(text) : null));

  return useMemo(
    () => frenchDisplay({ text, kind, surface, preferred, translation, canTranslate }).text,
    [text, kind, surface, preferred, translation, canTranslate],
  );
}
