/*
 * Feeds French phrases to `parseNaturalQuery`, with one table for each aspect of the result. Two
 * tables cover the bounds on length and year, along with the free text that is left. The next
 * checks mixed wishes with their keywords, then come wishes that the constraints cover in full,
 * and last the phrases that must set no constraint. All of them go through `parse`.
 */
import { expect, test } from 'vitest';
import { parseNaturalQuery } from './natural-query';

/**
 * The fixed year keeps the expected values from moving with the clock: "les nouveautés" starts at
 * 2026 - 2 = 2024.
 */
const parse = (text: string) => parseNaturalQuery(text, { currentYear: 2026 });

// Columns are the minimum, then the maximum. Strict bounds move a minute inwards: "moins de 2h" is
// 120 - 1 = 119 and "plus de 1h" is 60 + 1 = 61. Hours are read before minutes, so "90 min ou 2h"
// gives 120, and a stated number beats a word, so "court, 1h max" gives 60 rather than 89. "Entre
// 20h et 22h" opens no range because 20 is past the limit for a length; it becomes a harmless
// maximum of 20 * 60 = 1200.
test.each([
  ['1h30', null, 90],
  ['1 h 30 min', null, 90],
  ['environ 2h', null, 120],
  ['2h maximum', null, 120],
  ['pas plus d’une heure et quart', null, 75],
  ['deux heures et demie', null, 150],
  ['moins d’une heure trente', null, 89],
  ['qui dure moins de 2h', null, 119],
  ['en moins de 90 min', null, 89],
  ['au moins 2h', 120, null],
  ['100 minutes ou plus', 100, null],
  ['plus de 1h et jusqu’à 2h', 61, 120],
  ['90 min ou 2h', null, 120],
  ['pas trop long', null, 110],
  ['un long film', 131, null],
  ['un court métrage', null, 89],
  ['court, 1h max', null, 60],
  ['un long métrage', null, null],
  ['pas très long', null, 110],
  ['une série pas longue', null, 110],
  ['un film long ce soir', 131, null],
  ['entre 1h30 et 2h', 90, 120],
  ['un film qui dure entre 90 et 120 minutes', 90, 120],
  ['entre une et deux heures', 60, 120],
  ['entre deux et trois heures', 120, 180],
  ['un film de 1h30 à 2h', 90, 120],
  ['de 90 à 120 minutes', 90, 120],
  ['un film plus long que 2h', 121, null],
  ['pas plus long qu’1h30', null, 90],
  ['un très long film', 131, null],
  ['un bon film court', null, 89],
  ['un film entre 20h et 22h', null, 1200],
])('"%s" lasts from %s to %s minutes, and leaves no free text', (text, minDurationMin, maxDurationMin) => {
  // Only the named fields are compared, so a row with "film" may set a kind as well without
  // listing it.
  expect(parse(text)).toMatchObject({ constraints: { minDurationMin, maxDurationMin }, semanticText: '' });
});

