/*
 * Keeps one row of running figures for each variant that was tried, and separately the variant
 * pinned for a channel. Each attempt is folded into its row by a single statement, so nothing is
 * read beforehand. The pins neither read nor change those figures.
 */
import { flag } from '@/core/store/columns';
import type { Database } from '@/core/store/database';
import type { AttemptOutcome } from './records';

/** How well each stream variant starts, and the one the user pinned for a channel. */
export class VariantRepository {
  constructor(private readonly database: Database) {}

  async recordAttempt(variantId: string, { ok, startupMs, at }: AttemptOutcome): Promise<void> {
    // Null on success, which lets COALESCE keep the earlier `last_failure_at`. On a failure it
    // also offers a start for the streak, taken only if none is running: failures at 100 and 200
    // leave `failing_since` at 100.
    const failedAt = ok ? null : at;
    await this.database.driver.run(
      `INSERT INTO variant_stats
         (variant_id, attempts, successes, last_startup_ms, last_failure_at, consecutive_failures, failing_since)
       VALUES (?, 1, ?, ?, ?, ?, ?)
       ON CONFLICT (variant_id) DO UPDATE SET
         attempts = attempts + 1,
         successes = successes + excluded.successes,
         last_startup_ms = COALESCE(excluded.last_startup_ms, last_startup_ms),
         last_failure_at = COALESCE(excluded.last_failure_at, last_failure_at),
         consecutive_failures = CASE WHEN excluded.successes THEN 0 ELSE consecutive_failures + 1 END,
         failing_since = CASE WHEN excluded.successes THEN NULL ELSE COALESCE(failing_since, excluded.failing_since) END`,
      [variantId, flag(ok), startupMs, failedAt, flag(!ok), failedAt],
    );
  }

  /**
   * Gives null when the channel has no pin.
   */
  async override(channelId: string): Promise<string | null> {
    const sql = 'SELECT variant_id FROM variant_overrides WHERE channel_id = ?';
    return (await this.database.driver.get<{ variant_id: string }>(sql, [channelId]))?.variant_id ?? null;
  }

  /** null removes the pin. */
  async setOverride(channelId: string, variantId: string | null): Promise<void> {
    const { driver } = this.database;
    await (variantId === null
      ? driver.run('DELETE FROM variant_overrides WHERE channel_id = ?', [channelId])
      : driver.run('INSERT OR REPLACE INTO variant_overrides (channel_id, variant_id) VALUES (?, ?)', [
          channelId,
          variantId,
        ]));
  }
}
