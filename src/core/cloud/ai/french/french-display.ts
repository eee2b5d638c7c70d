/*
 * Decides what text to show when a catalogue text may be in a language the user doesn't prefer.
 * frenchDisplay tries the cases in order: text that needs no change, a translation at hand, a
 * translation still to come, then the fallback of the surface. needsTranslation applies the same
 * language and title tests without looking at the surface or the service. Nothing here translates
 * or keeps state.
 */
import { detectTextLanguage, isDescriptiveTitle, usableText } from '@/core/catalogue';
import type { TranslationKind } from '@/core/store';

export type DisplayTextKind = 'programmeTitle' | 'description' | 'plot';

/** "curated" is a hero banner, where no text is better than a foreign one. */
export type DisplaySurface = 'browse' | 'curated';

export type FrenchDisplayInput = {
  text: string | null | undefined;
  kind: DisplayTextKind;
  surface: DisplaySurface;
  preferred: readonly string[];
  translation: string | null | undefined;
  canTranslate: boolean;
};

export type FrenchDisplay = { text: string | null; translated: boolean; pending: boolean };

export function translationKindOf(kind: DisplayTextKind): TranslationKind {
  return kind === 'plot' ? 'work' : 'programme';
}

/**
 * The cheap list lookup comes first, so language detection runs only for users who prefer French.
 */
export function needsTranslation(text: string, kind: DisplayTextKind, preferred: readonly string[]): boolean {
  return preferred.includes('fr') && isTranslatable(text, kind) && isForeign(text, preferred);
}

export function frenchDisplay(input: FrenchDisplayInput): FrenchDisplay {
  const { kind, surface, preferred, translation, canTranslate } = input;
  const text = usableText(input.text);
  const asIs = { text, translated: false, pending: false };
  // With no preferred language nothing counts as foreign, so the text stays.
  if (!text || preferred.length === 0 || !isForeign(text, preferred)) return asIs;
  // A translation at hand wins even when canTranslate is false.
  if (translation) return { ...asIs, text: translation, translated: true };
  // Pending keeps the original text, even on a banner, until the translation replaces it.
  if (canTranslate && preferred.includes('fr') && isTranslatable(text, kind))
    return { ...asIs, pending: true };
  return surface === 'browse' ? asIs : { ...asIs, text: null };
}

/** A title that names a work stays as it is. */
function isTranslatable(text: string, kind: DisplayTextKind): boolean {
  return kind !== 'programmeTitle' || isDescriptiveTitle(text);
}

function isForeign(text: string, preferred: readonly string[]): boolean {
  const { language } = detectTextLanguage(text);
  // An undetermined language is not foreign, so such a text is neither hidden nor translated.
  return language !== 'und' && !preferred.includes(language);
}
