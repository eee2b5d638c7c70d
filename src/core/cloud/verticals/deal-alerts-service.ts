/*
 * Turns stored settings, the current deals and a stored ledger into at most one deal notice per
 * poll. The settings are the gate: only if they are on and hold a usable keyword does a poll start
 * an alert pass, whose callback gathers the deals and the ledger for planDealAlert. Keywords are
 * normalized both when written and when read, so a hand-edited or older stored value meets the
 * same limits.
 */
import { type Clock, isRecord, orNull, SingleFlight, textsOf } from '@/core/base';
import {
  type AlertPassDeps,
  type AlertPollResult,
  parseAlertLedger,
  runAlertPass,
} from '@/core/cloud/feeds/feed-alerts';
import { normalizeKeywords } from './deal-keywords';
import { EMPTY_DEAL_LEDGER, planDealAlert } from './plan-deal-alert';
import type { Deal } from './verticals-feed';

export const DEAL_ALERTS_KEY = 'deal-alerts.settings';
const LEDGER_KEY = 'deal-alerts.ledger';

export type DealAlertSettings = { enabled: boolean; keywords: readonly string[] };

export const DEAL_ALERTS_OFF: DealAlertSettings = { enabled: false, keywords: [] };

type DealAlertsDeps = AlertPassDeps & {
  deals: () => Promise<readonly Deal[]>;
  /**
   * When either optional function is absent, planDealAlert receives undefined and uses its own
   * default: DEFAULT_CURRENCY here, localHour for hourOf.
   */
  currency?: () => string;
  now: Clock;
  hourOf?: (time: number) => number;
};

export class DealAlertsService {
  private readonly pass = new SingleFlight<AlertPollResult>();

  constructor(private readonly deps: DealAlertsDeps) {}

  get supported(): boolean {
    return this.deps.port.supported;
  }

  async settings(): Promise<DealAlertSettings> {
    const { kv, logger } = this.deps;
    return dealAlertsFrom(await orNull(() => kv.get(DEAL_ALERTS_KEY), logger, 'deal_settings_unreadable'));
  }

  setSettings({ enabled, keywords }: DealAlertSettings): Promise<void> {
    return this.deps.kv.set(DEAL_ALERTS_KEY, { enabled, keywords: normalizeKeywords(keywords) });
  }

  poll(): Promise<AlertPollResult> {
    return this.pass.run(async () => {
      const { enabled, keywords } = await this.settings();
      // Blank keywords vanish in normalization, so enabled settings with only [' '] also end here,
      // before any deal is requested.
      if (!enabled || keywords.length === 0) return 'off';
      return runAlertPass(this.deps, LEDGER_KEY, async () => {
        const { kv, currency, now, hourOf } = this.deps;
        // The deals come before the currency: a source like VerticalsService reads its currency
        // from the cached feed, which its deals() refreshes first.
        const deals = await this.deps.deals();
        const ledger = parseAlertLedger(await kv.get(LEDGER_KEY)) ?? EMPTY_DEAL_LEDGER;
        return planDealAlert({ deals, currency: currency?.(), keywords, ledger, now: now(), hourOf });
      });
    });
  }
}

export function dealAlertsFrom(stored: unknown): DealAlertSettings {
  // Anything but a record counts as switched off, and below only a literal true enables the
  // alerts.
  if (!isRecord(stored)) return DEAL_ALERTS_OFF;
  return { enabled: stored.enabled === true, keywords: normalizeKeywords(textsOf(stored.keywords)) };
}
