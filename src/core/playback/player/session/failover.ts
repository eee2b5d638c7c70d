import { type FailureKind, type PlayItem, TimerSlot } from '@/core/base';
import { isReplayItem } from '@/core/catalogue';
import { type PlaybackCandidate, toMediaSource } from '@/core/playback/player/candidates';
import { type EngineError, isUndecodable, type MediaSource } from '@/core/playback/player/engine';
import { guarded, inBackground } from '@/core/playback/player/guarded';
import type { PlaybackAttempt, PlayerState } from '@/core/playback/player/player-state';
import { shownTitle } from '@/core/playback/player/titles';
import { Attempt } from './attempt';
import type { SessionContext } from './context';
import { DropHistory } from './drop-history';
import { retryDelayMs } from './retry-schedule';

/** Some panels refuse a new stream for up to that long after the one before. */
const PANEL_REFUSAL_MS = 1000;
const AFTER_REFUSAL = { kind: 'reconnect', delayMs: PANEL_REFUSAL_MS } as const;
/** Each sound of a version may turn out to be one that the device can't decode. */
const SOUND_TRIES = 4;

type FailoverPlan = {
  item: PlayItem;
  candidates: readonly PlaybackCandidate[];
  resumeAtMs: () => number;
  beforeLoad: () => void;
  switchPlayer: () => boolean;
};

/** Keeps one item playing: tries its candidates in order, reconnects one that drops, and starts over when all fail. */
export class Failover {
  private current: Attempt | null = null;
  /** Incremented by each retry and by `close`, which a listener or a hook may call in the middle of a step. */
  private pass = 0;
  private hasLoadedInPass = false;
  private drops = new DropHistory();
  /** A version that lacks its picture or its sound on this device: better than none, should no other play. */
  private lastResort: PlaybackCandidate | null = null;
  /** They count as failures once another version plays in their place: until then, the user may leave the item. */
  private uncounted: Attempt[] = [];
  /** A version turned out to have no sound for this device. The panel may refuse the next ones because of it. */
  private hasSoundless = false;
  /** The next version that the panel refuses is tried again, before the one without sound plays. */
  private hasExtraTry = false;
  /** How often the panel refused to open a version again for another of its sounds. */
  private refusedReopenings = 0;
  private liveRetries = 0;
  /** When the last load began or, until the next one, when playback was lost. */
  private waitingSince: number;
  private readonly retryTimer: TimerSlot;

  constructor(
    private readonly plan: FailoverPlan,
    private readonly context: SessionContext,
  ) {
    this.waitingSince = context.now();
    this.retryTimer = new TimerSlot(context.timers);
  }

  /** The attempt whose source the engine holds. */
  get attempt(): Attempt | null {
    return this.current?.isLoaded ? this.current : null;
  }

  get waitingMs(): number {
    return this.context.now() - this.waitingSince;
  }

  /** Resolves when the first attempt has reached the engine or has been abandoned. */
  async start(): Promise<void> {
    if (this.pass === 0) await this.tryCandidate(0);
  }

  async retry(): Promise<void> {
    this.attempt?.release();
    this.close();
    this.drops = new DropHistory();
    this.hasLoadedInPass = false;
    this.lastResort = null;
    this.refusedReopenings = 0;
    this.forgetUndecodable();
    await this.moveTo(0, { failure: null, attempts: [] });
  }

  close(): void {
    this.pass += 1;
    this.current?.end();
    this.retryTimer.cancel();
  }

  /** The first frames of the attempt are playing. */
  started(attempt: Attempt, startupMs: number): void {
    const { state, deps } = this.context;
    attempt.start();
    this.liveRetries = 0;
    if (attempt.candidate !== this.lastResort) this.lastResort = null;
    this.reportReplacedBy(attempt);
    this.report(attempt, startupMs);
    inBackground(this.context.deps.logger, 'start_hook_failed', () =>
      deps.onStarted?.(this.plan.item, attempt.candidate.variantId),
    );
    if (attempt.isOver) return;
    state.publish({
      hasPlayed: true,
      liveRetry: false,
      connectionBlock: null,
      isAccountFull: false,
      attempts: this.attemptsWith(attempt, 'ok', startupMs),
    });
  }

  failed(attempt: Attempt, error: EngineError): void {
    const recovery = this.recoveryFrom(attempt, error);
    if (recovery?.kind === 'switched') return;

    const { pass } = this;
    const isBeyondDevice = isUndecodable(error);
    const isSoundless = isBeyondDevice && !attempt.hasStarted;
    attempt.release(error);
    if (recovery?.kind === 'reconnect') {
      void this.moveTo(attempt.index, {}, recovery.delayMs);
      return;
    }
    if (isBeyondDevice) this.lastResort = attempt.candidate;
    else if (attempt.index >= this.plan.candidates.length) this.lastResort = null;
    this.hasExtraTry = isSoundless;
    this.hasSoundless ||= isSoundless;
    if (isBeyondDevice || this.hasSoundless) this.uncounted.push(attempt);
    else this.report(attempt, null);
    if (pass !== this.pass) return;
    const next = isBeyondDevice ? this.nextVersionIndex(attempt) : attempt.index + 1;
    void this.moveTo(next, { attempts: this.attemptsWith(attempt, error.code, null) });
  }

