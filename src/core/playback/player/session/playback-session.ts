import type { PlayItem, PlayRequest } from '@/core/base';
import { buildCandidates, variantsToPlay } from '@/core/playback/player/candidates';
import {
  type EngineError,
  type EngineEvent,
  isUndecodable,
  type SeekWindow,
} from '@/core/playback/player/engine';
import { guarded } from '@/core/playback/player/guarded';
import { isRunning } from '@/core/playback/player/player-state';
import { clampSeek } from '@/core/playback/player/seek-window';
import { isInTail } from '@/core/playback/player/up-next';
import type { Attempt } from './attempt';
import type { SessionContext } from './context';
import { Failover } from './failover';
import { MediaSync } from './media-sync';
import { PauseKeeper } from './pause-keeper';
import { UpNextCountdown } from './up-next-countdown';

const LIVE_STREAM_ENDED: EngineError = { code: 'network', detail: 'live stream ended' };

/** The playback of one item, from `play` to the next `play` or `stop`: turns engine events into player state. */
export class PlaybackSession {
  readonly item: PlayItem;
  readonly isLive: boolean;
  readonly candidateCount: number;
  readonly failover: Failover;
  readonly media: MediaSync;
  readonly upNext: UpNextCountdown;
  private readonly pauseKeeper: PauseKeeper;
  private startAtMs: number;
  private reachedMs = 0;
  private isSoundless = false;
  private hasEnded = false;

  constructor(
    request: PlayRequest,
    private readonly context: SessionContext,
  ) {
    const candidates = buildCandidates(variantsToPlay(request), context.engine.capabilities());
    this.item = request.item;
    this.isLive = request.item.kind === 'live';
    this.candidateCount = candidates.length;
    this.startAtMs = request.startAtMs ?? 0;
    this.media = new MediaSync(this.item, context);
    this.pauseKeeper = new PauseKeeper(context.engine, context.output);
    this.upNext = new UpNextCountdown(this.item, context, () => this.pauseKeeper.isPaused && !this.hasEnded);
    this.failover = new Failover(
      {
        item: this.item,
        candidates,
        resumeAtMs: () => this.resumeAtMs,
        beforeLoad: () => this.beforeLoad(),
        switchPlayer: () => this.switchPlayer(),
      },
      context,
    );
  }

  get resumeAtMs(): number {
    return this.isLive ? 0 : Math.max(this.startAtMs, this.reachedMs);
  }

  close(): void {
    this.failover.close();
    this.upNext.close();
  }

  retry({ keepPause }: { keepPause: boolean }): Promise<void> {
    if (!keepPause) this.pauseKeeper.forget();
    return this.failover.retry();
  }

  togglePause(): void {
    const { status } = this.context.state.current;
    if (isRunning(status)) this.pauseKeeper.pause();
    else if (status === 'paused') this.pauseKeeper.resume();
  }

  pause(): void {
    const { status } = this.context.state.current;
    if (isRunning(status)) this.pauseKeeper.pause();
    else if (status !== 'paused') this.pauseKeeper.pauseOnceOpen();
    this.upNext.decline();
  }

  canSwitchPlayer(): boolean {
    return guarded(() => this.context.engine.canSwitchPlayer?.(), false);
  }

  switchPlayer(): boolean {
    return this.canSwitchPlayer() && guarded(() => this.context.engine.switchPlayer?.(), false);
  }

  seekWindow(): SeekWindow | null {
    const { engine, state } = this.context;
    // Between two loads the engine may still describe the stream it is letting go of.
    const window = this.failover.attempt && guarded(() => engine.seekWindow(), null);
    if (window || this.isLive) return window;
    const endMs = state.current.durationMs ?? 0;
    return endMs > 0 ? { startMs: 0, endMs, live: false } : null;
  }

  seekBy(deltaMs: number): void {
    const { positionMs } = this.context.state.current;
    // A resumed item that is still opening has no position yet, or reports 0.
    const fromMs = this.failover.attempt?.hasStarted ? positionMs : Math.max(positionMs, this.resumeAtMs);
    this.seek(fromMs + deltaMs);
  }

  seek(ms: number): void {
    const { engine, state, sleep, now } = this.context;
    const seekWindow = this.seekWindow();
    if (!seekWindow) return;
    const positionMs = clampSeek(seekWindow, ms);
    this.startAtMs = 0;
    this.reachedMs = positionMs;
    this.hasEnded = false;
    this.context.tracker.seeked(now());
    state.batch(() => {
      sleep.awaitEnd();
      this.upNext.withdraw();
      state.publish({ positionMs, seekWindow });
      engine.seek(positionMs);
    });
  }

