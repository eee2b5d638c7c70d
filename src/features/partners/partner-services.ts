/** The services that have a drawing of their own; the others get their initials on a tile. */
export type DrawnTone = 'netflix' | 'prime' | 'canal';

/**
 * One entry of the catalogue, with what is needed to draw a service and open its site. The tone
 * decides which fields count: a drawn tone uses `mark` and `word`, while "brand" uses the colours
 * and initials in `brand`. The type does not tie these together, so an entry has to keep them
 * consistent itself.
 */
export type PartnerService = {
  /**
   * Region profiles list partners by this id, and PartnerPage uses it to tell whose page it holds.
   * It must be unique: partnerById returns the first match, so a second entry with the same id
   * would never be found.
   */
  id: string;
  name: string;
  /**
   * Its first two characters stand in on the tile when `brand` gives no initials.
   */
  short: string;
  /** Keys of `SERVICE_SVG`, empty for the tone "brand". */
  mark: string;
  /**
   * May be the same key as `mark`, as for Canal+, where one drawing serves both.
   */
  word: string;
  /**
   * A drawn tone is also the key into TONES. A new one needs a member in DrawnTone, an entry there
   * and its documents in SERVICE_SVG; the type checker asks for the TONES entry, but a missing
   * document shows up in the tests or when documentAt throws.
   */
  tone: DrawnTone | 'brand';
  /**
   * `fg` colours the initials on `bg`. It also colours the name in ServiceWord, unless it
   * contrasts too little with the card there.
   */
  brand?: { bg: string; fg: string; initials: string };
  blurb: string;
  url: string;
};

/**
 * Reads PARTNER_SERVICES, declared further down, so it must not be called while this module is
 * still loading.
 */
export function partnerById(id: string): PartnerService | undefined {
  return PARTNER_SERVICES.find((service) => service.id === id);
}

/**
 * Keeps the order and any duplicates of `ids`. An unknown id becomes an empty array, which flatMap
 * flattens away: `['nope', 'zdf']` gives the ZDF entry alone.
 */
export function partnersOf(ids: readonly string[]): PartnerService[] {
  return ids.flatMap((id) => partnerById(id) ?? []);
}

/**
 * The order here does not set the order on screen when services come through partnersOf, which
 * follows the ids it is given. A new entry must also be listed by at least one region, because the
 * tests compare the two sets.
 */
