/*
 * Checks what is left of a film or episode name once tags, language words and year are taken out,
 * and the grouping key made from it. Some tables hold names that must lose words and others hold
 * titles that must keep similar ones, so a change to the tag rules has to satisfy both sides.
 */
import { expect, test } from 'vitest';
import { audioLabel, parseEpisodeTitle, parseVodTitle } from './vod-title';

// A year is taken only if a title remains before it: "Ma - 2019" has one, while "FR - 1917" and
// "(1917)" keep the number as their title. Language words are taken from the end, and the last one
// wins: "Roma SPANISH ITALIAN" loses both and is Italian. "English" stands alone, so it stays a
// title.
test.each([
  [
    'FR | Inception (2020) MULTI 1080p',
    {
      title: 'Inception',
      key: 'inception',
      year: 2020,
      quality: 'FHD',
      audioVersion: 'MULTI',
      language: null,
    },
  ],
  ['Inception_2010_WEB-DL_H.264', { title: 'Inception', year: 2010 }],
  ['Inception.2010', { title: 'Inception', key: 'inception', year: 2010 }],
  ['Inception - (2010) FR', { title: 'Inception', key: 'inception', year: 2010 }],
  ['Le Parrain - ITALIAN', { title: 'Le Parrain', key: 'leparrain', language: 'it' }],
  ['Roma SPANISH ITALIAN', { title: 'Roma', language: 'it' }],
  ['FR - Brazil - 1985 MULTI 4K', { title: 'Brazil', key: 'brazil', year: 1985, quality: '4K' }],
  ['Ma - 2019', { title: 'Ma', year: 2019 }],
  ['FR - 1917', { title: '1917', year: null }],
  ['FR - 2012 VF', { title: '2012', year: null }],
  ['France - 2000 ans d’histoire', { title: '2000 ans d’histoire' }],
  ['English', { title: 'English', language: null }],
  ['(1917)', { title: '(1917)', year: null }],
  ['1080p', { title: '1080p' }],
  ['', { title: 'Sans nom' }],
  ['FR - Discovery (2017) MULTI 1080p', { title: 'Discovery', key: 'discovery', year: 2017 }],
  ['Inception BACKUP LOW VIP', { title: 'Inception', quality: 'SD' }],
  ['INCEPTION ᴺᴱᵂ FR', { title: 'Inception' }],
  ['PREMIERS SECOURS 1080p', { title: 'Premiers Secours', key: 'premierssecours' }],
  ['SUB ZERO SUB', { key: 'subzero' }],
  ['FR - THE LAST OF US (2023)', { title: 'The Last of Us', key: 'thelastofus', year: 2023 }],
  ['4K-FR - Dune (2021)', { title: 'Dune', key: 'dune', year: 2021, quality: '4K' }],
  ['4K | FR | Dune (2021)', { title: 'Dune', year: 2021, quality: '4K' }],
  ['||4K+|FR|| Dune', { title: 'Dune', quality: '4K' }],
  ['[UHD-EN] Dune', { title: 'Dune', quality: '4K' }],
  ['[4K] FR - Dune', { title: 'Dune', quality: '4K' }],
  ['FHD-FR-Dune', { title: 'Dune', quality: 'FHD' }],
  ['HD-X - Dune', { title: 'HD-X - Dune' }],
  ['INCEPTION (2010) US', { title: 'Inception', year: 2010 }],
  ['DE ROUILLE ET D’OS 1080p', { key: 'derouilleetdos' }],
  ['Inception BACK-UP sub', { key: 'inception' }],
  ['ᴺᴱᵂ INCEPTION', { key: 'inception' }],
  ['NEW YORK, UNITÉ SPÉCIALE NEW', { title: 'New York, Unité Spéciale' }],
  ['ORANGE IS THE NEW BLACK', { title: 'Orange Is the New Black' }],
  ['4K NEW INCEPTION', { title: 'Inception' }],
  ['Inception vip hq 60fps backup', { key: 'inception' }],
  ['[It] Il Padrino', { title: 'Il Padrino' }],
  ['ΩΣ... ΕΔΩ', { title: 'Ωσ... Εδω', key: 'ωσεδω' }],
])('reads "%s"', (name, expected) => {
  // Only the fields listed in a row are compared; the others may hold anything.
  expect(parseVodTitle(name)).toMatchObject(expected);
});

// Names wholly in capitals are recased, but Roman numerals, "FBI", "PSG" and "3D" stay as they
// are. "Le ROI Lion" already mixes cases and is left untouched.
test.each([
  ['LE ROI LION', 'Le Roi Lion'],
  ['IL Y A LONGTEMPS', 'Il y a Longtemps'],
  ['L’ÎLE D’OR', 'L’Île d’Or'],
  ['S.W.A.T', 'S.W.A.T'],
  ['S W A T', 'S W A T'],
  ['7 À 8', '7 à 8'],
  ['FBI: ROCKY III (PSG)', 'FBI: Rocky III (PSG)'],
  ['LE 5ÈME ÉLÉMENT 3D', 'Le 5ème Élément 3D'],
  ['AVATAR : LA VOIE DE L’EAU', 'Avatar : La Voie de l’Eau'],
  ['Le ROI Lion', 'Le ROI Lion'],
])('the film %s is shown as %s', (name, title) => {
  expect(parseVodTitle(name).title).toBe(title);
});

// Words such as "Low", "Sub" or "new" are dropped as tags in the first table, but belong to the
// title here.
test.each([
  'Au secours !',
  'Premiers secours',
  'High and Low',
  'The Back-up Plan',
  'Sub Zero',
  'Brave new world',
  'Alt Heidelberg',
  'Ça : Chapitre 2',
  'F3 : la course',
])('"%s" keeps all its words', (title) => {
  // The year and "VF" are added so that real tags are still removed around the title. The null
  // quality shows that "Low" was not read as one.
  expect(parseVodTitle(`${title} (2020) VF`)).toMatchObject({ title, year: 2020, quality: null });
});

test('an episode takes its title from before the marker and its tags from either side', () => {
  // The series title is read from "Dark 4K", which gives the quality but no audio version.
  // "VOSTFR" stands after the marker and is filled in from a reading of the whole name.
  expect(parseEpisodeTitle('Dark 4K S02E05 VOSTFR')).toEqual({
    title: 'Dark',
    key: 'dark',
    year: null,
    quality: '4K',
    audioVersion: 'VOSTFR',
    language: null,
    season: 2,
    episode: 5,
  });
  // Without an episode marker there is no result at all, not even a plain title.
  expect(parseEpisodeTitle('Dark')).toBeNull();
});

test('the badge of a version with several tracks says that French is one', () => {
  // Any version other than "MULTI" comes back unchanged.
  expect(['MULTI', 'VO'].map(audioLabel)).toEqual(['MULTI FR', 'VO']);
});
