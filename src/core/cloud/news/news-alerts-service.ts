/*
 * Turns the news feed into phone notifications, at most one per poll. A poll reads the settings,
 * stops if alerts are off, and otherwise gives runAlertPass a callback that fetches the feed,
 * reads the ledger of past notices and asks planNewsAlert for the next one. Settings and ledger
 * have separate keys in the same store, so saving settings doesn't erase what was already
 * announced.
 */
import { type Clock, isRecord, SingleFlight } from '@/core/base';
import { type AlertPassDeps, type AlertPollResult, runAlertPass } from '@/core/cloud/feeds/feed-alerts';
import { assertQuietHours, QUIET_HOURS_OFF, type QuietHours, quietHoursFrom } from '@/core/device';
import type { NewsService } from './news-service';
import { type NewsAlertMode, newsLedgerFrom, planNewsAlert } from './plan-news-alert';

export const NEWS_ALERTS_KEY = 'news-alerts.settings';
const LEDGER_KEY = 'news-alerts.ledger';

export type NewsAlertSettings = { mode: NewsAlertMode; quietHours: QuietHours };

export const NEWS_ALERTS_OFF: NewsAlertSettings = { mode: 'off', quietHours: QUIET_HOURS_OFF };

type NewsAlertsDeps = AlertPassDeps & {
  news: Pick<NewsService, 'latest'>;
  now: Clock;
  hourOf?: (time: number) => number;
};

export class NewsAlertsService {
  private readonly pass = new SingleFlight<AlertPollResult>();

  constructor(private readonly deps: NewsAlertsDeps) {}

  get supported(): boolean {
    return this.deps.port.supported;
  }

  async settings(): Promise<NewsAlertSettings> {
    return newsAlertsFrom(await this.deps.kv.get(NEWS_ALERTS_KEY));
  }

  async setSettings(settings: NewsAlertSettings): Promise<void> {
    // Throws before the write, so refused hours leave the stored settings unchanged.
    assertQuietHours(settings.quietHours);
    await this.deps.kv.set(NEWS_ALERTS_KEY, settings);
  }

  /** Rejects only when the settings can't be read. */
  poll(): Promise<AlertPollResult> {
    // Polls that overlap share one pass and its result, so two callers at once can't both announce
    // the same story.
    return this.pass.run(async () => {
      const { mode, quietHours } = await this.settings();
      // Checked before the pass, so that no feed is requested while alerts are off.
      if (mode === 'off') return 'off';
      return runAlertPass(this.deps, LEDGER_KEY, async () => {
        const { news, kv, now, hourOf } = this.deps;
        const feed = await news.latest();
        if (!feed) return null;
        const ledger = newsLedgerFrom(await kv.get(LEDGER_KEY));
        return planNewsAlert({ feed, mode, ledger, now: now(), quietHours, hourOf });
      });
    });
  }
}

export function newsAlertsFrom(stored: unknown): NewsAlertSettings {
  if (!isRecord(stored)) return NEWS_ALERTS_OFF;
  // An unknown mode counts as off, while the quiet hours stored beside it are still read.
  const mode = stored.mode === 'breaking' || stored.mode === 'top' ? stored.mode : 'off';
  return { mode, quietHours: quietHoursFrom(stored.quietHours) };
}