  /**
   * While the engine holds no source of this session, its events are about a stream that was already
   * released.
   */
  onEngineEvent(event: EngineEvent): void {
    const { attempt } = this.failover;
    if (!attempt) return;
    switch (event.type) {
      case 'loading':
        this.media.beforeHandOver();
        if (attempt.hasStarted) this.onHandOver();
        else this.context.state.publish({ status: 'loading' });
        break;
      case 'playing':
        this.onPlaying(attempt);
        break;
      case 'paused':
        if (attempt.hasStarted) this.onPaused();
        break;
      case 'buffering':
        if (attempt.hasStarted) this.onBuffering(attempt, event.buffering);
        break;
      case 'time':
        this.onTime(attempt, event.positionMs, event.durationMs);
        break;
      case 'ended':
        this.onEnded(attempt);
        break;
      case 'soundless':
        this.onSoundless();
        break;
      case 'error':
        // What plays next may be heard in another language, and want other subtitles.
        if (isUndecodable(event.error)) this.media.beforeHandOver();
        this.failover.failed(attempt, event.error);
        break;
      default:
        throw new Error(`Unhandled engine event ${JSON.stringify(event satisfies never)}`);
    }
  }

  private beforeLoad(): void {
    this.media.beforeLoad();
    this.pauseKeeper.beforeLoad();
  }

  private onHandOver(): void {
    this.context.tracker.handedOver();
    this.pauseKeeper.beforeHandOver();
  }

  private onPlaying(attempt: Attempt): void {
    attempt.clearStall();
    this.context.tracker.playing();
    // The first report of a position is up to a second away: until then, a skip would count from 0.
    const resumed = !attempt.hasStarted && this.resumeAtMs > 0 && { positionMs: this.resumeAtMs };
    if (!attempt.hasStarted) {
      const startupMs = this.failover.waitingMs;
      this.context.tracker.started(this.context.now(), startupMs);
      this.failover.started(attempt, startupMs);
    }
    if (attempt.isOver) return;
    this.hasEnded = false;
    this.pauseKeeper.onPlaying();
    if (attempt.isOver) return;
    this.context.state.publish({ status: this.pauseKeeper.isPaused ? 'paused' : 'playing', ...resumed });
    this.media.syncMedia(attempt);
  }

  private onPaused(): void {
    const { state } = this.context;
    // A player that runs out of data also reports "paused". If we believed it, the stall would never time
    // out.
    if (state.current.status === 'buffering' && !this.pauseKeeper.isPaused) return;
    this.pauseKeeper.onPaused();
    state.publish({ status: 'paused' });
  }

  private onBuffering(attempt: Attempt, isBuffering: boolean): void {
    this.context.tracker.buffering(this.context.now(), isBuffering);
    if (isBuffering) attempt.armStall(this.isLive);
    else attempt.clearStall();
    this.context.state.publish({ status: isBuffering ? 'buffering' : 'playing' });
  }

  private onTime(attempt: Attempt, positionMs: number, durationMs: number | null): void {
    const { state, sleep, output } = this.context;
    // A stream that is still opening reports position 0, which must not become the place to resume from.
    if (attempt.hasStarted) {
      this.reachedMs = positionMs;
      // Once the start position is reached, a lower one means that the item was rewound, perhaps outside the app.
      if (positionMs >= this.startAtMs) this.startAtMs = 0;
    }
    state.publish({ positionMs, durationMs });
    this.media.syncMedia(attempt);
    if (attempt.isOver || this.isLive) return;
    sleep.onTime(positionMs, durationMs, output.effectiveRate);
    if (isInTail(positionMs, durationMs)) this.upNext.offer();
  }

  /** Each reconnect reports it again. */
  private onSoundless(): void {
    if (this.isSoundless) return;
    this.isSoundless = true;
    this.context.deps.onSoundless?.();
  }

  private onEnded(attempt: Attempt): void {
    const { state, sleep } = this.context;
    this.hasEnded = true;
    if (this.isLive && attempt.hasStarted) {
      this.failover.failed(attempt, LIVE_STREAM_ENDED);
    } else if (!sleep.onEnded()) {
      if (attempt.hasStarted) this.pauseKeeper.hold();
      state.publish({ status: 'paused' });
      this.upNext.offer();
    }
  }
}