  /** How the same version may go on, if it isn't given up. */
  private recoveryFrom(attempt: Attempt, error: EngineError) {
    // Once the panel lets it be opened again, it can be heard by another of its sounds.
    if (error.code === 'reopening-refused' && this.refusedReopenings < SOUND_TRIES) {
      this.refusedReopenings += 1;
      this.lastResort = attempt.candidate;
      return AFTER_REFUSAL;
    }
    if (this.hasExtraTry && attempt.isRefusal(error)) {
      this.hasExtraTry = false;
      return AFTER_REFUSAL;
    }
    const isDropped = attempt.hasStarted && !isUndecodable(error);
    return isDropped ? this.recoveryOf(attempt) : null;
  }

  /** The candidates of one version differ in their container, not in their picture and sound. */
  private nextVersionIndex({ index, candidate }: Attempt): number {
    const { candidates } = this.plan;
    const isOther = ({ variantId }: PlaybackCandidate) => variantId !== candidate.variantId;
    const next = candidates.findIndex((other, place) => place > index && isOther(other));
    return next < 0 ? Math.max(candidates.length, index + 1) : next;
  }

  private recoveryOf(attempt: Attempt) {
    const { item, candidates, switchPlayer } = this.plan;
    attempt.clearStall();
    return this.drops.recover({
      at: this.context.now(),
      isLive: item.kind === 'live',
      candidateIndex: attempt.index,
      container: attempt.candidate.container,
      nextContainer: candidates[attempt.index + 1]?.container ?? null,
      switchPlayer,
    });
  }

  private async moveTo(index: number, changes: Partial<PlayerState>, delayMs?: number): Promise<void> {
    const { pass } = this;
    this.waitingSince = this.context.now();
    this.context.state.publish({ status: 'loading', ...changes });
    if (pass === this.pass) await this.tryCandidate(index, delayMs);
  }

  private async tryCandidate(index: number, delayMs?: number): Promise<void> {
    const { candidates } = this.plan;
    const mayBeLastResort = index < candidates.length + SOUND_TRIES;
    const candidate = candidates[index] ?? (mayBeLastResort ? this.lastResort : null);
    if (!candidate) return this.fail();

    const { current: previous } = this;
    const attempt: Attempt = new Attempt(candidate, index, this.context, (error) =>
      this.failed(attempt, error),
    );
    this.current = attempt;
    // Were the last resort refused, nothing would be left to play.
    const waitMs = delayMs ?? (candidates[index] ? 0 : PANEL_REFUSAL_MS);
    const isAccountChecked = !!previous?.isSkipped && previous.candidate.sourceId === candidate.sourceId;
    const credentials = await attempt.prepare(waitMs, isAccountChecked);
    if (attempt.isOver) return;

    // A version whose credentials are missing is skipped: another source may still have the item.
    const source = guarded(() => toMediaSource(candidate, credentials, this.plan.resumeAtMs()), null);
    if (source) this.load(attempt, source);
    else await this.tryCandidate(index + 1);
  }

  private load(attempt: Attempt, source: MediaSource): void {
    const { item, candidates, beforeLoad } = this.plan;
    const { variantId, label, sourceId } = attempt.candidate;
    this.hasLoadedInPass = true;
    this.waitingSince = this.context.now();
    this.context.state.publish({
      candidateIndex: candidates.indexOf(attempt.candidate),
      variantId,
      variantLabel: label,
      variantSourceId: sourceId,
    });
    if (attempt.isOver) return;
    beforeLoad();
    attempt.load({
      ...source,
      itemKey: `${item.kind}:${item.id}`,
      title: shownTitle(item.title),
      isLastResort: this.nextVersionIndex(attempt) >= candidates.length,
    });
  }

  private fail(): void {
    const delayMs = this.hasLoadedInPass ? retryDelayMs(this.plan.item, this.liveRetries) : null;
    this.context.engine.stop();
    if (delayMs === null) {
      this.context.engine.rest?.();
    } else {
      this.liveRetries += 1;
      this.retryTimer.arm(() => void this.retry(), delayMs);
    }
    this.context.state.publish({ status: 'error', failure: this.failureKind(), liveRetry: delayMs !== null });
  }

  private failureKind(): FailureKind {
    const { item, candidates } = this.plan;
    if (candidates.length > 0 && !this.hasLoadedInPass) return 'invalid-credentials';
    return isReplayItem(item) ? 'replay-unavailable' : 'stream-unavailable';
  }

  private reportReplacedBy({ candidate }: Attempt): void {
    const replaced = this.uncounted.filter((other) => other.candidate.variantId !== candidate.variantId);
    this.forgetUndecodable();
    for (const other of replaced) this.report(other, null);
  }

  private forgetUndecodable(): void {
    this.uncounted = [];
    this.hasSoundless = false;
    this.hasExtraTry = false;
  }

  private report({ candidate }: Attempt, startupMs: number | null): void {
    if (isReplayItem(this.plan.item)) return;
    inBackground(this.context.deps.logger, 'attempt_hook_failed', () =>
      this.context.deps.onAttempt?.(candidate.variantId, { ok: startupMs !== null, startupMs }),
    );
  }

  private attemptsWith({ candidate }: Attempt, outcome: string, startupMs: number | null): PlaybackAttempt[] {
    const { variantId, container } = candidate;
    return [...this.context.state.current.attempts, { variantId, container, outcome, startupMs }];
  }
}
