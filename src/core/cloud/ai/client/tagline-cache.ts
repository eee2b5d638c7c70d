/*
 * Stores a stamped entry for each work the service was asked about, with or without a line.
 * `missing` tells which works to ask for, `remember` records the reply, and `lines` returns what
 * can be shown. Keeping the null results stops the same works from being sent on every call.
 */
import { type Clock, DAY_MS, isRecord, type Logger, orNull } from '@/core/base';
import type { KeyValueRepository } from '@/core/store';

const TAGLINE_RETRY_MS = 14 * DAY_MS;
const TAGLINE_TTL_MS = 180 * DAY_MS;
const TAGLINE_CACHE_MAX = 1000;

const KEY_PREFIX = 'ivro.ai.tl.';

/** A null line records that the service had no tagline. */
export type TaglineEntry = { line: string | null; at: number };

export class TaglineCache {
  constructor(
    private readonly kv: Pick<KeyValueRepository, 'get' | 'set' | 'pruneStamped'>,
    private readonly now: Clock,
    private readonly logger?: Logger,
  ) {}

  async read(key: string): Promise<TaglineEntry | null> {
    const stored = await orNull(() => this.kv.get(KEY_PREFIX + key), this.logger, 'tagline_not_read');
    if (!isRecord(stored)) return null;
    const { line, at } = stored;
    // A malformed entry reads as absent, so `missing` offers its key again.
    return typeof at === 'number' && (line === null || typeof line === 'string') ? { line, at } : null;
  }

  async lines(keys: readonly string[]): Promise<Map<string, string>> {
    const lines = new Map<string, string>();
    for (const key of keys) {
      const line = (await this.read(key))?.line;
      if (line) lines.set(key, line);
    }
    return lines;
  }

  /** The keys worth asking the service for. */
  async missing(keys: readonly string[]): Promise<string[]> {
    const missing: string[] = [];
    for (const key of keys) {
      const entry = await this.read(key);
      // A stored line is not asked for again. A null one is from day 14 on: at 13 days it still
      // waits.
      if (!entry || (entry.line === null && this.now() - entry.at >= TAGLINE_RETRY_MS)) missing.push(key);
    }
    return missing;
  }

  async remember(lines: ReadonlyMap<string, string>, keys: readonly string[]): Promise<void> {
    const at = this.now();
    // Goes over the keys asked, not the lines received, so works the reply left out get a null
    // entry.
    for (const key of keys) await this.kv.set(KEY_PREFIX + key, { line: lines.get(key) ?? null, at });
    const limits = { olderThan: at - TAGLINE_TTL_MS, keep: TAGLINE_CACHE_MAX };
    await orNull(() => this.kv.pruneStamped(KEY_PREFIX, limits), this.logger, 'taglines_not_pruned');
  }
}
