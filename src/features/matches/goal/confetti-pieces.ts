import { type LiveMatch, type Side, seededRandom } from '@/core/base';
import { isColor, matchLook } from '@/features/matches/colors/side-colors';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';

const CONFETTI_COUNT = 40;

const WHITE = '#ffffff';
const FALLBACK_PALETTE = [SPORT_COLORS.gold, WHITE, '#ff5d73', '#4dd2ff'];

export type ConfettiPiece = {
  id: number;
  color: string;
  /** Where it starts, as a share of the width. */
  x: number;
  /** When it starts, as a share of the run. */
  delay: number;
  sway: number;
  /** In degrees. */
  spin: number;
  size: number;
  speed: number;
  round: boolean;
};

type Burst = { colors: readonly string[]; seed: number; reduced: boolean; count?: number };

export function confettiPieces({ colors, seed, reduced, count = CONFETTI_COUNT }: Burst): ConfettiPiece[] {
  if (reduced) return [];
  const palette = colors.length > 0 ? colors : FALLBACK_PALETTE;
  const draw = seededRandom(seed);
  return Array.from({ length: count }, (_, id) => ({
    id,
    color: palette[Math.floor(draw() * palette.length)] ?? SPORT_COLORS.gold,
    x: draw(),
    delay: draw() * 0.4,
    sway: (2 * draw() - 1) * 28,
    spin: (2 * draw() - 1) * 720,
    size: Math.round(6 + draw() * 8),
    speed: 0.75 + draw() * 0.5,
    round: draw() < 0.3,
  }));
}

/** The colours of the side that scored, with gold and white. */
export function goalColors(match: LiveMatch, side: Side): string[] {
  const { color, altColor } = match[side];
  const candidates = [color, altColor, matchLook(match)[side].source, SPORT_COLORS.gold, WHITE];
  return [...new Set(candidates.filter(isColor).map((each) => each.toLowerCase()))];
}
