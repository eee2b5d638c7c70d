/*
 * Checks which text a screen shows for a foreign description, and when a text calls for a French
 * translation. Both tables use one real English and one real French sentence, because the language
 * is detected from the text itself.
 */
import { expect, test } from 'vitest';
import { type FrenchDisplayInput, frenchDisplay, needsTranslation } from './french-display';

const ENGLISH = 'The story of a man who has lost his memory and the woman that is looking for him.';
const FRENCH = 'Un homme a perdu la mémoire et sa femme le cherche dans les rues de la ville.';

/**
 * English text on a banner, for a reader of French, with no translation and none to come. Each row
 * below overrides only the fields it is about.
 */
const foreignPlot: FrenchDisplayInput = {
  text: ENGLISH,
  kind: 'plot',
  surface: 'curated',
  preferred: ['fr'],
  translation: null,
  canTranslate: false,
};

test.each<[string, Partial<FrenchDisplayInput>, string | null]>([
  ['a banner shows no foreign text that will stay foreign', {}, null],
  ['a list shows it as it is', { surface: 'browse' }, ENGLISH],
  ['it shows while its translation is on its way', { canTranslate: true }, ENGLISH],
  ['the translation replaces it', { translation: FRENCH }, FRENCH],
  ['a preferred language is left alone', { preferred: ['fr', 'en'], translation: FRENCH }, ENGLISH],
  ['nothing is pending without French', { preferred: ['de'], canTranslate: true }, null],
  ['a placeholder is no text', { text: 'No description available', surface: 'browse' }, null],
])('%s', (_, input, text) => {
  expect(frenchDisplay({ ...foreignPlot, ...input }).text).toBe(text);
});

// Asking for German alone gives false, since French is the only language translated into.
test.each([
  [ENGLISH, ['fr'], true],
  [ENGLISH, ['de'], false],
  [ENGLISH, ['fr', 'en'], false],
  [FRENCH, ['fr'], false],
])('"%s" for %j needs a translation: %s', (text, preferred, expected) => {
  expect(needsTranslation(text, 'plot', preferred)).toBe(expected);
});
