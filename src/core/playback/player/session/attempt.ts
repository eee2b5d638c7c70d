import { orNull, type StreamCredentials, TimerSlot } from '@/core/base';
import type { PlaybackCandidate } from '@/core/playback/player/candidates';
import { type EngineError, isUndecodable, type MediaSource } from '@/core/playback/player/engine';
import { guarded } from '@/core/playback/player/guarded';
import type { SessionContext } from './context';
import { Waits } from './waits';

const STARTUP_TIMEOUT_MS = 15_000;
const STOP_WAIT_MAX_MS = 3000;
const LIVE_STALL_MS = 8000;
const LIVE_STALL_BUFFERED_MS = 20_000;
const BUFFER_EMPTY_MS = 500;

const STARTUP_TIMED_OUT: EngineError = { code: 'timeout', detail: 'startup timeout' };
const STALLED: EngineError = { code: 'timeout', detail: 'live stall' };

type Phase = 'preparing' | 'loading' | 'started' | 'over';

/** One attempt to play one candidate. It owns its timers and cancels them when it ends. */
export class Attempt {
  private phase: Phase = 'preparing';
  /** False while the engine may still give the source up without having opened it. */
  private isOpened = false;
  /** The engine knew beforehand that the device can't decode the source. */
  isSkipped = false;
  private readonly waits: Waits;
  /** Watches the start-up until the stream plays, and its stalls from then on. */
  private readonly watchdog: TimerSlot;

  constructor(
    readonly candidate: PlaybackCandidate,
    readonly index: number,
    private readonly context: SessionContext,
    private readonly onTimeout: (error: EngineError) => void,
  ) {
    this.waits = new Waits(context.timers);
    this.watchdog = new TimerSlot(context.timers);
  }

  get isLoaded(): boolean {
    return this.phase === 'loading' || this.phase === 'started';
  }

  get hasStarted(): boolean {
    return this.phase === 'started';
  }

  get isOver(): boolean {
    return this.phase === 'over';
  }

  /**
   * Waits until the previous connection is released, since many accounts allow only one. Returns early if the
   * attempt ends.
   */
  async prepare(delayMs: number, isAccountChecked: boolean): Promise<StreamCredentials | null> {
    const { deps, guard } = this.context;
    const credentials = await orNull(() => deps.credentials(this.candidate.sourceId));
    await this.engineStopped();
    if (delayMs > 0) await this.waits.wait(delayMs);
    if (!isAccountChecked) await guard.guardConnection(this.candidate.sourceId, this.waits);
    this.waits.close();
    return credentials;
  }

  load(source: MediaSource): void {
    const { engine } = this.context;
    this.phase = 'loading';
    this.watchdog.arm(() => this.onTimeout(STARTUP_TIMED_OUT), this.startupTimeoutMs(source));
    engine.load(source);
    // The engine may have reported a failure from inside `load`.
    this.isOpened = this.isLoaded;
    if (this.isOpened) engine.play();
  }

  start(): void {
    this.phase = 'started';
    this.watchdog.cancel();
  }

  /** A live stream is given up sooner, unless it still holds media to play. */
  armStall(isLive: boolean): void {
    if (this.watchdog.armed) return;
    const giveUp = () => {
      if (this.isBuffering()) this.onTimeout(STALLED);
    };
    const extendOrGiveUp = () => {
      if (!this.isBuffering() || !this.holdsMedia()) giveUp();
      else this.watchdog.arm(giveUp, LIVE_STALL_BUFFERED_MS - LIVE_STALL_MS);
    };
    if (isLive) this.watchdog.arm(extendOrGiveUp, LIVE_STALL_MS);
    else this.watchdog.arm(giveUp, LIVE_STALL_BUFFERED_MS);
  }

  clearStall(): void {
    this.watchdog.cancel();
  }

  /** Otherwise, the server has accepted the stream, even if it never came to play. */
  isRefusal(error: EngineError): boolean {
    return !this.hasStarted && error.code !== 'timeout' && !isUndecodable(error);
  }

  /**
   * Ends the attempt and frees the engine. After a transport failure the player itself is fine, and is kept
   * alive.
   */
  release(error?: EngineError): void {
    const { engine } = this.context;
    const canPark = this.hasStarted && (error?.code === 'network' || error?.code === 'http');
    this.isSkipped = error?.code === 'undecodable' && !this.isOpened;
    this.end({ wasRefused: error !== undefined && this.isRefusal(error) });
    if (canPark && engine.park) engine.park();
    else engine.stop();
  }

  /** A panel also counts a stream that it accepted and that never came to play. */
  end({ wasRefused = false } = {}): void {
    if (this.isOpened && !this.isOver && !wasRefused) this.context.guard.noteRelease();
    this.phase = 'over';
    this.waits.close();
    this.watchdog.cancel();
  }

  private async engineStopped(): Promise<void> {
    const stopped = guarded(() => this.context.engine.stopped?.(), null);
    if (stopped) await Promise.race([orNull(() => stopped), this.waits.wait(STOP_WAIT_MAX_MS)]);
  }

  private startupTimeoutMs(source: MediaSource): number {
    const { deps, engine } = this.context;
    const budgetMs = guarded(() => engine.startupBudgetMs?.(source), 0);
    return Math.max(deps.startupTimeoutMs ?? STARTUP_TIMEOUT_MS, Number.isFinite(budgetMs) ? budgetMs : 0);
  }

  private isBuffering(): boolean {
    return this.context.state.current.status === 'buffering';
  }

  private holdsMedia(): boolean {
    return guarded(() => this.context.engine.stats?.()?.bufferedMs, 0) >= BUFFER_EMPTY_MS;
  }
}
