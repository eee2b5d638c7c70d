/*
 * Maps the country and language words found in playlist names to a country and its likely
 * languages. Each row is written once with all its spellings and then spread into a lookup table
 * with one key for each spelling. The keys are upper case without accents and match exactly, so
 * "fr" or "Français" finds nothing unless it is converted first.
 */
import { wordSet } from './word-lists';

/**
 * A country may have several rows: "CA" gives Canada with English before French, "QC" gives Canada
 * with French alone.
 */
export type CountryInfo = {
  /** Null when the word names a language or a region rather than one country. */
  readonly country: string | null;
  /** The most likely first. */
  readonly languages: readonly string[];
};

/**
 * Also used as the markers of a row below, so a word added here gains a table entry too: no
 * country, with French before English.
 */
export const AFRICA_MARKERS: readonly string[] = ['AF', 'AFR', 'AFRICA', 'AFRIQUE'];

// In playlists "AR" means Arabic; Argentina is only ever "ARG".
const ROWS: [country: string | null, languages: string[], markers: readonly string[]][] = [
  ['FR', ['fr'], ['FR', 'FRA', 'FRANCE', 'FRANCAIS', 'FRANCAISE']],
  [null, ['en'], ['EN', 'ENG', 'ENGLISH', 'ANGLAIS']],
  ['BE', ['fr', 'nl'], ['BE', 'BEL', 'BELGIUM', 'BELGIQUE', 'BELGIE']],
  ['CH', ['fr', 'de', 'it'], ['CH', 'SUISSE', 'SWISS', 'SWITZERLAND', 'SCHWEIZ']],
  ['CA', ['en', 'fr'], ['CA', 'CAN', 'CANADA']],
  ['CA', ['fr'], ['QC', 'QUEBEC']],
  ['LU', ['fr', 'de'], ['LU', 'LUXEMBOURG']],
  ['MC', ['fr'], ['MC', 'MONACO']],
  ['GB', ['en'], ['UK', 'GB', 'ENGLAND', 'BRITAIN']],
  ['US', ['en'], ['US', 'USA', 'AMERICA']],
  ['IE', ['en'], ['IE', 'IRELAND']],
  ['AU', ['en'], ['AU', 'AUS', 'AUSTRALIA']],
  ['ES', ['es'], ['ES', 'ESP', 'SPAIN', 'ESPANA', 'SPANISH', 'ESPANOL', 'CASTELLANO']],
  [null, ['es'], ['LA', 'LAT', 'LATINO', 'LATAM', 'LAME']],
  ['MX', ['es'], ['MX', 'MEX', 'MEXICO']],
  ['AR', ['es'], ['ARG', 'ARGENTINA']],
  ['DE', ['de'], ['DE', 'GER', 'GERMANY', 'DEUTSCHLAND', 'ALLEMAGNE', 'GERMAN', 'DEUTSCH']],
  ['AT', ['de'], ['AT', 'AUSTRIA']],
  ['IT', ['it'], ['IT', 'ITA', 'ITALY', 'ITALIA', 'ITALIAN', 'ITALIANO']],
  ['PT', ['pt'], ['PT', 'POR', 'PORTUGAL']],
  ['BR', ['pt'], ['BR', 'BRA', 'BRAZIL', 'BRASIL']],
  ['NL', ['nl'], ['NL', 'NETHERLANDS', 'HOLLAND', 'NEDERLAND']],
  ['TR', ['tr'], ['TR', 'TUR', 'TURKEY', 'TURKIYE']],
  [null, ['ar'], ['AR', 'ARAB', 'ARABIC', 'ARABE', 'AR-AR']],
  ['MA', ['ar', 'fr'], ['MA', 'MAROC', 'MOROCCO']],
  ['DZ', ['ar', 'fr'], ['DZ', 'ALGERIE', 'ALGERIA']],
  ['TN', ['ar', 'fr'], ['TN', 'TUNISIE', 'TUNISIA']],
  [null, ['fr', 'en'], AFRICA_MARKERS],
  ['RU', ['ru'], ['RU', 'RUS', 'RUSSIA', 'RUSSIAN']],
  ['UA', ['uk'], ['UA', 'UKR', 'UKRAINE']],
  ['PL', ['pl'], ['PL', 'POL', 'POLAND', 'POLSKA']],
  ['RO', ['ro'], ['RO', 'ROMANIA']],
  ['GR', ['el'], ['GR', 'GREECE']],
  ['AL', ['sq'], ['AL', 'ALB', 'ALBANIA']],
  ['RS', ['sr'], ['RS', 'SERBIA', 'EXYU', 'EX-YU']],
  ['HR', ['hr'], ['HR', 'CROATIA']],
  ['BG', ['bg'], ['BG', 'BULGARIA']],
  ['SE', ['sv'], ['SE', 'SWEDEN']],
  ['NO', ['no'], ['NO', 'NORWAY']],
  ['DK', ['da'], ['DK', 'DENMARK']],
  ['FI', ['fi'], ['FI', 'FINLAND']],
  ['IN', ['hi'], ['IN', 'IND', 'INDIA']],
  ['PK', ['ur'], ['PK', 'PAKISTAN']],
  ['IR', ['fa'], ['IR', 'IRAN']],
  ['CN', ['zh'], ['CN', 'CHINA']],
  ['JP', ['ja'], ['JP', 'JAPAN']],
  ['KR', ['ko'], ['KR', 'KOREA']],
];

/**
 * A later key replaces an earlier one in a `Map`, so a marker repeated in two rows would silently
 * take the meaning of the lower row. Keep each marker in one row.
 */
export const COUNTRY_TABLE: ReadonlyMap<string, CountryInfo> = new Map(
  ROWS.flatMap(([country, languages, markers]) => {
    // All the markers of a row share this object: "UK" and "GB" return the very same one, which is
    // why its fields are read-only in the type.
    const info = { country, languages };
    // `as const` keeps the pair a tuple; without it the type would widen to an array that the
    // `Map` constructor does not accept.
    return markers.map((marker) => [marker, info] as const);
  }),
);

/** The codes that count as a prefix even when only a space follows them. */
export const BARE_CODES = wordSet('FR BE CH QC UK ES PT NL TR PL RU AR DE');
