/*
 * Turns a quote into the colour of its change and the French words for its market's status; crypto
 * and currencies get a fixed text whatever `marketOpen` says.
 */
import { type ChangeTone, changeTone, type MarketQuote } from '@/core/cloud';
import { colors, semantic } from '@/ui';

const TONE_COLORS: Record<ChangeTone, string> = { up: semantic.ok, down: semantic.live, flat: colors.muted };

export function changeColor({ changePct }: MarketQuote): string {
  return TONE_COLORS[changeTone(changePct)];
}

export function marketStatus({ kind, marketOpen }: MarketQuote): string {
  if (kind === 'crypto') return '24 h/24';
  if (kind === 'fx') return 'BCE, cours du jour';
  return marketOpen ? 'Ouvert' : 'Fermé';
}
