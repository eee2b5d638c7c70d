/*
 * Finds the channels of a source whose streams keep failing, and keeps a list of hidden channel
 * ids for each source in the key-value store. `find` judges by the failure figures of the variants
 * and leaves out what is hidden. Hiding and restoring change only those lists, never the channels
 * or their figures.
 */
import { DAY_MS, textsOf } from '@/core/base';
import { selectByIds } from '@/core/store/batches';
import type { Database } from '@/core/store/database';
import { KeyValueRepository } from '@/core/store/key-value-repository';
import { HIDDEN_DEAD_PREFIX, hiddenListKey, isNotHidden } from './hidden-lists';
import type { DeadChannel } from './source';

/**
 * Both limits must be met: three failures in a row within an hour are not enough, nor are two
 * spread over a week.
 */
const DEAD_MIN_FAILURES = 3;
const DEAD_MIN_DAYS = 3;

/** The channels that have stopped working on a source for good, and those the user chose to hide. */
export class DeadChannelsRepository {
  private readonly kv: KeyValueRepository;

  constructor(private readonly database: Database) {
    this.kv = new KeyValueRepository(database);
  }

  /** The channels that are dead on this source, have no working stream on any enabled one, and aren't hidden. */
  find(sourceId: string, now: number): Promise<DeadChannel[]> {
    // The streak must have begun by this time. With `now` at day 10 the cutoff is day 7, so one
    // dating from day 8 doesn't count yet.
    const cutoff = now - DEAD_MIN_DAYS * DAY_MS;
    const notHidden = isNotHidden('c.id');
    // One stream of the channel on an enabled source is enough to keep it out if it was never
    // tried, has fewer than three failures in a row, or began failing after the cutoff. Grouping
    // gives a channel with several dead variants one row, with the latest start among their
    // streaks. The parameters follow the order of the placeholders, so those of `notHidden` come
    // last.
    return this.database.driver.all<DeadChannel>(
      `SELECT c.id AS channelId, c.name, MAX(stats.failing_since) AS failingSince
       FROM variant_stats stats
       CROSS JOIN entries e ON e.id = stats.variant_id
       CROSS JOIN channels c ON c.canonical_key = e.canonical_key
       WHERE e.source_id = ? AND e.kind = 'live'
         AND stats.consecutive_failures >= ${DEAD_MIN_FAILURES} AND stats.failing_since <= ?
         AND NOT EXISTS (
           SELECT 1 FROM entries other
           CROSS JOIN sources s ON s.id = other.source_id AND s.enabled = 1
           LEFT JOIN variant_stats health ON health.variant_id = other.id
           WHERE other.kind = 'live' AND other.canonical_key = e.canonical_key
             AND (health.variant_id IS NULL
               OR health.consecutive_failures < ${DEAD_MIN_FAILURES} OR health.failing_since > ?))
         AND ${notHidden.sql}
       GROUP BY c.id
       ORDER BY failingSince, c.name`,
      [sourceId, cutoff, cutoff, ...notHidden.params],
    );
  }

  async hide(sourceId: string, channelIds: readonly string[]): Promise<void> {
    // The set keeps an id that is hidden twice from being stored twice.
    await this.kv.update(hiddenListKey(sourceId), (stored) => [
      ...new Set([...textsOf(stored), ...channelIds]),
    ]);
  }

  restore(sourceId: string): Promise<void> {
    return this.kv.delete(hiddenListKey(sourceId));
  }

  /** Restores the channels that this source offers, whatever source they were hidden on. */
  async restoreOffered(sourceId: string): Promise<void> {
    // The unary plus keeps SQLite from using an index on `source_id` for this condition. It
    // doesn't change which rows match.
    const offered = await selectByIds<{ id: string }>(
      this.database.driver,
      [...(await this.allHidden())],
      (marks) =>
        `SELECT id FROM channels WHERE id IN (${marks}) AND EXISTS (
           SELECT 1 FROM entries WHERE canonical_key = channels.canonical_key AND +source_id = ?)`,
      [sourceId],
    );
    if (offered.length === 0) return;
    const restored = new Set(offered.map(({ id }) => id));
    // A channel may be on the lists of several sources, so it is taken off each of them; otherwise
    // it would still count as hidden.
    for (const key of (await this.kv.withPrefix(HIDDEN_DEAD_PREFIX)).keys())
      await this.kv.update(key, (stored) => textsOf(stored).filter((id) => !restored.has(id)));
  }

  async hiddenCount(sourceId: string): Promise<number> {
    return (await this.hiddenOf(sourceId)).length;
  }

  async hiddenOf(sourceId: string): Promise<string[]> {
    return textsOf(await this.kv.get(hiddenListKey(sourceId)));
  }

  async allHidden(): Promise<Set<string>> {
    const lists = await this.kv.withPrefix(HIDDEN_DEAD_PREFIX);
    // A channel hidden on two sources appears once here, so the size can be less than the sum of
    // the `hiddenCount` results.
    return new Set([...lists.values()].flatMap((list) => textsOf(list)));
  }
}
