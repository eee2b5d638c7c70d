/*
 * Gives a channel for each place in the numbering, with no upper limit. The first places are read
 * from `LINEUP`, a table built once when the module loads; after its end, `lineupAt` works out a
 * channel from the place alone, so nothing is stored and a place keeps its channel from one call
 * to the next. Both ways end in `channel`, which derives the guide's identifier from the name and
 * the country.
 */
import type { Theme } from '@test/stand-ins/offer';
import { cycleThrough } from '@test/stand-ins/random';
import { CHANNEL_BRANDS, COUNTRIES } from '@test/stand-ins/words';
import { list } from './word-list';

/**
 * `name` is also a key: the day's matches and the great channels are found by comparing it
 * exactly, so a change of spelling cuts those links. `theme` chooses the grid and `group` only
 * labels the shelf, which is how France 5 can stand among the GÉNÉRALISTES with the programmes of
 * `discovery`.
 */
export type Channel = { name: string; country: string; group: string; theme: Theme; tvgId: string };

/** In the order of their numbers. The channels of the day's matches come early, for small samples to have them. */
const LINEUP: readonly Channel[] = [
  ...shelf('FR', 'GÉNÉRALISTES', 'general', 'TF1 | France 2 | France 3 | Canal+'),
  ...shelf('FR', 'GÉNÉRALISTES', 'discovery', 'France 5'),
  ...shelf('FR', 'GÉNÉRALISTES', 'general', 'M6 | Arte | TMC | W9 | TFX | TV5Monde'),
  ...shelf(
    'FR',
    'SPORT',
    'sport',
    `beIN Sports 1 | beIN Sports 2 | beIN Sports 3 | Canal+ Foot | Canal+ Sport | Canal+ Sport 360 | Ligue 1+
    DAZN 1 | RMC Sport 1 | L’Équipe | Eurosport 1 | Eurosport 2 | RMC Sport 2 | Infosport+ | Canal+ Live 1 | Canal+ Live 2 | Golf+`,
  ),
  ...shelf(
    'FR',
    'INFO',
    'news',
    'BFM TV | CNews | LCI | Franceinfo | France 24 | LCP | Euronews | BFM Business | i24 News',
  ),
  ...shelf(
    'FR',
    'CINÉMA',
    'cinema',
    `Canal+ Cinéma | Ciné+ Premier | Ciné+ Frisson | Ciné+ Émotion | Ciné+ Famiz | Ciné+ Classic | OCS
    TCM Cinéma | Paramount Channel | TF1 Séries Films | Action`,
  ),
  ...shelf(
    'FR',
    'SÉRIES',
    'series',
    'Canal+ Séries | Polar+ | Warner TV | Série Club | 13e Rue | Syfy | Novelas TV',
  ),
  ...shelf(
    'FR',
    'JEUNESSE',
    'kids',
    `Gulli | France 4 | Canal J | TiJi | Piwi+ | Canal+ Kids | Disney Channel | Boomerang | Cartoon Network
    Nickelodeon | Mangas`,
  ),
  ...shelf(
    'FR',
    'DÉCOUVERTE',
    'discovery',
    `Ushuaïa TV | Planète+ | Planète+ Aventure | RMC Découverte | National Geographic | Histoire TV
    Canal+ Docs | Science & Vie TV | Animaux | Trek`,
  ),
  ...shelf(
    'FR',
    'DIVERTISSEMENT',
    'general',
    '6ter | RMC Story | Paris Première | Téva | Comédie+ | RTL9 | AB1 | TV Breizh',
  ),
  ...shelf(
    'FR',
    'MUSIQUE',
    'music',
    'CStar | MTV | M6 Music | NRJ Hits | Trace Urban | Mezzo | Melody | RFM TV',
  ),
  ...shelf(
    'FR',
    'RÉGIONS',
    'general',
    `France 3 Bretagne | France 3 Alsace | France 3 Occitanie | France 3 Normandie | France 3 Corse
    France 3 Aquitaine`,
  ),
  ...shelf('FR', 'RELIGION', 'discovery', 'KTO'),
  ...shelf('BE', 'GÉNÉRALISTES', 'general', 'La Une | Tipik | RTL TVI'),
  ...shelf('CH', 'GÉNÉRALISTES', 'general', 'RTS 1 | RTS 2'),
  ...shelf('UK', 'GENERAL', 'general', 'BBC One | BBC Two | ITV 1 | Channel 4'),
  ...shelf('UK', 'NEWS', 'news', 'BBC News | Sky News'),
  ...shelf('UK', 'SPORT', 'sport', 'Sky Sports Main Event | TNT Sports 1'),
  ...shelf('ES', 'GENERAL', 'general', 'La 1 | Antena 3 | Telecinco'),
  ...shelf('DE', 'GENERAL', 'general', 'Das Erste | ZDF'),
  ...shelf('IT', 'GENERAL', 'general', 'Rai 1 | Canale 5'),
  ...shelf('FR', 'ADULTES XXX', 'adult', 'Velours XXX | Minuit Rose XXX | Boudoir XXX'),
];

const INVENTED_SHELVES: readonly (readonly [word: string, group: string, theme: Theme])[] = [
  ['Ciné', 'CINÉMA', 'cinema'],
  ['Sport', 'SPORT', 'sport'],
  ['Nature', 'DÉCOUVERTE', 'discovery'],
  ['Kids', 'JEUNESSE', 'kids'],
  ['Info', 'INFO', 'news'],
  ['Music', 'MUSIQUE', 'music'],
  ['Séries', 'SÉRIES', 'series'],
];

/** The well-known channels, then invented ones without end. */
export function lineupAt(index: number): Channel {
  const known = LINEUP[index];
  if (known) return known;
  const rank = index - LINEUP.length;
  const [word, group, theme] = cycleThrough(INVENTED_SHELVES, rank);
  // A round has as many channels as there are pairs of a brand and a word. Both move on by one at
  // each rank, so a round meets each pair once only while the number of brands is not a multiple
  // of the seven words. Names of the first round stay bare; the second round adds 2, the third 3.
  const round = Math.floor(rank / (CHANNEL_BRANDS.length * INVENTED_SHELVES.length));
  const name = `${cycleThrough(CHANNEL_BRANDS, rank)} ${word}${round > 0 ? ` ${round + 1}` : ''}`;
  return channel(round > 0 ? cycleThrough(COUNTRIES, rank) : 'FR', group, theme, name);
}

/**
 * Has to stay a function declaration, like `channel`: `LINEUP` calls it further up while the
 * module loads, and a constant would not be ready by then. Long lists break their lines without a
 * bar, so `list` must part names at a line break too.
 */
function shelf(country: string, group: string, theme: Theme, names: string): Channel[] {
  return list(names).map((name) => channel(country, group, theme, name));
}

function channel(country: string, group: string, theme: Theme, name: string): Channel {
  // NFD splits an accented letter into the letter and its mark, and the pattern then drops the
  // mark with the spaces and apostrophes, but keeps the plus sign: `Ciné+ Émotion` in FR becomes
  // `Cine+Emotion.fr`.
  const tvgId = `${name.normalize('NFD').replace(/[^\w+]/g, '')}.${country.toLowerCase()}`;
  return { name, country, group, theme, tvgId };
}
