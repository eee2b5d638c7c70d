import { isYoungerThan, MINUTE_MS, orNull } from '@/core/base';
import { type PanelOrigin, panelProvider } from '@/core/import/panel-access';
import { leavesOneConnection, usesAllConnections } from '@/core/sources';
import type { EnrichmentDeps } from './enrichment-deps';
import { PLAYBACK_QUIET_MS, type PlaybackGate } from './playback-gate';
import { PROBE_INTERVAL_MS } from './probe-policy';

/** Some panels go on counting a stream for minutes after its end. */
const OWN_STREAM_MS = 6 * MINUTE_MS;
/** A panel may go on counting a film that Ivro has read for this long. */
const COUNTED_READ_MS = MINUTE_MS;
/** As for a read: a panel that is down must not hold up the others. */
const TIMEOUT_MS = 8000;

type Answer = { isFull: boolean; hasOneLeft: boolean; at: number; freeAt: number };

/**
 * Asks panels whether their account has a connection left. Many drop the older stream when it has none: reading
 * a film would then cut off whoever watches on another device.
 */
export class AccountWatch {
  private readonly answers = new Map<string, Answer>();
  private readonly readAt = new Map<string, number>();
  /** Ivro may have been ended while it played. */
  private readonly startedAt: number;

  constructor(private readonly deps: EnrichmentDeps & { gate: PlaybackGate }) {
    this.startedAt = deps.now();
  }

  async isFull(sourceId: string, origin: PanelOrigin): Promise<boolean> {
    const { gate, logger, now, sleep } = this.deps;
    await gate.untilPlaybackEnds();
    const last = this.answers.get(sourceId);
    if (last && isYoungerThan(PLAYBACK_QUIET_MS, last.at, now())) return last.isFull;
    const panel = panelProvider(this.deps, origin);
    const account = await orNull(() => panel.authenticate(TIMEOUT_MS), logger, 'account_not_read');
    // Without an answer, the last one holds. Without any, the reads tell whether the panel is down.
    const isFull = account ? usesAllConnections(account) : (last?.isFull ?? false);
    this.answers.set(sourceId, {
      isFull,
      hasOneLeft: account ? leavesOneConnection(account) : (last?.hasOneLeft ?? false),
      at: now(),
      freeAt: isFull ? (last?.freeAt ?? this.startedAt) : now(),
    });
    await sleep(PROBE_INTERVAL_MS);
    // The app may have been left in the meantime, for hours.
    return this.isFull(sourceId, origin);
  }

  /** Has the panel asked anew before the next read. */
  doubt(sourceId: string): void {
    const last = this.answers.get(sourceId);
    if (last) last.at = 0;
  }

  /** Whether somebody else watches, and leaves the last connection. */
  hasOneLeft(sourceId: string): boolean {
    return this.answers.get(sourceId)?.hasOneLeft ?? false;
  }

  noteRead(sourceId: string): void {
    this.readAt.set(sourceId, this.deps.now());
  }

  /** Whether the panel, asked at that time, may have counted a film that Ivro was reading. */
  mayCountRead(sourceId: string, askedAt: number): boolean {
    const readAt = this.readAt.get(sourceId);
    const now = this.deps.now();
    return readAt !== undefined && isYoungerThan(COUNTED_READ_MS + now - askedAt, readAt, now);
  }

  /** Whether a full account may only be counting Ivro's own last stream. Otherwise, somebody else watches. */
  mayComeFree(sourceId: string): boolean {
    const { gate, now } = this.deps;
    const freeAt = this.answers.get(sourceId)?.freeAt ?? this.startedAt;
    return isYoungerThan(OWN_STREAM_MS, Math.max(freeAt, gate.playbackEndedAt), now());
  }
}
