/*
 * Writes the figures of market quotes as French text for display. The functions are pure and share
 * the small tables at the top. frenchNumber drops the sign of a number, so formatChangePct puts it
 * back from the tone that changeTone finds.
 */
import { NO_BREAK_SPACE } from '@/core/base';
import { frenchNumber } from '@/core/cloud/verticals/money';
import type { MarketQuote, UnavailableQuote } from './markets-feed';

export const MARKETS_ATTRIBUTION =
  'Crypto : CoinGecko. Euro/dollar : taux de référence de la BCE (Frankfurter), publiés une fois par jour. Actions américaines : Finnhub, si une clé est configurée ; les indices y sont suivis par leur ETF (tendance seulement).';

const DISCLAIMER = 'à titre informatif, pas un conseil en investissement';
const NO_FIGURE = '—';

const QUOTE_SYMBOLS = new Map([
  ['EUR', '€'],
  ['USD', '$'],
  ['JPY', '¥'],
  ['GBP', '£'],
]);

const UNAVAILABLE_TEXTS: Record<UnavailableQuote['reason'], string> = {
  no_free_source: 'Aucune source gratuite autorisée pour cet indice',
  needs_key: 'Demande une clé Finnhub gratuite sur le service Ivro',
  upstream: 'Source muette pour le moment',
};

export type ChangeTone = 'up' | 'down' | 'flat';

const SIGNS: Record<ChangeTone, string> = { up: '+', down: '\u2212', flat: '' };

export function formatPrice({
  last,
  via,
  kind,
  currency,
}: Pick<MarketQuote, 'last' | 'via' | 'kind' | 'currency'>): string {
  // An index followed through a fund has no level of its own to show, so the fund's name stands
  // in: "via DIA".
  if (last === null) return via ? `via ${via}` : NO_FIGURE;
  if (kind === 'fx') return frenchNumber(last, 4);
  // A currency without a symbol here is written as its code, as in "12,00 CHF".
  return frenchNumber(last, 2) + NO_BREAK_SPACE + (QUOTE_SYMBOLS.get(currency) ?? currency);
}

export function formatChangePct(pct: number | null): string {
  return pct === null ? NO_FIGURE : `${SIGNS[changeTone(pct)]}${frenchNumber(pct, 2)}${NO_BREAK_SPACE}%`;
}

export function changeTone(pct: number | null): ChangeTone {
  // Catches null and 0 alike, so an unknown change has the same tone as no change.
  if (!pct) return 'flat';
  return pct > 0 ? 'up' : 'down';
}

export function delayNotice(
  quotes: readonly Pick<MarketQuote, 'marketOpen' | 'kind' | 'delayedMinutes'>[],
): string {
  // Exchange rates are left out: an open fx quote alone still gives the "Marchés fermés" text.
  const delays = quotes
    .filter(({ marketOpen, kind }) => marketOpen && kind !== 'fx')
    .map(({ delayedMinutes }) => delayedMinutes);
  if (delays.length === 0) return `Marchés fermés, derniers cours connus · ${DISCLAIMER}`;
  // The longest delay speaks for all open quotes, and 1 is the floor: delays of 0 and 15 give 15
  // min, a lone 0 gives 1 min.
  return `Données différées de ${Math.max(1, ...delays)} min · ${DISCLAIMER}`;
}

export function unavailableText(reason: UnavailableQuote['reason']): string {
  return UNAVAILABLE_TEXTS[reason];
}
