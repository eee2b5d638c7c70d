import type { BySide, MatchSide, Sport } from '@/core/base';
import { distance, ensureContrast, INK, parseHex } from './contrast';
import { type SportTheme, sportTheme } from './sport-theme';

/** `alpha` is how strongly the colour may be washed over the base while text on it stays readable. */
type SideColor = { source: string; alpha: number };

export type TeamColors = BySide<SideColor>;

/** All the colours used to render a match. */
export type MatchLook = TeamColors & { theme: SportTheme };

type Colored = Pick<MatchSide, 'color' | 'altColor'>;

const DEFAULT_HOME = '#2f6fb5';
const DEFAULT_AWAY = '#b5532f';
const NEUTRAL_AWAY = '#8a96a6';
const MIN_DISTANCE = 80;

export function matchLook({ sport, home, away }: BySide<Colored> & { sport: Sport | null }): MatchLook {
  const theme = sportTheme(sport);
  return { theme, ...sideColors(home, away, theme.base[0]) };
}

/** The home side keeps its colour; the away side takes the first that can't be mistaken for it. */
export function sideColors(home: Colored, away: Colored, base: string): TeamColors {
  const homeColor = ownColor(home) ?? DEFAULT_HOME;
  const candidates = [ownColor(away) ?? DEFAULT_AWAY, away.altColor, home.altColor, DEFAULT_AWAY];
  const awayColor = candidates.filter(isColor).find((color) => distance(color, homeColor) >= MIN_DISTANCE);
  const washOf = (source: string) => ({ source, ...ensureContrast(source, base, INK) });
  return { home: washOf(homeColor), away: washOf(awayColor ?? NEUTRAL_AWAY) };
}

export function isColor(text: string | undefined): text is string {
  return text !== undefined && parseHex(text) !== null;
}

function ownColor({ color, altColor }: Colored): string | undefined {
  return [color, altColor].find(isColor);
}
