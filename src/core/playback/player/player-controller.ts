/*
 * Turns playback commands into calls on the engine, the output controls, the sleep timer and the
 * current session. Whatever starts an item ends up in `open`, which builds a session, closes the
 * previous one, resets the state and then starts the new session's failover. Engine events come
 * the other way, through one subscription that hands them to whichever session is current when
 * they arrive. Sessions share the state store, guard, tracker and timer through one context
 * object. Most commands do nothing without a session, and `open` does nothing after `dispose`.
 */
import { type PlayRequest, systemClock, systemTimers } from '@/core/base';
import { NO_SUBTITLE_SUPPORT, type PlayerEngine, type SubtitleStyle, type SubtitleSupport } from './engine';
import { guarded } from './guarded';
import { HealthTracker } from './health/health-tracker';
import { IDLE_HEALTH, readHealth } from './health/read-health';
import type { PlayerHealth } from './health/stream-verdict';
import { OutputControls } from './output-controls';
import type { PlayerControllerDeps } from './player-deps';
import { isRunning, type PlayerPresentation, type PlayerState, PlayerStateStore } from './player-state';
import { ConnectionGuard } from './session/connection-guard';
import type { SessionContext } from './session/context';
import { PlaybackSession } from './session/playback-session';
import { type SleepChoice, SleepTimer } from './sleep-timer';
import { DEFAULT_TRACK_PREFERENCES, type TrackPreferences } from './tracks/track-choice';
import { TrackMemory } from './tracks/track-memory';

/** The one player of the app. It holds what outlives an item; each `play` opens a new session for the rest. */
export class PlayerController {
  readonly trackMemory: TrackMemory;
  private readonly engine: PlayerEngine;
  private readonly state = new PlayerStateStore();
  private readonly output: OutputControls;
  private readonly sleep: SleepTimer;
  private readonly context: SessionContext;
  private readonly unsubscribe: () => void;
  private session: PlaybackSession | null = null;
  private trackPrefs = DEFAULT_TRACK_PREFERENCES;
  private isDisposed = false;

  constructor(deps: PlayerControllerDeps) {
    const { engine, connections, now = systemClock, timers = systemTimers } = deps;
    const { state } = this;
    this.engine = engine;
    this.trackMemory = deps.trackMemory ?? new TrackMemory();
    this.output = new OutputControls(engine, state);
    this.sleep = new SleepTimer({
      now,
      timers,
      canFade: () => this.canSetVolume(),
      playing: () => isRunning(state.current.status),
      fade: (level) => this.output.fade(level),
      // Going through `stop` leaves the same idle state as a stop by the user, with the session
      // closed and the timer cleared.
      finish: () => {
        engine.pause();
        this.stop();
      },
      onChange: (sleep) => state.publish({ sleep }),
    });
    // Built once and passed to each new session, so the guard and the tracker live longer than an
    // item. `closeSession` therefore has to reset the tracker by hand.
    this.context = {
      deps,
      engine,
      now,
      timers,
      state,
      output: this.output,
      sleep: this.sleep,
      guard: new ConnectionGuard({ connections, state, now }),
      tracker: new HealthTracker(),
      trackMemory: this.trackMemory,
      // A function rather than a value, because `setTrackPreferences` replaces the object and a
      // running session must see the new one.
      trackPreferences: () => this.trackPrefs,
      // Moving on to another item this way keeps the sleep timer running, unlike `play`, and keeps
      // a mini player mini.
      playNext: (request) => this.open(request, this.visiblePresentation(), { carrySleep: true }),
    };
    // Looks up the session at the time of the event, so an event that arrives between two sessions
    // is dropped.
    this.unsubscribe = engine.subscribe((event) => this.session?.onEngineEvent(event));
  }

  /** The same object until the next change. */
  readonly getState = (): PlayerState => this.state.current;

  /**
   * An arrow property, like `getState`, so both can be handed over as bare functions without
   * losing `this`.
   */
  readonly subscribe = (listener: () => void): (() => void) => this.state.subscribe(listener);

  getHealth(): PlayerHealth {
    return this.session ? readHealth(this.session, this.context) : IDLE_HEALTH;
  }

  /**
   * The engine shows that it can set the volume by having the method at all. The sleep timer asks
   * this before it fades.
   */
  canSetVolume(): boolean {
    return this.engine.setVolume !== undefined;
  }

  subtitleSupport(): SubtitleSupport {
    return guarded(() => this.engine.subtitleSupport?.(), NO_SUBTITLE_SUPPORT);
  }

  /** Resolves once the first attempt has reached the engine; a failed start shows in the state. */
  play(request: PlayRequest, presentation: PlayerPresentation = 'full'): Promise<void> {
    return this.open(request, presentation, { carrySleep: false });
  }

  /**
   * Moves the chosen version to the front and keeps the others behind it in their order: picking
   * `b` from `a, b, c` gives `b, a, c`. An unknown id leaves the order as it was. The position is
   * taken over only if the same item is open; otherwise playback starts at 0.
   */
  playVariant({ item, variants }: PlayRequest, variantId: string): Promise<void> {
    const sameItem = this.session?.item.id === item.id ? this.session : null;
    const request = {
      item,
      variants: [
        ...variants.filter(({ id }) => id === variantId),
        ...variants.filter(({ id }) => id !== variantId),
      ],
      startAtMs: sameItem?.resumeAtMs ?? 0,
    };
    // Must be read before `open`, whose reset would put it back to false.
    const hasPlayed = sameItem !== null && this.state.current.hasPlayed;
    return this.open(request, this.visiblePresentation(), { carrySleep: sameItem !== null, hasPlayed });
  }

