/*
 * Writes the short French texts of the tech and deals tabs: meta lines, prices, discounts, heat
 * and the deals attribution. Labels for a single value return null when there is nothing to show,
 * which lets the cards skip the element. Meta lines are joined from parts, and missing ones leave
 * no separator behind.
 */
import { dottedLine, joinWithEt, NO_BREAK_SPACE, type UiLanguage, withDe } from '@/core/base';
import { type Deal, formatMoney, isOutToday, type TechStory } from '@/core/cloud';
import { relativeTime } from '@/ui';

export const OUT_TODAY = 'Sorti aujourd’hui';

export const TECH_ATTRIBUTION =
  'Titres, extraits et images de Frandroid, Numerama, 01net, Les Numériques, Journal du Geek, Clubic, Presse-citron, des newsrooms d’Apple, Samsung et Google, et de The Verge et Engadget (traduits en français). Chaque article s’ouvre chez son éditeur, dans Ivro.';

export function techMeta(story: TechStory, now: number): string {
  const { sources, updatedAt, translated } = story;
  return dottedLine(
    isOutToday(story, now) && OUT_TODAY,
    sources[0]?.name,
    relativeTime(updatedAt, now),
    translated && 'traduit',
  );
}

export function moneyLabel(amount: number | null, currency: string, language: UiLanguage): string | null {
  return amount === null ? null : formatMoney(amount, currency, language);
}

export function discountLabel({ discountPct }: Deal): string | null {
  // Null and 0 both give no label. The no-break space keeps the percent sign on the same line as
  // the number.
  return discountPct ? `−${discountPct}${NO_BREAK_SPACE}%` : null;
}

export function heatLabel(heat: number | null): string | null {
  if (heat === null) return null;
  if (heat > 0) return `🔥 ${heat}°`;
  // The number is negated so that the typographic minus replaces the hyphen: −12 becomes "−"
  // followed by 12, not two signs.
  return heat < 0 ? `−${-heat}°` : '0°';
}

export function dealMeta({ merchant, source, at }: Deal, now: number): string {
  return dottedLine(merchant, `via ${source.name}`, relativeTime(at, now));
}

export function dealsAttribution(deals: readonly Deal[]): string {
  // The Set removes repeated source names and keeps the order in which they first appear.
  const names = joinWithEt([...new Set(deals.map(({ source }) => source.name))]);
  return `Bons plans${names && ` ${withDe(names)}`}. « Voir l’offre » ouvre la page d’origine, sans lien d’affiliation ajouté par Ivro. Les prix peuvent changer à tout moment.`;
}
