/*
 * Maps a territory to the profile that sets its news edition, deals edition, currency and partner
 * list. profileOf settles Canada first, by province or language, then searches REGION_PROFILES by
 * country and falls back to the world profile. newsEditionOf takes the same path and returns just
 * the edition.
 */
import type { Territory } from '@/core/base';

/**
 * Kept for its type: "as const" makes the ids literals, so a profile with a misspelt edition fails
 * to compile.
 */
const NEWS_EDITION_IDS = [
  'fr',
  'na',
  'us',
  'ca-en',
  'gb',
  'de',
  'es',
  'br',
  'in',
  'maghreb',
  'afrique',
  'africa-en',
  'world-en',
] as const;
/**
 * Deals have their own ids: the gb profile reads news edition gb but deals edition uk, so one
 * can't stand in for the other.
 */
const DEALS_EDITION_IDS = ['fr', 'ca', 'us', 'uk', 'de', 'es'] as const;

export type RegionProfile = {
  id: string;
  name: string;
  countries: readonly string[];
  newsEdition: (typeof NEWS_EDITION_IDS)[number];
  /** null where there are no deals. */
  deals: (typeof DEALS_EDITION_IDS)[number] | null;
  /**
   * Shared by the whole group of countries: SN, CI and CM all get XOF.
   */
  currency: string;
  /** The partner streaming services, in display order. */
  partners: readonly string[];
};

/**
 * CA stands in two profiles, so a search by country would stop at ca-fr; profileOf must branch on
 * it before searching. The world profile lists no country, so it is reached by id.
 */
export const REGION_PROFILES: readonly RegionProfile[] = [
  {
    id: 'fr',
    name: 'France',
    countries: ['FR', 'BE', 'LU', 'MC', 'CH'],
    newsEdition: 'fr',
    deals: 'fr',
    currency: 'EUR',
    partners: ['netflix', 'prime', 'disney', 'canal', 'francetv', 'max', 'appletv'],
  },
  {
    id: 'ca-fr',
    name: 'Canada français',
    countries: ['CA'],
    newsEdition: 'na',
    deals: 'ca',
    currency: 'CAD',
    partners: ['netflix', 'prime', 'disney', 'crave', 'tou-tv', 'appletv'],
  },
  {
    id: 'ca-en',
    name: 'Canada anglais',
    countries: ['CA'],
    newsEdition: 'ca-en',
    deals: 'ca',
    currency: 'CAD',
    partners: ['netflix', 'prime', 'disney', 'crave', 'cbc-gem', 'appletv'],
  },
  {
    id: 'us',
    name: 'États-Unis',
    countries: ['US'],
    newsEdition: 'us',
    deals: 'us',
    currency: 'USD',
    partners: ['netflix', 'prime', 'disney', 'max', 'paramount', 'appletv'],
  },
  {
    id: 'gb',
    name: 'Royaume-Uni et Irlande',
    countries: ['GB', 'IE'],
    newsEdition: 'gb',
    deals: 'uk',
    currency: 'GBP',
    partners: ['netflix', 'disney', 'prime', 'iplayer', 'itvx', 'appletv'],
  },
  {
    id: 'de',
    name: 'Allemagne et Autriche',
    countries: ['DE', 'AT'],
    newsEdition: 'de',
    deals: 'de',
    currency: 'EUR',
    partners: ['netflix', 'prime', 'disney', 'rtl-plus', 'zdf', 'max', 'appletv'],
  },
  {
    id: 'es',
    name: 'Espagne',
    countries: ['ES'],
    newsEdition: 'es',
    deals: 'es',
    currency: 'EUR',
    partners: ['netflix', 'prime', 'disney', 'movistar', 'rtve-play', 'filmin', 'max'],
  },
  {
    id: 'br',
    name: 'Brésil',
    countries: ['BR'],
    newsEdition: 'br',
    deals: null,
    currency: 'BRL',
    partners: ['prime', 'disney', 'netflix', 'max', 'globoplay', 'appletv'],
  },
  {
    id: 'in',
    name: 'Inde',
    countries: ['IN'],
    newsEdition: 'in',
    deals: null,
    currency: 'INR',
    partners: ['prime', 'netflix', 'jiohotstar', 'zee5', 'sonyliv'],
  },
  {
    id: 'maghreb',
    name: 'Maghreb',
    countries: ['MA', 'DZ', 'TN'],
    newsEdition: 'maghreb',
    deals: null,
    currency: 'MAD',
    partners: ['netflix', 'prime', 'shahid'],
  },
  {
    id: 'afrique',
    name: 'Afrique francophone',
    countries: ['SN', 'CI', 'CM'],
    newsEdition: 'afrique',
    deals: null,
    currency: 'XOF',
    partners: ['canal', 'netflix', 'prime'],
  },
  {
    id: 'africa-en',
    name: 'Afrique anglophone',
    countries: ['NG', 'GH', 'KE', 'ZA'],
    newsEdition: 'africa-en',
    deals: null,
    currency: 'NGN',
    partners: ['netflix', 'prime', 'dstv'],
  },
  {
    id: 'world',
    name: 'Reste du monde',
    countries: [],
    newsEdition: 'world-en',
    deals: null,
    currency: 'USD',
    partners: ['netflix', 'prime', 'disney', 'appletv'],
  },
];

/** @public */
export const PROFILE_IDS: readonly string[] = REGION_PROFILES.map(({ id }) => id);

/** The language only decides for a Canadian whose province is unknown. */
export function profileOf({ country, subdivision }: Territory, uiLanguage?: string): RegionProfile {
  if (country === 'CA') {
    // A known province settles it whatever the language: CA with ON and "fr" gives ca-en. Without
    // a province, "fr" gives ca-fr, and another language or none gives ca-en.
    const isFrench = subdivision ? subdivision === 'QC' : uiLanguage === 'fr';
    return profileById(isFrench ? 'ca-fr' : 'ca-en');
  }
  // JP is in no list, so it gets world and the edition world-en.
  return REGION_PROFILES.find(({ countries }) => countries.includes(country)) ?? profileById('world');
}

/**
 * Ids are plain strings here, so the compiler won't notice a renamed profile; the throw does, at
 * the first lookup of the old id. profileOf needs ca-fr, ca-en and world to stay in the table.
 */
function profileById(id: string): RegionProfile {
  const profile = REGION_PROFILES.find((candidate) => candidate.id === id);
  if (!profile) throw new Error(`Unknown region profile ${id}`);
  return profile;
}

export function newsEditionOf(region: Territory, uiLanguage?: string): string {
  return profileOf(region, uiLanguage).newsEdition;
}
