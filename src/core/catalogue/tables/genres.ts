/*
 * Lists French genre labels, each with the folded French and English words that point to it, and
 * keeps one further label, for adult content, apart from the rows. It is plain data, so matching
 * and splitting are left to whoever reads the rows.
 */
import type { WordRows } from './word-lists';

export const ADULT_GENRE = 'Adultes';

/**
 * Items are written folded: "comedie" and "epouvante" carry no accents, while labels keep theirs.
 * "romanti*" covers any word with that beginning, such as "romantique". The Animation row wraps
 * inside its template string, so "cartoon" follows a line break and spaces that a split on commas
 * alone would leave attached.
 */
export const GENRE_WORDS: WordRows<string> = [
  ['Action', 'action'],
  ['Aventure', 'adventure, aventure'],
  [
    'Animation',
    `anim, anime, animes, animation, dessin anime, dessins anime, dessin animes, dessins animes,
    cartoon, cartoons`,
  ],
  ['Comédie', 'comedy, comedys, comedie, comedies, sitcom, sitcoms, stand up, standup, humor, humour'],
  ['Policier', 'crime, crimes, policier, polar, polars, mystery, mystere'],
  ['Documentaire', 'docu, docus, documentary, documentaire, documentaires, biographic, biographics'],
  ['Drame', 'drama, drame, kdrama, k drama, soap, soaps'],
  ['Jeunesse', 'kid, kids, enfant, enfants, jeunesse, youth'],
  ['Famille', 'family, famille, familial, familiale, familiales, familiaux'],
  ['Fantastique', 'fantasy, fantastique'],
  ['Horreur', 'horror, horreur, paranormal, epouvante'],
  ['Histoire', 'history, historical, histoire, historique'],
  ['Musique', 'music, musique, musical'],
  ['Romance', 'romance, romances, romanti*'],
  ['Science-fiction', 'sci fi, science fiction, sf, sci'],
  ['Sport', 'sport, sports'],
  ['Thriller', 'thriller, thrillers, suspense'],
  ['Guerre', 'war, military, guerre'],
  ['Western', 'western'],
  ['Téléréalité', 'reality tv, realitytv, tele realite, telerealite'],
];
