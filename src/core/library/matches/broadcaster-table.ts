/**
 * Holds which broadcasters usually show each league in each viewer's language, for when a channel
 * has to be guessed from its name. Each entry pairs a label for display with the words to look
 * for, and the table lists entries by language and league id. The order within a list matters, as
 * the names are shown to the user in that order. Labels also serve as identity when the lists of
 * several languages are merged, so two broadcasters must not share one.
 */
export type Broadcaster = {
  label: string;
  /** Folded; each must begin a word of a channel's name. */
  words: readonly string[];
  /** Numbered channels that split the matches played at one time, differently each evening. */
  multiplex: boolean;
};

/**
 * These constants are built while the module loads, before the line that defines `broadcaster`.
 * That works because function declarations are hoisted; a `const` arrow function there would
 * throw.
 */
const AMAZON = broadcaster('Amazon', 'prime');
const BBC = broadcaster('BBC', 'bbc');
const BEIN = broadcaster('beIN Sports', 'bein sport');
const CANAL = broadcaster('Canal+', 'canal+');
const CANAL_11 = broadcaster('Canal 11', 'canal 11');
const CANAL_FOOT = broadcaster('Canal+ Foot', 'canal+ foot');
/**
 * Without `multiplex`, a name with the word "live" is refused for any entry whose first word is
 * "canal+", so "canal+ live 2" fits this entry and not plain Canal+.
 */
const CANAL_LIVE = { ...broadcaster('Canal+ Live', 'canal+ live'), multiplex: true };
const CANAL_SPORT = broadcaster('Canal+ Sport', 'canal+ sport');
const CBS = broadcaster('CBS', 'cbs');
const CBS_SPORTS = broadcaster('CBS Sports', 'cbs sport');
const DAZN = broadcaster('DAZN', 'dazn');
const ESPN = broadcaster('ESPN', 'espn');
const EUROSPORT = broadcaster('Eurosport', 'eurosport');
const FOX_SPORTS = broadcaster('Fox Sports', 'fox sport');
/**
 * The "2" accepts the word "2" but not "24", which keeps "france 24" out.
 */
const FRANCE_2 = broadcaster('France 2', 'france 2');
const FRANCE_3 = broadcaster('France 3', 'france 3');
const FRANCE_TV = broadcaster('France TV Sport', 'france tv');
const LALIGA_TV = broadcaster('LaLiga TV', 'laliga');
const LIGUE_1 = broadcaster('Ligue 1', 'ligue 1');
const LIGUE_1_PLUS = broadcaster('Ligue 1+', 'ligue 1+');
const LIGUE_2 = broadcaster('Ligue 2', 'ligue 2');
const M6 = broadcaster('M6', 'm6');
const MOVISTAR = broadcaster('Movistar', 'movistar');
/**
 * The words may stand apart in the name: "movistar liga de campeones" fits. Such a channel fits
 * the plain Movistar entry too.
 */
const MOVISTAR_CAMPEONES = broadcaster('Movistar Liga de Campeones', 'movistar campeones');
const NBC = broadcaster('NBC / Peacock', 'nbc');
const NBC_SPORTS = broadcaster('NBC Sports', 'nbc sport');
const PREMIER_SPORTS = broadcaster('Premier Sports', 'premier sport');
const PRIME_VIDEO = broadcaster('Prime Video', 'prime video');
const RMC_SPORT = broadcaster('RMC Sport', 'rmc sport');
/**
 * Has the same words as the next entry but another label, so a viewer of both German and English
 * gets the two side by side.
 */
const SKY_SPORT = broadcaster('Sky Sport', 'sky sport');
const SKY_SPORTS = broadcaster('Sky Sports', 'sky sport');
const SPORT_TV = broadcaster('Sport TV', 'sport tv');
const SPORTSNET = broadcaster('Sportsnet', 'sportsnet');
const TF1 = broadcaster('TF1', 'tf1');
const TNT = broadcaster('TNT', 'tnt');
const TNT_SPORTS = broadcaster('TNT Sports', 'tnt sport');

const TOP_14 = '270559';
const CHAMPIONS_CUP = '271937';

