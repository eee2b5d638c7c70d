import { hemisphereOf, languageOfLocale, oneOf, type RegionInputs, resolveRegion } from '@/core/base';
import { placeOfSettings } from '@/core/cloud/region/region-service';

const COUNTRIES_WITH_FEASTS = ['FR', 'CA', 'US'] as const;

/** The part of the user's region that decides which celebrations apply. */
export type ThemeRegion = {
  country: (typeof COUNTRIES_WITH_FEASTS)[number] | 'OTHER';
  quebec: boolean;
  hemisphere: 'north' | 'south';
};

/** `settings` are those of the nearby events, which hold the saved place; null until they are read. */
export function regionOf({
  settings,
  ...inputs
}: Omit<RegionInputs, 'place'> & { settings: unknown }): ThemeRegion {
  const place = placeOfSettings(settings);
  const region = resolveRegion({ ...inputs, place });
  const country = oneOf(region.country, COUNTRIES_WITH_FEASTS) ?? 'OTHER';
  const suggestsQuebec = region.subdivision
    ? region.subdivision === 'QC'
    : region.source === 'locale' && languageOfLocale(inputs.locale) === 'fr';
  const latitude = place && !inputs.manual ? place.lat : null;
  return {
    country,
    quebec: country === 'CA' && suggestsQuebec,
    hemisphere: hemisphereOf(region, latitude, inputs.timeZone ?? null),
  };
}
