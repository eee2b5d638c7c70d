/*
 * Chooses the deal to announce and writes its notice, without touching storage. The caller passes
 * in the ledger of earlier notices and gets back the one to keep, pruned even when there is
 * nothing to announce. Cheap refusals by hour and daily count come first; then the deals are
 * filtered, matched with a keyword and sorted, and the best one is recorded in the returned
 * ledger.
 */
import { collapseSpaces, DAY_MS, HOUR_MS, localHour } from '@/core/base';
import {
  type AlertLedger,
  type AlertPlan,
  fitNoticeText,
  NOTICE_DELAY_MS,
  pruneAlertLedger,
  wasAnnounced,
  withAnnounced,
} from '@/core/cloud/feeds/feed-alerts';
import { newsTarget } from '@/core/cloud/news/news-target';
import { matchesKeyword, normalizeKeywords } from './deal-keywords';
import { formatMoney } from './money';
import { DEFAULT_CURRENCY, type Deal } from './verticals-feed';

export const DEALS_PER_DAY = 3;
const DEAL_ALERT_ID_PREFIX = 'ivro.deal.';
const HOT_DEGREES = 100;
const HOT_DISCOUNT_PCT = 20;
const MAX_DEAL_AGE_MS = 6 * HOUR_MS;
const FUTURE_TOLERANCE_MS = HOUR_MS;
const KEY_MEMORY_MS = 7 * DAY_MS;
const FIRST_HOUR = 8;
/**
 * Inclusive: with whole hours, 21:59 still passes and 22:00 doesn't.
 */
const LAST_HOUR = 21;

export type DealAlertLedger = AlertLedger;

export const EMPTY_DEAL_LEDGER: DealAlertLedger = { keys: {}, sent: [] };

type DealAlertInput = {
  deals: readonly Deal[];
  currency?: string;
  keywords: readonly string[];
  ledger: DealAlertLedger;
  now: number;
  hourOf?: (time: number) => number;
};

/** At most one notice: the hottest recent deal that holds one of the keywords. */
export function planDealAlert(input: DealAlertInput): AlertPlan<DealAlertLedger> {
  const { deals, currency = DEFAULT_CURRENCY, now, hourOf = localHour } = input;
  // Pruned before the count below, so that old sendings free their place: one made exactly a day
  // ago still counts towards the three, one a millisecond older doesn't.
  const ledger = pruneAlertLedger(input.ledger, now, KEY_MEMORY_MS);
  const hour = hourOf(now);
  if (hour < FIRST_HOUR || hour > LAST_HOUR || ledger.sent.length >= DEALS_PER_DAY)
    return { notice: null, ledger };

  const keywords = normalizeKeywords(input.keywords);
  // Equal heat is settled by the later date. An unrated deal counts as 0 here, so even a 60 %
  // discount ranks behind a rated deal, which needs 100 degrees to get this far.
  const [best] = deals
    .filter((deal) => !wasAnnounced(ledger, deal.key) && isHotDeal(deal) && isRecent(deal, now))
    .flatMap((deal) => {
      // The user's order decides which keyword the notice names when a title holds several.
      const keyword = keywords.find((candidate) => matchesKeyword(deal.title, candidate));
      return keyword ? [{ deal, keyword }] : [];
    })
    .sort(({ deal: a }, { deal: b }) => (b.heat ?? 0) - (a.heat ?? 0) || b.at - a.at);
  if (!best) return { notice: null, ledger };

  const { deal, keyword } = best;
  return {
    notice: {
      id: DEAL_ALERT_ID_PREFIX + deal.key,
      at: now + NOTICE_DELAY_MS,
      title: `Bon plan · ${keyword}`,
      body: describeDeal(deal, currency),
      target: newsTarget(`deal:${deal.key}`, deal.url),
    },
    ledger: withAnnounced(ledger, deal.key, now),
  };
}

/** The discount only counts for a deal that nobody has rated. */
function isHotDeal({ heat, discountPct }: Pick<Deal, 'heat' | 'discountPct'>): boolean {
  // A deal at 80 degrees with 60 % off fails, while an unrated one with 20 % off passes.
  return heat === null ? (discountPct ?? 0) >= HOT_DISCOUNT_PCT : heat >= HOT_DEGREES;
}

function isRecent({ at }: Deal, now: number): boolean {
  // Both limits are inclusive: a deal may be up to six hours old, or dated up to one hour ahead of
  // this clock.
  return now - at <= MAX_DEAL_AGE_MS && at - now <= FUTURE_TOLERANCE_MS;
}

// Only the feed's own texts are collapsed: the price keeps its no-break spaces.
function describeDeal({ title, price, merchant }: Deal, currency: string): string {
  const cost = price === null ? '' : ` — ${formatMoney(price, currency, 'fr')}`;
  const seller = merchant ? ` chez ${collapseSpaces(merchant)}` : '';
  return fitNoticeText(collapseSpaces(title) + cost + seller);
}