// "Après 2015 et avant 2020" excludes both years and gives 2016 to 2019. Words for "new" set a
// start only if no year was read and nobody is named: "les derniers films de 2010" stays at 2010,
// and "récent" keeps its own 2021. In "les dernières comédies" the word "dernières" is dropped
// from the text, as the constraints say everything; "françaises" is a subject of its own, so there
// the text keeps both.
test.each([
  ['un film de 1995', 1995, 1995, ''],
  ['1917', null, null, '1917'],
  ['Blade Runner 2049', null, null, 'Blade Runner 2049'],
  ['spectre 2015', 2015, 2015, 'spectre'],
  ['Ça 2017', 2017, 2017, 'Ça'],
  ['annee 1995', 1990, 1999, ''],
  ['les années 20', 2020, 2029, ''],
  ['années 30', 1930, 1939, ''],
  ['les années 70 ou les 80', 1970, 1989, ''],
  ['les 80’s', 1980, 1989, ''],
  ['1960s', 1960, 1969, ''],
  ['entre 2010 et 2000', 2010, 2000, ''],
  ['un film récent des années 80', 1980, 1989, ''],
  ['récent', 2021, null, ''],
  ['après 2015 et avant 2020', 2016, 2019, ''],
  ['depuis 2015', 2015, null, ''],
  ['avant l’an 2000', null, 1999, ''],
  ['jusqu’à l’an 2000', null, 2000, ''],
  ['avant les années 80', null, 1979, ''],
  ['après les années 70 et 80', 1990, null, ''],
  ['depuis les 90’s', 1990, null, ''],
  ['jusqu’aux années 70', null, 1979, ''],
  ['jusqu’en 1990', null, 1990, ''],
  ['à partir de 2010', 2010, null, ''],
  ['à partir des années 80', 1980, null, ''],
  ['entre les années 70 et 90', 1970, 1999, ''],
  ['un film de la fin des années 90', 1990, 1999, ''],
  ['vieux classiques', null, 1989, 'classiques'],
  ['un film de 1990 s’il te plaît', 1990, 1990, ''],
  ['les nouveautés', 2024, null, ''],
  ['un nouveau film pour ce soir', 2024, null, ''],
  ['les dernières comédies', 2024, null, 'comédies'],
  ['les derniers films de 2010', 2010, 2010, ''],
  ['un nouveau film récent', 2021, null, ''],
  ['le dernier film de Dupontel', null, null, 'dernier de Dupontel'],
  ['un film pas trop nouveau', null, null, ''],
  ['je veux voir à nouveau un western', null, null, 'western'],
  ['je veux voir de nouveau un western', null, null, 'western'],
  ['quelles sont les nouveautés de la semaine ?', 2024, null, 'quelles sont les nouveautés de la semaine'],
  ['les dernières comédies françaises', 2024, null, 'dernières comédies françaises'],
  ['années 80 s’il vous plaît', 1980, 1989, ''],
])('"%s" spans %s to %s', (text, yearFrom, yearTo, semanticText) => {
  expect(parse(text)).toMatchObject({ constraints: { yearFrom, yearTo }, semanticText });
});

// Genre and audience words set a constraint and also stay in the text, unlike kinds, languages and
// lengths. A refused genre goes from both, but "pourquoi pas une comédie" and "y a pas une
// comédie" are wishes, not refusals. Lists follow the order of mention, without repeats: "vff" and
// "en français" give a single "fr". "Film anglais" sets no language, because the pattern needs
// "en" or "version" before the word.
test.each([
  [
    'un film des années 80 de moins de 2h',
    { kinds: ['movie'], yearFrom: 1980, yearTo: 1989, maxDurationMin: 119 },
    '',
    [],
  ],
  [
    'je veux voir une comédie de moins de 1h30 pour les enfants',
    { maxDurationMin: 89, genres: [{ label: 'Comédie' }], audience: 'kids' },
    'comédie pour les enfants',
    ['comédie', 'enfants'],
  ],
  ['un bon thriller récent', { yearFrom: 2021, genres: [{ label: 'Thriller' }] }, 'thriller', ['thriller']],
  ['un long thriller', { minDurationMin: 131, genres: [{ label: 'Thriller' }] }, 'thriller', ['thriller']],
  ['un film d’horreur', { kinds: ['movie'], genres: [{ label: 'Horreur' }] }, 'horreur', ['horreur']],
  ['quelque chose de drôle en VF', { languages: ['fr'] }, 'drôle', ['drôle']],
  ['en version japonaise ou vff ou en français', { languages: ['ja', 'fr'] }, '', []],
  ['film anglais', { languages: [] }, 'anglais', ['anglais']],
  ['en direct ou une mini-série', { kinds: ['channel', 'series'] }, '', []],
  [
    'Western ou comédies musicales en famille ce soir',
    { genres: [{ label: 'Western' }, { label: 'Comédie' }, { label: 'Musical' }], audience: 'family' },
    'Western ou comédies musicales en famille',
    ['western', 'comédies musicales', 'famille'],
  ],
  ['un film pour ce soir, mais pas d’horreur ?', { kinds: ['movie'], genres: [] }, '', []],
  ['un film, pas un film de guerre ou de science-fiction', { kinds: ['movie'], genres: [] }, '', []],
  ['pas d’horreur, western plutôt', { genres: [{ label: 'Western' }] }, 'western plutôt', ['western plutôt']],
  ['une comédie sans romance ni guerre', { genres: [{ label: 'Comédie' }] }, 'comédie', ['comédie']],
  ['Un film ce soir, pas un drame ?', { kinds: ['movie'], genres: [] }, '', []],
  ['y a pas une comédie ce soir', { genres: [{ label: 'Comédie' }] }, 'pas une comédie', ['comédie']],
  [
    'tu me trouverais pas un polar, s’il te plaît ?',
    { genres: [{ label: 'Policier' }] },
    'trouverais pas un polar',
    ['trouverais', 'polar'],
  ],
  [
    'il n’y a pas de western, ce soir ?',
    { genres: [{ label: 'Western' }] },
    'il n’y a pas de western',
    ['western'],
  ],
  [
    'pourquoi pas une comédie',
    { genres: [{ label: 'Comédie' }] },
    'pourquoi pas une comédie',
    ['pourquoi', 'comédie'],
  ],
  [
    'un film d’horreur pas trop gore',
    { genres: [{ label: 'Horreur' }] },
    'horreur pas trop gore',
    ['horreur', 'gore'],
  ],
])('reads "%s"', (text, constraints, semanticText, keywords) => {
  // Genres are matched by label alone although they carry more, but array lengths must agree, so
  // an empty list means that no genre was read.
  expect(parse(text)).toMatchObject({ constraints, semanticText, keywords, hasConstraints: true });
});

