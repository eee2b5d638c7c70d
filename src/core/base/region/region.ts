/** No particular country. */
export const WORLD_COUNTRY = 'ZZ';

/** `subdivision` is a Canadian province or a French overseas department. */
export type Territory = { country: string; subdivision?: string };

export type Region = Territory & { source: 'manual' | 'gps' | 'locale' };

/** `sub` is the province, department or country name that comes with the place. */
export type RegionPlace = { lat: number; lng: number; sub: string | null; fromDevice: boolean };

export type DeviceSettings = { locale: string | null; timeZone: string | null; languages: readonly string[] };

export type RegionInputs = {
  manual?: Region | null;
  place?: RegionPlace | null;
  timeZone?: string | null;
  locale?: string | null;
  languages?: readonly string[] | null;
};
