/*
 * Makes up films and series from an index, with no stored catalogue: the same index gives the same
 * work each time. `filmAt` and `seriesAt` turn the index into a genre and a rank, find or compose
 * a title, and hand it to `create`, which seeds its dice with the title's hash and draws all the
 * other details from them. Special films go through `create` too, then have some of their details
 * replaced. A changed title therefore means a different work, and a changed order of draws alters
 * nearly every work.
 */
import type { Story } from '@test/stand-ins/offer';
import { cycleThrough, Dice, hashText } from '@test/stand-ins/random';
import { TITLE_PLACES } from '@test/stand-ins/words';
import { GENRES, type GenreWords } from './genres';
import { SPECIAL_FILMS, type SpecialFilm } from './special-films';
import { list } from './word-list';

const NEWEST_YEAR = 2026;
/** Every fifth film is a special one, while they last. */
const SPECIAL_EVERY = 5;
/** Keeps the parts of a saga apart. It has no common factor with the number of special films. */
const SPECIAL_STRIDE = 7;
/**
 * Actors have the person numbers from 0 and directors those from 140, so the two groups are drawn
 * from separate ranges.
 */
const PEOPLE_COUNT = 140;
const DIRECTOR_COUNT = 45;

const FIRST_NAMES =
  list(`Camille | Yanis | Inès | Hugo | Salomé | Malik | Zoé | Étienne | Aïcha | Bastien | Margaux | Idriss | Clémence
  Raphaël | Noémie | Samir | Hélène | Lucien | Maëlle | Théo | Fatou | Gaspard | Léonie`);
const LAST_NAMES =
  list(`Aubert | Morel | Garnier | Lemaire | Perrin | Fontaine | Marchal | Benali | Delcourt | Rivière | Diallo | Castel
  Vasseur | Le Goff | Navarro | Tessier | Roussel | Haddad | Beaumont | Carrel | Ferrand | Lacombe | Santini | Weber | Joubert | Keita
  Maréchal | Orsini | Prévost`);
const OPENINGS =
  list(`Un soir de novembre, | Contre l’avis de tous, | Du jour au lendemain, | À la veille de l’été, | Loin de tout,
  Presque par hasard, | Après des années d’attente,`);

/** A film or a series, apart from the way a provider lists it. */
export type Creation = Story & { genre: string; year: number; foreign?: SpecialFilm['foreign'] };

/** So that the assistant's own examples find something: a crime series of the nineties, short thrillers with black humour. */
const WISHED = new Map<string, Partial<Creation>>([
  ['PJ Marseille', { year: 1996 }],
  [
    'Sosie',
    {
      minutes: 82,
      plot: 'Un comptable sans histoire découvre que son sosie vit mieux que lui, et décide de prendre sa place. Un thriller court, à l’humour noir.',
    },
  ],
  [
    'Faux Témoin',
    {
      minutes: 86,
      plot: 'Pour plaire à une policière, un veilleur de nuit invente un crime. Le lendemain, tout est arrivé comme il l’a dit. De l’humour noir du début à la fin.',
    },
  ],
  [
    'La Voisine du 6e',
    {
      minutes: 79,
      plot: 'Une jeune avocate aide sa voisine à cacher un corps avant l’arrivée des invités. Un dîner presque parfait, servi avec beaucoup d’humour noir.',
    },
  ],
]);

/** The lower the index, the better the title, so that the first screens show the best. */
export function filmAt(index: number): Creation {
  // With one special film in five, index 4 takes the first, index 9 the second, and so on up to
  // index 124 for the 25th.
  const specialsBefore = Math.floor(index / SPECIAL_EVERY);
  const isSpecial = index % SPECIAL_EVERY === SPECIAL_EVERY - 1 && specialsBefore < SPECIAL_FILMS.length;
  if (isSpecial) return specialFilm(cycleThrough(SPECIAL_FILMS, specialsBefore * SPECIAL_STRIDE));
  // Takes out the special films already placed, so that ordinary films are numbered without gaps:
  // index 3 is place 3, index 4 is special, index 5 is place 4. Without this, some genre words
  // would be skipped.
  const place = index - Math.min(specialsBefore, SPECIAL_FILMS.length);
  const genre = cycleThrough(GENRES, place);
  const rank = Math.floor(place / GENRES.length);
  return create(genre, genre.films[rank] ?? composeTitle(genre, rank - genre.films.length), rank);
}