  /** A retry that the user asks for resumes playback; an automatic one leaves a paused stream paused. */
  async retry({ keepPause = false } = {}): Promise<void> {
    await this.session?.retry({ keepPause });
  }

  stop(): void {
    // The sleep timer is cancelled separately because `reset` keeps `sleep`. Batched, so listeners
    // see one change to idle and none of the steps between.
    this.state.batch(() => {
      this.sleep.cancel();
      this.closeSession();
      this.engine.rest?.();
      this.state.reset();
    });
  }

  dispose(): void {
    // Set before `stop`, which notifies listeners: one that calls `play` in response then gets
    // nowhere in `open`.
    this.isDisposed = true;
    this.stop();
    this.unsubscribe();
    this.state.clear();
  }

  async launchUpNext(): Promise<void> {
    await this.session?.upNext.launch();
  }

  cancelUpNext(): void {
    this.session?.upNext.close();
  }

  dismissUpNext(): void {
    // The check spares listeners a notification when there is nothing to dismiss.
    if (this.state.current.seriesEnded) this.state.publish({ seriesEnded: false });
  }

  /**
   * A user who presses the button while paused or during the fade is awake, so the sleep timer is cancelled.
   */
  togglePause(): void {
    const { status, sleep } = this.state.current;
    if (status === 'paused' || sleep?.fading) this.sleep.cancel();
    this.session?.togglePause();
  }

  /** Unlike `togglePause`, also holds back a stream that is still opening and the episode that would follow. */
  pause(): void {
    this.session?.pause();
  }

  setMuted(muted: boolean): void {
    this.output.setMuted(muted);
  }

  setVolume(level: number): void {
    this.output.setVolume(level);
  }

  setRate(rate: number): void {
    this.output.setRate(rate);
  }

  holdRate(rate: number): void {
    if (this.session && !this.session.isLive) this.output.holdRate(rate);
  }

  releaseRate(): void {
    this.output.releaseRate();
  }

  setSubtitleStyle(style: SubtitleStyle): void {
    this.output.setSubtitleStyle(style);
  }

  setSubtitleDelay(ms: number): void {
    this.output.setSubtitleDelay(ms);
  }

  setPresentation(presentation: PlayerPresentation): void {
    // Without a session the state stays as the reset left it, with the player hidden.
    if (this.session) this.state.publish({ presentation });
  }

  switchPlayer(): boolean {
    return this.session?.switchPlayer() ?? false;
  }

  setSleepTimer(choice: SleepChoice): void {
    const { session } = this;
    const endsWithItem = choice.kind === 'item-end';
    // A live stream has no end to wait for, so `item-end` is refused there. Minutes are accepted
    // for both kinds, as long as something is open.
    if (!session || (endsWithItem && session.isLive)) return;
    this.state.batch(() => {
      // Stopping at the end of the item rules out an episode after it, so an offer that is already
      // showing is closed first.
      if (endsWithItem) session.upNext.close();
      this.sleep.start(choice);
    });
  }

  cancelSleepTimer(): void {
    this.sleep.cancel();
  }

  selectAudio(id: string): void {
    this.session?.media.selectAudio(id);
  }

  selectSubtitle(id: string | null): void {
    this.session?.media.selectSubtitle(id);
  }

  /** Applies from the next track list on. */
  setTrackPreferences(preferences: TrackPreferences): void {
    this.trackPrefs = preferences;
  }

  seek(ms: number): void {
    this.session?.seek(ms);
  }

  seekBy(deltaMs: number): void {
    this.session?.seekBy(deltaMs);
  }

  returnToLive(): void {
    // The end of the window is the live edge. Nothing happens without a window or when it isn't a
    // live one.
    const window = this.session?.seekWindow();
    if (window?.live) this.seek(window.endMs);
  }

  private async open(
    request: PlayRequest,
    presentation: PlayerPresentation,
    { carrySleep, hasPlayed = false }: { carrySleep: boolean; hasPlayed?: boolean },
  ) {
    if (this.isDisposed) return;
    const session = new PlaybackSession(request, this.context);
    const { item, candidateCount } = session;
    this.state.batch(() => {
      // The reset below keeps `sleep`, so a timer that should not carry over must be cancelled
      // here.
      if (!carrySleep) this.sleep.cancel();
      this.closeSession();
      this.session = session;
      this.state.reset({ status: 'loading', item, presentation, candidateCount, hasPlayed });
    });
    // Outside the batch, so `loading` is published before the first attempt. A listener may
    // already have closed this session by then, so `start` can be called on a session that is no
    // longer current.
    await session.failover.start();
  }

  private closeSession(): void {
    this.session?.close();
    // Cleared before `engine.stop`, so an event that the engine sends while stopping reaches no
    // session.
    this.session = null;
    this.context.tracker.reset();
    this.engine.stop();
  }

  /**
   * A new item must not open out of sight, so `hidden` becomes `full`, while `mini` and `full`
   * stay.
   */
  private visiblePresentation(): PlayerPresentation {
    const { presentation } = this.state.current;
    return presentation === 'hidden' ? 'full' : presentation;
  }
}
