/*
 * Gives each sport its surface, its background pair, its line colour and its label. The themes are
 * built once when the module loads, and `sportTheme` hands out those same shared objects, so
 * callers must not change them.
 */
import type { Sport } from '@/core/base';

export type Surface = 'pitch' | 'court' | 'rink' | 'tennis' | 'rugby' | 'field' | 'generic';

export type SportTheme = {
  surface: Surface;
  /**
   * `matchLook` measures text contrast against `top` only, so a much lighter `bottom` would not be
   * taken into account.
   */
  base: readonly [top: string, bottom: string];
  line: string;
  label: string;
};

/** The colours that mean the same on every sport surface. */
export const SPORT_COLORS = {
  live: '#c42428',
  gold: '#ffd84d',
  dimInk: 'rgba(241, 244, 246, 0.78)',
  plate: 'rgba(0, 0, 0, 0.42)',
} as const;

/**
 * The `Record` type makes a new sport fail to compile until it has a theme. `theme` can be called
 * here because function declarations are hoisted.
 */
const THEMES: Record<Sport, SportTheme> = {
  football: theme('pitch', ['#0b4a28', '#062a15'], 'rgba(255,255,255,0.16)', 'Football'),
  basket: theme('court', ['#5a3414', '#2c180a'], 'rgba(255,236,200,0.22)', 'Basket'),
  rugby: theme('rugby', ['#0e4f2c', '#08301b'], 'rgba(255,255,255,0.16)', 'Rugby'),
  tennis: theme('tennis', ['#10446e', '#082642'], 'rgba(255,255,255,0.22)', 'Tennis'),
  hockey: theme('rink', ['#173f62', '#0b2238'], 'rgba(200,230,255,0.22)', 'Hockey'),
  'american-football': theme('field', ['#16521f', '#0a2f12'], 'rgba(255,255,255,0.18)', 'Football américain'),
  handball: theme('court', ['#1f3d73', '#0e2145'], 'rgba(255,255,255,0.2)', 'Handball'),
  volley: theme('court', ['#5c3112', '#2e170a'], 'rgba(255,236,200,0.2)', 'Volley'),
};

const GENERIC_THEME = theme('generic', ['#1c2535', '#0b1018'], 'rgba(255,255,255,0.1)', 'Sport');

/**
 * A null sport gets the generic surface.
 */
export function sportTheme(sport: Sport | null): SportTheme {
  return sport ? THEMES[sport] : GENERIC_THEME;
}

function theme(surface: Surface, base: SportTheme['base'], line: string, label: string): SportTheme {
  return { surface, base, line, label };
}