export function seriesAt(index: number): Creation {
  const genre = cycleThrough(GENRES, index);
  const rank = Math.floor(index / GENRES.length);
  // The ending also keeps a composed series from sharing a film's title, and with it the film's
  // seed and details.
  const title = genre.series[rank] ?? `${composeTitle(genre, rank - genre.series.length)}, la série`;
  // Half the rank makes series grow old more slowly than films down the list.
  const series = create(genre, title, rank / 2);
  return { ...series, minutes: ['Animation', 'Comédie'].includes(genre.name) ? 26 : 52 };
}

export function plotOf(genreName: string, dice: Dice): string {
  const { heroes, events, stakes } = genreNamed(genreName);
  const start = `${dice.chance(0.6) ? `${dice.pick(OPENINGS)} ` : ''}${dice.pick(heroes)} ${dice.pick(events)}`;
  return `${start.charAt(0).toUpperCase()}${start.slice(1)}. ${dice.pick(stakes)}`;
}

export function personAt(index: number): string {
  // There are 23 first names and 29 last names, with no common factor, so the pairs repeat only
  // after 667 people.
  return `${cycleThrough(FIRST_NAMES, index)} ${cycleThrough(LAST_NAMES, index)}`;
}

function specialFilm({ title, genre, year, saga, foreign }: SpecialFilm): Creation {
  const film = create(genreNamed(genre), title, 0);
  // A foreign film keeps the people drawn from its own title; the parts of a saga get theirs below
  // from the shared key.
  if (foreign) return { ...film, year, foreign, plot: foreign.plot, tagline: '' };
  return { ...film, year, ...peopleOf(new Dice(hashText(saga ?? title))) };
}

function create(genre: GenreWords, title: string, rank: number): Creation {
  const dice = new Dice(hashText(title));
  // Squaring the draw favours recent years, and the limit grows with the rank up to 55. At rank 3
  // the limit is 14, so a draw of 0.5 gives 0.25 × 14 = 3.5, an age of 3 and the year 2023.
  const age = Math.floor(dice.between(0, 1) ** 2 * Math.min(2 + rank * 4, 55));
  return {
    title,
    genre: dice.chance(0.6) ? `${genre.name}, ${dice.pick(genre.neighbours)}` : genre.name,
    year: NEWEST_YEAR - age,
    plot: plotOf(genre.name, dice),
    tagline: dice.pick(genre.taglines),
    rating: dice.chance(0.05) ? 0 : (dice.whole(12, 24) + dice.whole(12, 23)) / 10,
    minutes: dice.whole(...genre.minutes),
    ...peopleOf(dice),
    ...WISHED.get(title),
  };
}

function peopleOf(dice: Dice): Pick<Story, 'director' | 'cast'> {
  // The same person can be drawn twice and is then listed once, so a cast may have fewer than
  // three names.
  const cast = Array.from({ length: dice.whole(3, 6) }, () => personAt(dice.whole(0, PEOPLE_COUNT)));
  return { director: personAt(PEOPLE_COUNT + dice.whole(0, DIRECTOR_COUNT)), cast: [...new Set(cast)] };
}

/** Never the same for two ranks: the numbers of heads and tails have no common factor. */
function composeTitle({ heads, tails }: GenreWords, rank: number): string {
  const title = `${cycleThrough(heads, rank)} ${cycleThrough(tails, rank)}`;
  const round = Math.floor(rank / (heads.length * tails.length));
  if (round === 0) return title;
  // With ten places, rounds 1 to 10 would use each place once, and round 11 would begin "chapitre
  // 2".
  const chapter = Math.ceil(round / TITLE_PLACES.length);
  return `${title} : ${cycleThrough(TITLE_PLACES, round)}${chapter > 1 ? `, chapitre ${chapter}` : ''}`;
}

/** A work's genres begin with its own. */
function genreNamed(genres: string): GenreWords {
  const genre = GENRES.find(({ name }) => genres.startsWith(name));
  if (!genre) throw new Error(`No words for the genre "${genres}"`);
  return genre;
}
