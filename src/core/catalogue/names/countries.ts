import {
  AFRICA_MARKERS,
  BARE_CODES,
  COUNTRY_TABLE,
  type CountryInfo,
} from '@/core/catalogue/tables/countries';
import { LANGUAGE_NAMES } from '@/core/catalogue/tables/language-names';
import { upperWithoutAccents } from './characters';

/** A country or language marker as it stood in a name, in upper case. */
export type CountryToken = { token: string; info: CountryInfo };

/** The short markers, in capitals. A longer one, such as "BRAZIL", may be a word of the name. */
export const COUNTRY_CODE = /^[A-Z]{2,3}$/;

const END_OF_LANGUAGE_NAME = /[-_,;\s]/;

export function lookupCountry(text: string): CountryInfo | null {
  return COUNTRY_TABLE.get(text) ?? COUNTRY_TABLE.get(upperWithoutAccents(text).trim()) ?? null;
}

export function isBareCode(token: string): boolean {
  return BARE_CODES.has(token);
}

export function parseLanguageName(text: string): string | null {
  const [name = ''] = text.trim().toLowerCase().split(END_OF_LANGUAGE_NAME, 1);
  return LANGUAGE_NAMES.get(name) ?? null;
}

export function isAfricaMarker(token: string | null | undefined): boolean {
  return !!token && AFRICA_MARKERS.includes(token.trim().toUpperCase());
}

/** The language of a country that has only one. */
export function primaryLanguage(info: CountryInfo | null | undefined): string | null {
  return info?.languages.length === 1 ? (info.languages[0] ?? null) : null;
}

export function countryOf(info: CountryInfo | null | undefined): string | null {
  return info?.country ?? null;
}
