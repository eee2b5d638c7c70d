import { fold } from '@/core/base/fold';
import { type Box, COUNTRY_BOXES, NORTH_AMERICA_BOX, OVERSEAS_BOXES, QUEBEC_BOX } from './boxes';
import type { RegionPlace, Territory } from './region';

const province = (subdivision: string): Territory => ({ country: 'CA', subdivision });
const overseas = (subdivision: string): Territory => ({ country: 'FR', subdivision });

const NAMED_TERRITORIES = new Map<string, Territory>([
  ['quebec', province('QC')],
  ['ontario', province('ON')],
  ['colombie britannique', province('BC')],
  ['alberta', province('AB')],
  ['manitoba', province('MB')],
  ['saskatchewan', province('SK')],
  ['nouveau brunswick', province('NB')],
  ['nouvelle ecosse', province('NS')],
  ['terre neuve et labrador', province('NL')],
  ['ile du prince edouard', province('PE')],
  ['yukon', province('YT')],
  ['territoires du nord ouest', province('NT')],
  ['nunavut', province('NU')],
  ['la reunion', overseas('RE')],
  ['guyane', overseas('GF')],
  ['martinique', overseas('MQ')],
  ['guadeloupe', overseas('GP')],
  ['mayotte', overseas('YT')],
  ['canada', { country: 'CA' }],
  ['etats unis', { country: 'US' }],
  ['belgique', { country: 'BE' }],
  ['suisse', { country: 'CH' }],
  ['luxembourg', { country: 'LU' }],
  ['monaco', { country: 'MC' }],
]);

export function countryOfPlace(place: RegionPlace, zoneCountry: string | null): Territory | null {
  const { lat, lng, sub } = place;
  const isOnEarth =
    Number.isFinite(lat) && Number.isFinite(lng) && Math.abs(lat) <= 90 && Math.abs(lng) <= 180;
  if (!isOnEarth) return null;
  const named = NAMED_TERRITORIES.get(fold(sub ?? ''));
  if (named) return named;
  return isFrenchTown(place) ? { country: 'FR' } : countryAt(lat, lng, zoneCountry);
}

/**
 * The towns to pick from come with their country or province, and only the French ones with a department.
 * They stay French when the user travels, though the boxes of other countries hold many of them.
 */
function isFrenchTown({ lat, lng, sub, fromDevice }: RegionPlace): boolean {
  return !fromDevice && !!sub && codesAt(COUNTRY_BOXES, lat, lng).includes('FR');
}

function countryAt(lat: number, lng: number, zoneCountry: string | null): Territory | null {
  // Boxes overlap along borders (Lille lies in Belgium's): there the device's time zone knows better.
  const countries = codesAt(COUNTRY_BOXES, lat, lng);
  if (zoneCountry && countries.includes(zoneCountry)) return { country: zoneCountry };
  const [department] = codesAt(OVERSEAS_BOXES, lat, lng);
  if (department) return overseas(department);
  if (isInNorthAmerica(lat, lng)) return northAmericaAt(lat, lng, zoneCountry);
  const [country] = countries;
  return country ? { country } : null;
}

function northAmericaAt(lat: number, lng: number, zoneCountry: string | null): Territory {
  if (lat < 25.5 && lng > -118 && lng < -86.7) return { country: 'MX' };
  const isInQuebec = holds(QUEBEC_BOX, lat, lng);
  const isInCanada =
    (lat >= 49 && lng >= -141) || zoneCountry === 'CA' || (isInQuebec && zoneCountry !== 'US');
  if (!isInCanada) return { country: 'US' };
  return isInQuebec ? province('QC') : { country: 'CA' };
}

function isInNorthAmerica(lat: number, lng: number): boolean {
  return holds(NORTH_AMERICA_BOX, lat, lng);
}

function codesAt(boxes: Record<string, Box>, lat: number, lng: number): string[] {
  return Object.entries(boxes).flatMap(([code, box]) => (holds(box, lat, lng) ? [code] : []));
}

function holds({ south, north, west, east }: Box, lat: number, lng: number): boolean {
  return lat >= south && lat <= north && lng >= west && lng <= east;
}
