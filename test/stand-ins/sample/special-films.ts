/*
 * Builds a fixed list of films at load time, mixing sagas, which `saga` expands from one line of
 * titles into one film per part, with single films in English or Spanish. The order of the list
 * counts, since works.ts takes films from it by position. Each `genre` must begin with a name
 * found in `GENRES`, or making the film throws there.
 */
import { list } from './word-list';

/** A film that its genre's words don't give: part of a saga, or in another language. */
export type SpecialFilm = {
  title: string;
  genre: string;
  year: number;
  /** The parts of a saga share their director and cast. */
  saga?: string;
  foreign?: { prefix: string; audio: string; plot: string };
};

/**
 * Holds 25 films. `SPECIAL_STRIDE` in works.ts is 7, so a total that is a multiple of 7 would make
 * some films repeat and others never appear.
 */
export const SPECIAL_FILMS: readonly SpecialFilm[] = [
  ...saga(
    'Science-fiction',
    2016,
    'Astralis | Astralis 2 : L’Éveil | Astralis 3 : La Chute | Astralis 4 : Héritage',
  ),
  english(
    'The Glass Harbour',
    'Thriller',
    2024,
    'A harbour pilot finds a ship with no crew and a log that ends tomorrow. Nobody in town wants her to read the last page.',
  ),
  ...saga('Comédie', 2017, 'Les Bouchard | Les Bouchard 2 | Les Bouchard 3 : Tous au ski'),
  spanish(
    'La casa del viento',
    'Drame',
    2023,
    'Tras la muerte de su madre, una mujer vuelve al pueblo donde creció y descubre que la casa guarda un secreto de la familia.',
  ),
  ...saga('Action', 2012, 'Cobalt | Cobalt II | Cobalt III : Sans retour | Cobalt IV : Terminus'),
  english(
    'Northern Lights Motel',
    'Romance',
    2022,
    'Two strangers are snowed in at the last motel before the border, and each of them has a reason not to go home.',
  ),
  ...saga('Animation', 2018, 'Roudoudou | Roudoudou 2 : Le Grand Bain | Roudoudou 3 : Mission banquise'),
  spanish(
    'Los hijos del desierto',
    'Western',
    2019,
    'Dos hermanos cruzan el desierto con el oro de su padre, pero solo uno de ellos conoce el camino de vuelta.',
  ),
  ...saga(
    'Aventure',
    2009,
    'Les Chroniques d’Orval : La Source | Les Chroniques d’Orval : L’Exil | Les Chroniques d’Orval : Le Serment',
  ),
  english(
    'What the Woods Keep',
    'Horreur',
    2025,
    'A ranger follows a trail of lanterns into the forest, where the people who went missing are still waiting for the morning.',
  ),
  ...saga('Policier', 2014, 'Brigade fantôme | Brigade fantôme 2 | Brigade fantôme 3'),
];

function saga(genre: string, firstYear: number, titles: string): SpecialFilm[] {
  // The parts come three years apart: "Astralis", from 2016, gives 2016, 2019, 2022 and 2025. The
  // whole title text serves as the saga's key, so adding or rewording one part changes the
  // director and cast of all of them.
  return list(titles).map((title, part) => ({ title, genre, year: firstYear + 3 * part, saga: titles }));
}

function english(title: string, genre: string, year: number, plot: string): SpecialFilm {
  return { title, genre, year, foreign: { prefix: 'EN', audio: 'eng', plot } };
}

function spanish(title: string, genre: string, year: number, plot: string): SpecialFilm {
  return { title, genre, year, foreign: { prefix: 'ES', audio: 'spa', plot } };
}
