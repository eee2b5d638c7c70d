/*
 * Checks the translation of category text into distinct French labels, where one unrecognised
 * foreign piece makes the whole result null. "constructor" guards against a lookup that finds
 * inherited object properties.
 */
import { expect, test } from 'vitest';
import { frenchProgrammeCategory } from './programme-category';

test.each([
  [null, null],
  [' / ; | ', null],
  ['News / Weather', 'Info, Météo'],
  ['Sport, sports; SPORT|Deportes', 'Sport'],
  ['Reality-Show', 'Téléréalité'],
  ['Téléfilm, Comedy', 'Téléfilm, Comédie'],
  ['Théâtre / Jazz', 'Théâtre, Jazz'],
  ['Sport / Curling', 'Sport, Curling'],
  ['Comedy, Programas infantiles para niños', null],
  ['Piłka nożna', null],
  ['Pilka nozna', 'Football'],
  ['constructor', 'constructor'],
])('%j reads %j', (category, expected) => {
  expect(frenchProgrammeCategory(category)).toBe(expected);
});
