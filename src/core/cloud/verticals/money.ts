/*
 * Formats amounts with grouped digits in French or English style. Both public functions end in
 * unsignedNumber, which works on the absolute value, so a caller that needs a sign must add it.
 */
import { groupDigits, NO_BREAK_SPACE } from '@/core/base';

const MONEY_SYMBOLS = new Map([
  ['EUR', '€'],
  ['GBP', '£'],
  ['USD', '$'],
  ['CAD', '$'],
]);

/** A price: "1 234,50 €" in French, "$1,234.50" otherwise. Whole amounts have no decimals. */
export function formatMoney(amount: number, currency: string, language: string): string {
  const decimals = Number.isInteger(amount) ? 0 : 2;
  const symbol = MONEY_SYMBOLS.get(currency) ?? currency;
  if (language === 'fr') return frenchNumber(amount, decimals) + NO_BREAK_SPACE + symbol;
  return symbol + unsignedNumber(amount, decimals, '.', ',');
}

/** Never writes a sign. */
export function frenchNumber(value: number, decimals: number): string {
  return unsignedNumber(value, decimals, ',');
}

function unsignedNumber(value: number, decimals: number, point: string, groupSeparator?: string): string {
  // Rounding comes before the split, so a carry reaches the whole part: 19.999 becomes "20.00",
  // then "20,00". With 0 decimals there is no fraction, and so no point.
  const [whole, ...fraction] = Math.abs(value).toFixed(decimals).split('.');
  return [groupDigits(Number(whole), groupSeparator), ...fraction].join(point);
}