// True needs at least one constraint and, once genres, audience and praise are taken, nothing but
// words that say nothing. "Humour noir" remains in the third row, and "Titanic" sets no constraint
// at all. "Nous" says nothing, whereas "Elle" may be a title.
test.each([
  ['un western des années 60', true],
  ['une longue comédie musicale pour toute la famille', true],
  ['un thriller court avec de l’humour noir', false],
  ['j’aimerais voir un bon western', true],
  ['les dernières comédies sorties', true],
  ['le nouveau film', true],
  ['de nouvelles séries', true],
  ['Titanic', false],
  ['le film Elle', false],
  ['un film pour nous', true],
])('"%s" asks for a kind of film and nothing else: %s', (text, isConstraintsOnly) => {
  expect(parse(text)).toMatchObject({ isConstraintsOnly });
});

// Titles and idioms must survive words that look like constraints: "Dernier" sets no year beside
// "Métro", and "longue" before "journée" is not a length. Text made of weak words, such as "tout
// le long", is blanked only when a constraint exists, so it stays here. "De la" has no meaningful
// word, and the trimming then ends in `slice(-1, 0)`, which is empty.
test.each([
  ['', ''],
  ['de la', ''],
  ['l’amour ouf', 'amour ouf'],
  ['Le Dernier Métro', 'Dernier Métro'],
  ['j’ai envie de voir Le Temps de l’amour', 'Temps de l’amour'],
  ['tout le long', 'tout le long'],
  ['pas trop court', 'pas trop court'],
  ['pas très récent', 'pas très récent'],
  ['Quelque chose de léger après une longue journée', 'léger après une longue journée'],
  ['Canal+ VOSTFR', 'Canal+ VOSTFR'],
  ['pas de comédie romantique', ''],
  ['Que regarder ce soir ? Pas d’horreur.', 'regarder'],
  ['je pourrais pas voir un drame', 'pourrais'],
  ['Je n’ai pas envie d’un film d’horreur, de guerre ou de science-fiction', ''],
  ['ni dessins animés ni comédies musicales', ''],
])('"%s" is only free text', (text, semanticText) => {
  // `hasConstraints` is false only if each list is empty and each bound null, so a refused "film
  // d’horreur" must not leave "film" behind as a kind.
  expect(parse(text)).toMatchObject({ semanticText, hasConstraints: false });
});
