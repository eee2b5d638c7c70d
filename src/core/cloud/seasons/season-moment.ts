/*
 * Turns a date and a region into the theme to display. seasonMoment reduces the date to a day
 * number, asks liveCelebrations what is running and builds the season beside it; the first
 * celebration, if there is one, takes the season's place as theme. buildTheme joins the fixed
 * content of an id with its timing, and bannerOf words the countdown.
 */
import { capitalise, dayOf, fromDay } from '@/core/base';
import { type LiveCelebration, liveCelebrations } from './celebrations';
import {
  CELEBRATION_IDS,
  CONTENT,
  SEASON_IDS,
  type SeasonId,
  type ThemeContent,
  type ThemeId,
} from './theme-content';
import type { ThemeRegion } from './theme-region';

type ThemeTiming = {
  phase: 'now' | 'soon' | 'season';
  /** Whole days to the celebration; 0 once it is reached, and for a season. */
  daysUntil: number;
  banner: string | null;
};

export type SeasonTheme = Omit<ThemeContent, 'soon' | 'now'> &
  ThemeTiming & { id: ThemeId; kind: 'celebration' | 'season' };

export type SeasonMoment = {
  /** The first celebration, or else the season. */
  theme: SeasonTheme;
  season: SeasonTheme;
  celebrations: SeasonTheme[];
};

/**
 * ALL_THEMES is built while the module loads, so this and OPPOSITE_SEASONS must stay above it.
 */
const ALL_SEASON_LONG: ThemeTiming = { phase: 'season', daysUntil: 0, banner: null };

const OPPOSITE_SEASONS: Record<SeasonId, SeasonId> = {
  printemps: 'automne',
  ete: 'hiver',
  automne: 'printemps',
  hiver: 'ete',
};

/** @public */
export const ALL_THEMES = [...CELEBRATION_IDS, ...SEASON_IDS].map((id) => buildTheme(id, ALL_SEASON_LONG));

/** The date is read in local time. */
export function seasonMoment(date: Date | number, region: ThemeRegion): SeasonMoment {
  const today = dayOf(date);
  const celebrations = liveCelebrations(today, region).map(celebrationTheme);
  const northern = northernSeason(today);
  const season = buildTheme(
    region.hemisphere === 'north' ? northern : OPPOSITE_SEASONS[northern],
    ALL_SEASON_LONG,
  );
  return { theme: celebrations[0] ?? season, season, celebrations };
}

export function seasonThemeAt(date: Date | number, region: ThemeRegion): SeasonTheme {
  return seasonMoment(date, region).theme;
}

function buildTheme(id: ThemeId, timing: ThemeTiming): SeasonTheme {
  const { label, emoji, palette, particles } = CONTENT[id];
  // The keys of OPPOSITE_SEASONS are exactly the season ids, so they tell the two kinds apart.
  const kind = id in OPPOSITE_SEASONS ? 'season' : 'celebration';
  return { id, kind, label, emoji, palette, particles, ...timing };
}

function celebrationTheme(celebration: LiveCelebration): SeasonTheme {
  const { id, daysUntil } = celebration;
  return buildTheme(id, {
    phase: daysUntil === 0 ? 'now' : 'soon',
    daysUntil,
    banner: bannerOf(celebration),
  });
}

function bannerOf({ id, daysUntil }: LiveCelebration): string {
  const { now, soon } = CONTENT[id];
  // Tested first, since avent counts down to Noël; its window closes 2 days before, so the plural
  // holds and 0 isn't reached.
  if (id === 'avent') return `Plus que ${daysUntil} jours avant Noël`;
  if (daysUntil === 0) return now;
  return daysUntil === 1 ? `${capitalise(soon)}, c’est demain` : `C’est bientôt ${soon}`;
}

function northernSeason(dayNumber: number): SeasonId {
  const { month, day } = fromDay(dayNumber);
  // 20 March becomes 320 and 21 December 1221, so dates compare as numbers. Winter spans the new
  // year and has both ends tested first; the later lines rely on it being ruled out.
  const monthDay = month * 100 + day;
  if (monthDay < 320 || monthDay >= 1221) return 'hiver';
  if (monthDay < 621) return 'printemps';
  return monthDay < 922 ? 'ete' : 'automne';
}
