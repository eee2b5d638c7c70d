import type { AudioVersion } from '@/core/base';
import { ACTION_FILM_XXX } from '@/core/catalogue/tables/adult-markers';
import { DROPPED_PREFIX_WORDS } from '@/core/catalogue/tables/name-words';
import { toUpper } from './characters';
import { COUNTRY_CODE, type CountryToken, isBareCode, lookupCountry } from './countries';
import { classifyToken } from './tokens';

export type Prefixes = {
  rest: string;
  prefix: CountryToken | null;
  prefixAudio: AudioVersion | null;
  dropped: string[];
};

const MAX_MARKERS = 3;
// The closing mark and the separator are optional here and required below: a pattern that
// required them would back off from "FR-TF1" until it found the marker "FR".
const LEADING_MARKER =
  /^\s*(?:\|\||[[(|*^])?\s*([A-Za-zÀ-ÿ]{2,12}(?:[ -][A-Za-z]{2,10})?)\s*([\])|])?(\s*[|:»\-–—~•*]+\s*)?/;
const QUALITY_AND_MARKER =
  /^(?:\|\||[[(|*^])?((?:4K|UHD|FHD|HD|SD)\+?)[\s[\]()|:»\-–—~•*]{1,4}([A-Z]{2,3})(\s*[\])|:»\-–—~•*]+\s*)(?=\S)/i;
const LEADING_YEAR = /^\(?(?:19|20)\d\d\)?(?= |$)/;
const LEADING_CODE = /^([A-Z]{2,3})\s+(?=\S)/;

/**
 * Takes the markers off the front of a text: "VIP | FR | BFM TV" leaves "BFM TV".
 * It stops where the text matches `nameStart`.
 */
export function stripPrefixes(text: string, nameStart?: RegExp): Prefixes {
  const found: Prefixes = {
    rest: text.replace(QUALITY_AND_MARKER, markerFirst),
    prefix: null,
    prefixAudio: null,
    dropped: [],
  };
  for (let count = 0; count < MAX_MARKERS; count++) {
    const match = LEADING_MARKER.exec(found.rest);
    const candidate = match?.[1];
    if (!match || !candidate || !(match[2] || match[3]) || nameStart?.test(found.rest)) break;
    const rest = found.rest.slice(match[0].length);
    if (rest.trim() === '' || isTitleOfYear(candidate, rest) || !recordMarker(found, candidate)) break;
    found.rest = rest;
  }
  if (!found.prefix && !nameStart?.test(found.rest)) takeBareCode(found);
  return found;
}

/** "Brazil - 1985 VF" is a film called "Brazil", while "FR - 1917" is one called "1917". */
function isTitleOfYear(candidate: string, rest: string): boolean {
  if (!LEADING_YEAR.test(rest) || COUNTRY_CODE.test(candidate) || !lookupCountry(candidate)) return false;
  const [, ...others] = rest.trim().split(' ');
  return others.every(classifyToken);
}

/** "4K-FR - Dune" becomes "FR - 4K Dune". The space keeps "HD-FR-Dune" from reading as "FR-HD". */
function markerFirst(whole: string, quality: string, code: string, end: string): string {
  return lookupCountry(code) ? `${code} ${end}${quality} ` : whole;
}

/** False when the candidate is no marker. */
function recordMarker(found: Prefixes, candidate: string): boolean {
  const token = toUpper(candidate);
  if (DROPPED_PREFIX_WORDS.has(token) && !ACTION_FILM_XXX.test(candidate)) {
    found.dropped.push(candidate);
    return true;
  }
  const info = lookupCountry(candidate);
  if (info) {
    found.prefix ??= { token, info };
    return true;
  }
  const tag = classifyToken(candidate);
  if (tag?.type !== 'audio') return false;
  found.prefixAudio ??= tag.value;
  return true;
}

function takeBareCode(found: Prefixes): void {
  const match = LEADING_CODE.exec(found.rest);
  const token = match?.[1];
  const info = token && isBareCode(token) ? lookupCountry(token) : null;
  if (!match || !token || !info) return;
  found.prefix = { token, info };
  found.rest = found.rest.slice(match[0].length);
}
