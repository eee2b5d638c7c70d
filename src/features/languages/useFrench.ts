import { useEffect, useMemo, useReducer } from 'react';
import { useApp } from '@/state';
import { type DisplaySurface, type DisplayTextKind, frenchDisplay, needsTranslation } from './french-display';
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
  const [, redraw] = useReducer((draws: number) => draws + 1, 0);

  // Every saved preference brings a new list of the same codes.
  const codes = prefs.preferredLanguages.join(',');
  const preferred = useMemo(() => (codes ? codes.split(',') : []), [codes]);

  useEffect(() => frenchText?.subscribe(redraw), [frenchText]);

  useEffect(() => {
    if (!frenchText || !text || frenchText.peek(text) || !needsTranslation(text, kind, preferred)) return;
    let isWanted = true;
    void frenchText.request(text, { adult, kind }).then((translation) => {
      if (translation && isWanted) redraw();
    });
    return () => {
      isWanted = false;
    };
  }, [frenchText, text, kind, preferred, adult]);

  const translation = text ? frenchText?.peek(text) : null;
  const canTranslate = frenchText?.canTranslate() ?? false;
  return useMemo(
    () => frenchDisplay({ text, kind, surface, preferred, translation, canTranslate }).text,
    [text, kind, surface, preferred, translation, canTranslate],
  );
}