export const PARTNER_SERVICES: readonly PartnerService[] = [
  {
    id: 'netflix',
    name: 'Netflix',
    short: 'Netflix',
    tone: 'netflix',
    mark: 'netflix.svg',
    word: 'netflix-wordmark.svg',
    blurb: 'Films, séries et documentaires de votre compte Netflix.',
    url: 'https://www.netflix.com/',
  },
  {
    id: 'prime',
    name: 'Prime Video',
    short: 'Prime',
    tone: 'prime',
    mark: 'prime-video-mark.svg',
    word: 'prime-video.svg',
    blurb: 'Catalogue Prime Video, y compris les titres inclus avec Amazon Prime.',
    url: 'https://www.primevideo.com/',
  },
  {
    id: 'canal',
    name: 'Canal+',
    short: 'Canal+',
    tone: 'canal',
    mark: 'canal-plus.svg',
    word: 'canal-plus.svg',
    blurb: 'Chaînes Canal+, cinéma et sport selon votre abonnement.',
    url: 'https://www.canalplus.com/',
  },
  {
    id: 'disney',
    name: 'Disney+',
    short: 'Disney+',
    ...brandTile('#0B1B4D', '#FFFFFF', 'D+'),
    blurb: 'Disney, Pixar, Marvel, Star Wars et National Geographic.',
    url: 'https://www.disneyplus.com/',
  },
  {
    id: 'francetv',
    name: 'France.tv',
    short: 'France.tv',
    ...brandTile('#0A2A8C', '#FFFFFF', 'tv'),
    blurb: 'Les chaînes de France Télévisions en direct et en replay.',
    url: 'https://www.france.tv/',
  },
  {
    id: 'max',
    name: 'HBO Max',
    short: 'HBO Max',
    ...brandTile('#2A1B6B', '#FFFFFF', 'M'),
    blurb: 'Séries et films HBO, Warner Bros. et DC.',
    url: 'https://www.hbomax.com/',
  },
  {
    id: 'appletv',
    name: 'Apple TV',
    short: 'Apple TV',
    ...brandTile('#0B0B0C', '#FFFFFF', 'tv'),
    blurb: 'Séries et films Apple Originals, et vos achats iTunes.',
    url: 'https://tv.apple.com/',
  },
  {
    id: 'crave',
    name: 'Crave',
    short: 'Crave',
    ...brandTile('#0A6CFF', '#FFFFFF', 'C'),
    blurb: 'HBO, Showtime et le meilleur de Bell Média.',
    url: 'https://www.crave.ca/',
  },
  {
    id: 'tou-tv',
    name: 'ICI TOU.TV',
    short: 'TOU.TV',
    ...brandTile('#E4002B', '#FFFFFF', 'TV'),
    blurb: 'Radio-Canada : séries, documentaires et direct du Québec.',
    url: 'https://ici.tou.tv/',
  },
  {
    id: 'cbc-gem',
    name: 'CBC Gem',
    short: 'CBC Gem',
    ...brandTile('#D6001C', '#FFFFFF', 'G'),
    blurb: 'CBC : séries canadiennes, informations et direct, en anglais.',
    url: 'https://gem.cbc.ca/',
  },
  {
    id: 'paramount',
    name: 'Paramount+',
    short: 'Paramount+',
    ...brandTile('#0064FF', '#FFFFFF', 'P+'),
    blurb: 'Paramount, CBS, Nickelodeon et le sport en direct.',
    url: 'https://www.paramountplus.com/',
  },
  {
    id: 'iplayer',
    name: 'BBC iPlayer',
    short: 'iPlayer',
    ...brandTile('#1B1B1B', '#FF4E98', 'iP'),
    blurb: 'Les programmes de la BBC en direct et en replay.',
    url: 'https://www.bbc.co.uk/iplayer',
  },
  {
    id: 'itvx',
    name: 'ITVX',
    short: 'ITVX',
    ...brandTile('#101820', '#C8F25C', 'X'),
    blurb: 'ITV : séries, sport et direct, en replay.',
    url: 'https://www.itv.com/',
  },
  {
    id: 'rtl-plus',
    name: 'RTL+',
    short: 'RTL+',
    ...brandTile('#0C1B33', '#FFFFFF', 'RTL+'),
    blurb: 'RTL : séries, téléréalité et sport, en direct et à la demande.',
    url: 'https://plus.rtl.de/',
  },
  {
    id: 'zdf',
    name: 'ZDF Mediathek',
    short: 'ZDF',
    ...brandTile('#FA7D19', '#1A1A1A', 'ZDF'),
    blurb: 'ZDF : informations, séries et documentaires.',
    url: 'https://www.zdf.de/',
  },
  {
    id: 'movistar',
    name: 'Movistar Plus+',
    short: 'Movistar+',
    ...brandTile('#019DF4', '#FFFFFF', 'M+'),
    blurb: 'Séries, cinéma et sport de Movistar.',
    url: 'https://ver.movistarplus.es/',
  },
  {
    id: 'rtve-play',
    name: 'RTVE Play',
    short: 'RTVE',
    ...brandTile('#C8102E', '#FFFFFF', 'RTVE'),
    blurb: 'RTVE : chaînes en direct, séries et documentaires.',
    url: 'https://www.rtve.es/play/',
  },
  {
    id: 'filmin',
    name: 'Filmin',
    short: 'Filmin',
    ...brandTile('#161616', '#FFD400', 'F'),
    blurb: 'Cinéma d’auteur, classiques et séries.',
    url: 'https://www.filmin.es/',
  },
  {
    id: 'globoplay',
    name: 'Globoplay',
    short: 'Globoplay',
    ...brandTile('#F63B28', '#FFFFFF', 'G'),
    blurb: 'Novelas, séries et chaînes Globo, au Brésil.',
    url: 'https://globoplay.globo.com/',
  },
  {
    id: 'jiohotstar',
    name: 'JioHotstar',
    short: 'JioHotstar',
    ...brandTile('#0F1B3D', '#FFFFFF', 'JH'),
    blurb: 'Cricket, séries, films et Disney en Inde.',
    url: 'https://www.hotstar.com/in',
  },
  {
    id: 'zee5',
    name: 'ZEE5',
    short: 'ZEE5',
    ...brandTile('#7A1FA2', '#FFFFFF', 'Z5'),
    blurb: 'Séries et films en hindi et dans les langues régionales.',
    url: 'https://www.zee5.com/',
  },
  {
    id: 'sonyliv',
    name: 'Sony LIV',
    short: 'Sony LIV',
    ...brandTile('#101010', '#FFFFFF', 'SL'),
    blurb: 'Séries, films et sport de Sony en Inde.',
    url: 'https://www.sonyliv.com/',
  },
  {
    id: 'shahid',
    name: 'MBC Shahid',
    short: 'Shahid',
    ...brandTile('#0B7A4B', '#FFFFFF', 'S'),
    blurb: 'Séries et films arabes, et les chaînes MBC en direct.',
    url: 'https://shahid.mbc.net/',
  },
  {
    id: 'dstv',
    name: 'DStv Stream',
    short: 'DStv',
    ...brandTile('#0B3C8C', '#FFFFFF', 'DS'),
    blurb: 'Chaînes, sport et séries de DStv.',
    url: 'https://dstv.stream/',
  },
];

/**
 * Gives the fields that brand entries share, to be spread into them. `as const` keeps the tone as
 * the literal "brand"; widened to string it would not fit PartnerService. It has to stay a
 * function declaration, since the catalogue above calls it while the module loads and a `const`
 * would not be initialised yet.
 */
function brandTile(bg: string, fg: string, initials: string) {
  return { tone: 'brand', mark: '', word: '', brand: { bg, fg, initials } } as const;
}
