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
      let isAsked = false;
      const ask = async () => {
        if (!text || isAsked || frenchText.peek(text) || !needsTranslation(text, kind, preferred)) return;
        isAsked = true;
        await frenchText.request(text, { adult, kind });
        // A text that a working service left as it is would only cost another call.
        isAsked = frenchText.canTranslate();
        if (isWanted) onChange();
      };
      void ask();
      // Tabs stay mounted, so a text that got no translation asks again when the service can translate.
      const stopFollowing = frenchText.subscribe(() => void (frenchText.canTranslate() && ask()));
      return () => {
        isWanted = false;
        stopFollowing();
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
