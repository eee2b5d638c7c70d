/*
 * Holds the regions a user can pick and looks them up two ways: by territory, to name a region,
 * and by typed text, to filter the list. Both read REGION_OPTIONS, whose order carries through to
 * the search results. Names and queries go through the same fold, so accents don't prevent a
 * match.
 */
import { fold, type Territory, WORLD_COUNTRY } from '@/core/base';

export type RegionOption = Territory & { name: string };

/** The choices of the settings screen, in display order. */
export const REGION_OPTIONS: readonly RegionOption[] = [
  { country: 'DE', name: 'Allemagne' },
  { country: 'DZ', name: 'Algérie' },
  { country: 'AU', name: 'Australie' },
  { country: 'AT', name: 'Autriche' },
  { country: 'BE', name: 'Belgique' },
  { country: 'BR', name: 'Brésil' },
  { country: 'CM', name: 'Cameroun' },
  { country: 'CA', subdivision: 'QC', name: 'Canada · Québec' },
  { country: 'CA', name: 'Canada · autres provinces' },
  { country: 'CI', name: 'Côte d’Ivoire' },
  { country: 'ES', name: 'Espagne' },
  { country: 'US', name: 'États-Unis' },
  { country: 'FR', name: 'France' },
  { country: 'GH', name: 'Ghana' },
  { country: 'IN', name: 'Inde' },
  { country: 'IE', name: 'Irlande' },
  { country: 'IT', name: 'Italie' },
  { country: 'KE', name: 'Kenya' },
  { country: 'LU', name: 'Luxembourg' },
  { country: 'MA', name: 'Maroc' },
  { country: 'MX', name: 'Mexique' },
  { country: 'NG', name: 'Nigeria' },
  { country: 'NZ', name: 'Nouvelle-Zélande' },
  { country: 'NL', name: 'Pays-Bas' },
  { country: 'PT', name: 'Portugal' },
  { country: 'GB', name: 'Royaume-Uni' },
  { country: 'SN', name: 'Sénégal' },
  { country: 'CH', name: 'Suisse' },
  { country: 'TN', name: 'Tunisie' },
  { country: 'ZA', name: 'Afrique du Sud' },
  { country: WORLD_COUNTRY, name: 'Reste du monde' },
];

/**
 * The exact subdivision wins, then the country's entry without one: CA with ON falls back to
 * "Canada · autres provinces". A country outside the list gives undefined, so regionName shows its
 * code, as with JP.
 */
function optionOf({ country, subdivision }: Territory): RegionOption | undefined {
  const options = REGION_OPTIONS.filter((option) => option.country === country);
  return (
    options.find((option) => option.subdivision === subdivision) ??
    options.find((option) => !option.subdivision)
  );
}

export function regionName(region: Territory): string {
  return optionOf(region)?.name ?? region.country;
}

export function searchRegions(query: string): RegionOption[] {
  const wanted = fold(query);
  // A query that folds to an empty string returns the full list, since every name contains it.
  return REGION_OPTIONS.filter(({ name }) => fold(name).includes(wanted));
}