/** By the viewer's language, then by league id. */
export const USUAL_BROADCASTERS = byLanguage({
  fr: {
    'fra.1': [LIGUE_1_PLUS, BEIN, DAZN],
    'fra.2': [BEIN, LIGUE_2],
    'fra.coupe_de_france': [FRANCE_3, BEIN, EUROSPORT],
    'uefa.champions': [CANAL_FOOT, CANAL_SPORT, CANAL, CANAL_LIVE],
    'uefa.europa': [CANAL_FOOT, CANAL_SPORT, CANAL, CANAL_LIVE],
    'uefa.europa.conf': [CANAL, BEIN, RMC_SPORT],
    'esp.1': [BEIN, DAZN],
    'eng.1': [CANAL_FOOT, CANAL, BEIN],
    'ger.1': [BEIN, CANAL],
    'ita.1': [BEIN, CANAL],
    'por.1': [BEIN],
    'uefa.nations': [TF1, M6, CANAL],
    'fifa.friendly': [TF1, M6, BEIN],
    [TOP_14]: [CANAL_SPORT, CANAL, FRANCE_TV],
    [CHAMPIONS_CUP]: [FRANCE_2, BEIN, EUROSPORT],
    nba: [BEIN, PRIME_VIDEO],
    nhl: [BEIN],
    nfl: [CANAL_SPORT, BEIN, EUROSPORT],
  },
  en: {
    'eng.1': [SKY_SPORTS, TNT_SPORTS, NBC, BBC],
    'uefa.champions': [TNT_SPORTS, CBS, PRIME_VIDEO],
    'uefa.europa': [TNT_SPORTS, CBS],
    'uefa.europa.conf': [TNT_SPORTS, CBS],
    'esp.1': [ESPN, PREMIER_SPORTS],
    'ger.1': [ESPN, SKY_SPORTS],
    'ita.1': [CBS_SPORTS, TNT_SPORTS],
    'fra.1': [BEIN, LIGUE_1],
    nba: [ESPN, TNT, NBC_SPORTS],
    nhl: [ESPN, TNT, SPORTSNET],
    nfl: [CBS, FOX_SPORTS, NBC_SPORTS, ESPN],
    [TOP_14]: [PREMIER_SPORTS, EUROSPORT],
  },
  es: {
    'esp.1': [MOVISTAR, DAZN, LALIGA_TV],
    'uefa.champions': [MOVISTAR, MOVISTAR_CAMPEONES],
    'uefa.europa': [MOVISTAR],
    'eng.1': [MOVISTAR, ESPN],
    nba: [MOVISTAR, ESPN],
  },
  de: {
    'ger.1': [SKY_SPORT, DAZN],
    'uefa.champions': [SKY_SPORT, DAZN, AMAZON],
    'eng.1': [DAZN, SKY_SPORT],
  },
  it: { 'ita.1': [SKY_SPORT, DAZN], 'uefa.champions': [SKY_SPORT, PRIME_VIDEO] },
  pt: { 'por.1': [SPORT_TV, CANAL_11], 'uefa.champions': [SPORT_TV] },
  ar: {
    'uefa.champions': [BEIN],
    'eng.1': [BEIN],
    'esp.1': [BEIN],
    'fra.1': [BEIN],
    'ita.1': [BEIN],
    'ger.1': [BEIN],
  },
});

/**
 * Splits on single spaces: "sky sport" becomes "sky" and "sport", which fits "sky sports 1". A
 * doubled space would add an empty word, which nearly any name satisfies.
 */
function broadcaster(label: string, words: string): Broadcaster {
  return { label, words: words.split(' '), multiplex: false };
}

/**
 * Maps give undefined for an unknown language or league, which the lookup turns into an empty
 * list; a plain object could also answer with an inherited property.
 */
function byLanguage(
  table: Record<string, Record<string, Broadcaster[]>>,
): ReadonlyMap<string, ReadonlyMap<string, readonly Broadcaster[]>> {
  return new Map(
    Object.entries(table).map(([language, leagues]) => [language, new Map(Object.entries(leagues))]),
  );
}
