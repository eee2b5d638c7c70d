/*
 * Checks the language guess with its exact figures, then on ordinary sentences, and the
 * neighbouring readers that spot placeholder texts and descriptive titles. The first table pins
 * the scoring arithmetic, so a change to a weight or to a word list shows there first.
 */
import { expect, test } from 'vitest';
import { isDescriptiveTitle } from './descriptive-title';
import { isPlaceholderText, usableText } from './placeholder-text';
import { programmeLanguage } from './programme-language';
import { detectTextLanguage } from './text-language';

test.each([
  ['a blank text', '  ', 'und', 0, 0],
  ['a word that four languages share', 'de', 'und', 0, 0],
  ['a tie', 'avec with', 'und', 0, 0],
  ['a word of one language', 'avec', 'fr', 1, 1],
  ['an elision and a shared letter', 'l’équipe', 'fr', 0.789, 2],
  ['a pattern, counted twice at most', 'king ring wing ping zing avec', 'en', 0.5, 1],
  ['a capital that has no plain lower case', 'BİĞ', 'tr', 1, 2],
  ['one Cyrillic letter', 'the д show', 'ru', 0.95, 3],
  ['Arabic before Cyrillic', 'д م', 'ar', 0.95, 3],
  ['kana among ideographs', '東京の', 'ja', 0.95, 3],
  ['the name of a built-in', 'constructor', 'und', 0, 0],
])('the guess for %s', (_, text, language, confidence, evidence) => {
  expect(detectTextLanguage(text)).toEqual({ language, confidence, evidence });
});

// Only the language is compared here, so weights can be tuned without touching these rows.
test.each([
  ['fr', 'Une jeune femme quitte son village pour la capitale, où elle découvre le théâtre.'],
  ['en', 'A young woman leaves her village for the capital, where she discovers acting.'],
  ['es', 'Una joven deja su pueblo por la capital, y allí descubre el teatro con pasión.'],
  ['de', 'Eine junge Frau verlässt ihr Dorf und entdeckt in der Hauptstadt das Theater.'],
  ['it', 'Una ragazza lascia il suo paese per la città, dove scopre la recitazione.'],
  ['pt', 'Uma jovem deixa a sua aldeia e não volta: na capital descobre a representação.'],
  ['pl', 'Młoda kobieta opuszcza wieś i jedzie do stolicy, gdzie odkrywa teatr.'],
  ['tr', 'Genç bir kadın köyünden ayrılıyor ve başkentte tiyatroyu keşfediyor.'],
])('a description in %s is recognised', (language, text) => {
  expect(detectTextLanguage(text).language).toBe(language);
});

// Counted as a word, the "es" of "16es" would give Spanish a whole vote, and "aller" would match
// the Turkish ending "ler". The last two rows make sure that a real "Es" and real Turkish plurals
// still count.
test.each([
  ['Coupe de France. 16es de finale. En direct.', 'und'],
  ['Coupe de France. 8e de finale. En direct.', 'und'],
  ['Ligue Europa. Quart de finale aller. En direct.', 'und'],
  ['Copa de Francia. Partido de ida. Es la 8ª vez.', 'es'],
  ['UEFA Kupası. Çeyrek final ilk maçı. Goller ve haberler.', 'tr'],
])('the language of a match told in "%s" is %s', (description, language) => {
  // The title is the same in each row, so the description alone makes the difference.
  expect(programmeLanguage({ title: 'PSG - OM', description })).toBe(language);
});

// A label with nothing after it is a placeholder, but the same label before a real sentence is
// not, nor is a sentence that merely opens with similar words.
test.each([
  ['Pas d’informations disponibles.', true],
  ['No description available', true],
  ['Sinopsis: Información no disponible…', true],
  ['SEM INFORMAÇÃO', true],
  ['N/A', true],
  ['- … -', true],
  ['Résumé : ', true],
  ['', true],
  ['Pas de chance', false],
  ['No information reached the island for years.', false],
  ['Synopsis : un homme revient.', false],
])('"%s" is a placeholder: %s', (text, expected) => {
  expect(isPlaceholderText(text)).toBe(expected);
});

test('a usable text is trimmed, anything else is null', () => {
  expect(['  Un film  ', '  ', 'TBA', null].map(usableText)).toEqual(['Un film', null, null, null]);
});

// "Live" has to stand as a word of its own: "Livestock" and "Olive" contain it and don't count.
test.each([
  ['Journal de 20h', true],
  ['Live: Ligue 1', true],
  ['MAÇ ÖZET', true],
  ['Livestock', false],
  ['Le journaliste', false],
  ['Olive et Tom', false],
])('"%s" is a descriptive title: %s', (title, expected) => {
  expect(isDescriptiveTitle(title)).toBe(expected);
});
