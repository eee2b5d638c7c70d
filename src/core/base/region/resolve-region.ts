/*
 * Settles which country the app works for, and derives a hemisphere and an interface language with
 * its help. Clues are tried in turn: a manual choice, a place, then the device's locale, time zone
 * and languages, with WORLD_COUNTRY when none of them names a country. The time zone's country is
 * looked up once and serves both as a hint for the place and as a fallback.
 */
import { countryOfLanguageTag, countryOfLocale, languageOfLocale } from './locales';
import { countryOfPlace } from './places';
import { type Region, type RegionInputs, type Territory, WORLD_COUNTRY } from './region';
import { countryOfTimeZone, isSouthernTimeZone } from './time-zones';

export const UI_LANGUAGES = ['fr', 'en'] as const;
export type UiLanguage = (typeof UI_LANGUAGES)[number];

const FRENCH_SPEAKING_COUNTRIES = new Set(['FR', 'BE', 'LU', 'MC', 'MA', 'DZ', 'TN', 'SN', 'CI', 'CM', 'HT']);
/** Parts of France that phones list as countries of their own. */
const FRENCH_TERRITORIES = new Set(['GP', 'MQ', 'GF', 'RE', 'YT', 'PM', 'BL', 'MF', 'NC', 'PF', 'WF']);
const SOUTHERN_COUNTRIES = new Set(['AU', 'NZ', 'ZA', 'BR', 'AR', 'CL', 'PE']);

export function resolveRegion(inputs: RegionInputs = {}): Region {
  const { manual, place } = inputs;
  // A stored region whose source is gps or locale is ignored here, and the region is detected
  // afresh.
  if (manual?.source === 'manual' && manual.country) return manual;
  const zoneCountry = countryOfTimeZone(inputs.timeZone);
  const placed = place && countryOfPlace(place, zoneCountry);
  if (placed) return { ...placed, source: place.fromDevice ? 'gps' : 'manual' };
  return { ...territoryOfDevice(inputs, zoneCountry), source: 'locale' };
}

export function travelSuggestion(current: Region, detected: Region | null): Region | null {
  return detected && detected.country !== WORLD_COUNTRY && detected.country !== current.country
    ? detected
    : null;
}

export function hemisphereOf(
  region: Region,
  latitude: number | null,
  timeZone: string | null,
): 'north' | 'south' {
  // The equator counts as north, since 0 isn't below 0.
  if (latitude !== null) return latitude < 0 ? 'south' : 'north';
  // A known zone overrules the country, as Brazil and France have land in both hemispheres: BR
  // with America/Belem gives north.
  const isSouthern = timeZone ? isSouthernTimeZone(timeZone) : SOUTHERN_COUNTRIES.has(region.country);
  return isSouthern ? 'south' : 'north';
}

export function uiLanguageOf({ country, subdivision }: Region, tags: readonly string[] | null): UiLanguage {
  for (const tag of tags ?? []) {
    const language = languageOfLocale(tag);
    if (language === 'fr' || language === 'en') return language;
  }
  const isQuebec = country === 'CA' && subdivision === 'QC';
  // With no known country the interface is French, not English.
  return FRENCH_SPEAKING_COUNTRIES.has(country) || isQuebec || country === WORLD_COUNTRY ? 'fr' : 'en';
}

function territoryOfDevice({ locale, languages }: RegionInputs, zoneCountry: string | null): Territory {
  const localeCountry = countryOfLocale(locale);
  // Phones all over the world are left on "en-US", so that locale says less than the time zone.
  if (localeCountry === 'US' && zoneCountry) return { country: zoneCountry };
  if (localeCountry === 'CA' && languageOfLocale(locale) === 'fr')
    return { country: 'CA', subdivision: 'QC' };
  // `languages` comes last: ['en', 'pt'] gives BR, since a bare "en" names no country here and
  // "pt" does.
  const country =
    localeCountry ?? zoneCountry ?? languages?.map(countryOfLanguageTag).find(Boolean) ?? WORLD_COUNTRY;
  return { country: FRENCH_TERRITORIES.has(country) ? 'FR' : country };
}
