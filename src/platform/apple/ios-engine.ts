/*
 * Presents two players as one engine and moves a source from one to the other when playback fails.
 * `load` creates a `DualAttempt` with the order to try, and `startPlayer` starts its first player
 * under a time limit. Events of the active player pass through `onPlayerEvent`, which feeds the
 * freeze and video checks before passing them on. A failure goes to `fail`, which hands over to
 * the next player or, after the last one, emits the error. Results go to the scoreboard, which
 * influences the order of later loads.
 */
import { type Clock, Emitter, orNull, systemClock, systemTimers, TimerSlot, type Timers } from '@/core/base';
import {
  type EngineCapabilities,
  type EngineError,
  type EngineEvent,
  EngineEvents,
  type EngineListener,
  type EngineStats,
  type EngineTracks,
  type MediaSource,
  NO_SUBTITLE_SUPPORT,
  type PlayerEngine,
  type PlayerOutcome,
  type PlayerScoreboard,
  type SeekWindow,
  type SubtitleStyle,
  type SubtitleSupport,
} from '@/core/playback';
import { IOS_CAPABILITIES } from './capabilities';
import { DualAttempt } from './dual-attempt';
import { orderFor, type PlayerName, playersFor, putFirst } from './player-order';

const STARTUP_FAILOVER_MS = 12_000;
const STALL_FAILOVER_MS = 6000;
const VIDEO_CHECK_MS = 4000;
const STARTUP_MARGIN_MS = 3000;

type IosEngineDeps = {
  scoreboard: PlayerScoreboard;
  save?(scoreboard: PlayerScoreboard): void;
  now?: Clock;
  timers?: Timers;
};

/**
 * For Apple hosts, whose own player can't read every stream: when one of the two players doesn't start,
 * freezes or shows no picture, the other takes over. The Android and browser hosts don't build it.
 */
export class IosEngine implements PlayerEngine {
  readonly name = 'avplayer+vlc';
  private readonly players: Record<PlayerName, PlayerEngine>;
  private readonly events = new EngineEvents();
  private readonly activeChanges = new Emitter();
  /**
   * Stops still under way; the next load on the other player waits for them.
   */
  private readonly pendingStops = new Map<PlayerName, Promise<unknown>>();
  private readonly failover: TimerSlot;
  private readonly videoCheck: TimerSlot;
  private readonly now: Clock;
  private active: PlayerName = 'avplayer';
  private attempt: DualAttempt | null = null;
  /**
   * Raised at each start and each end of an attempt, so that a delayed load can tell it is out of
   * date.
   */
  private generation = 0;
  /** The user has paused. */
  private held = false;
  private previousItemKey: string | undefined;

  constructor(
    avplayer: PlayerEngine,
    vlc: PlayerEngine,
    private readonly deps: IosEngineDeps,
  ) {
    const { now = systemClock, timers = systemTimers } = deps;
    this.now = now;
    this.failover = new TimerSlot(timers);
    this.videoCheck = new TimerSlot(timers);
    this.players = { avplayer, vlc };
    avplayer.subscribe((event) => this.onPlayerEvent('avplayer', event));
    vlc.subscribe((event) => this.onPlayerEvent('vlc', event));
  }

  activePlayer(): PlayerName {
    return this.active;
  }

  watchActive(callback: () => void): () => void {
    return this.activeChanges.subscribe(callback);
  }

  playerName(): string {
    return this.active;
  }

  capabilities(): EngineCapabilities {
    return IOS_CAPABILITIES;
  }

  startupBudgetMs({ container }: MediaSource): number {
    // Covers every player running into its limit: 12 s twice plus 3 s is 27 s for mp4, and 15 s
    // for mkv.
    return STARTUP_FAILOVER_MS * playersFor(container).length + STARTUP_MARGIN_MS;
  }

  load(source: MediaSource): void {
    // Before the attempt is replaced, since this records the result of the old one.
    this.finishAttempt();
    this.held = false;
    this.attempt = new DualAttempt(source, orderFor(this.deps.scoreboard, source, this.previousItemKey));
    // After `orderFor`, which compares the new key with the previous one to recognise a reload.
    this.previousItemKey = source.itemKey;
    this.startPlayer(this.attempt);
  }

  play(): void {
    this.held = false;
    this.current.play();
  }

  pause(): void {
    this.held = true;
    this.current.pause();
  }

  stop(): void {
    // First, so that events sent by the players while they stop find no attempt and are ignored.
    this.finishAttempt();
    this.stopPlayer('avplayer');
    this.stopPlayer('vlc');
  }

  async stopped(): Promise<void> {
    await Promise.all(this.pendingStops.values());
  }

  /**
   * Only the active player may be parked; the other is stopped, and so is an active one that can't
   * park.
   */
  park(): void {
    this.finishAttempt();
    this.stopPlayer(otherThan(this.active));
    if (this.current.park) this.current.park();
    else this.stopPlayer(this.active);
  }

  canSwitchPlayer(): boolean {
    return (
      this.attempt !== null && playersFor(this.attempt.source.container).includes(otherThan(this.active))
    );
  }

  switchPlayer(): boolean {
    const { attempt } = this;
    if (!attempt || !this.canSwitchPlayer()) return false;
    const { container, itemKey } = attempt.source;
    const other = otherThan(this.active);
    // The viewer chose to leave, so a missing picture no longer counts against the earlier player.
    attempt.blame = null;
    // Must come before `handOver`, which clears the times that the outcome is made of.
    if (attempt.hasPlayed) this.record(attempt.outcome('ok', this.now()));
    if (itemKey) this.changeScoreboard((scoreboard) => scoreboard.prefer(itemKey, other));
    // Rebuilt from all the players of the container, so the one being left remains as a fallback:
    // mp4 on avplayer becomes vlc, then avplayer.
    this.handOver(attempt, putFirst(other, playersFor(container)));
    return true;
  }

  /**
   * Settings go to both players, so they still hold after a hand-over.
   */
  setMuted(muted: boolean): void {
    for (const player of Object.values(this.players)) player.setMuted(muted);
  }

  setRate(rate: number): void {
    for (const player of Object.values(this.players)) player.setRate?.(rate);
  }

  setVolume(level: number): void {
    for (const player of Object.values(this.players)) player.setVolume?.(level);
  }

  setSubtitleStyle(style: SubtitleStyle): void {
    for (const player of Object.values(this.players)) player.setSubtitleStyle?.(style);
  }

  setSubtitleDelay(delayMs: number): void {
    for (const player of Object.values(this.players)) player.setSubtitleDelay?.(delayMs);
  }

  seek(positionMs: number): void {
    this.current.seek(positionMs);
  }

  seekWindow(): SeekWindow | null {
    return this.current.seekWindow();
  }

  getTracks(): EngineTracks {
    return this.current.getTracks();
  }

  selectAudioTrack(id: string): void {
    this.current.selectAudioTrack(id);
  }

  selectSubtitle(id: string | null): void {
    this.current.selectSubtitle(id);
  }

  hasVideo(): boolean | null {
    // Null means not known, which `checkVideo` doesn't take for a missing picture.
    return this.current.hasVideo?.() ?? null;
  }

  stats(): EngineStats | null {
    return this.current.stats?.() ?? null;
  }

  subtitleSupport(): SubtitleSupport {
    return this.current.subtitleSupport?.() ?? NO_SUBTITLE_SUPPORT;
  }

  subscribe(listener: EngineListener): () => void {
    return this.events.subscribe(listener);
  }

  private get current(): PlayerEngine {
    return this.players[this.active];
  }

  private startPlayer(attempt: DualAttempt): void {
    const previous = this.active;
    const generation = ++this.generation;
    this.active = attempt.player;
    if (previous !== this.active) {
      this.stopPlayer(previous);
      this.activeChanges.emit();
    }
    this.videoCheck.cancel();
    attempt.start(this.now());
    this.armFailover(attempt, 'slow start', STARTUP_FAILOVER_MS);

    const load = () => {
      // A film that froze at 60,000 ms resumes there; a live stream gets 0. The check is repeated
      // before `play`, since loading can emit an error that changes the active player.
      if (generation === this.generation)
        this.current.load({ ...attempt.source, startAtMs: attempt.resumeAtMs });
      // Even when held: a player only shows that it works by playing.
      if (generation === this.generation) this.current.play();
    };
    // Many accounts allow one connection: the other player has to let go of it first.
    const otherStop = this.pendingStops.get(otherThan(this.active));
    if (otherStop) void otherStop.then(load);
    else load();
  }

  private stopPlayer(name: PlayerName): void {
    const player = this.players[name];
    player.stop();
    if (!player.stopped) return;
    // A second stop may have replaced this one in the map, so a promise removes only its own
    // entry.
    const stop = orNull(async () => player.stopped?.()).then(() => {
      if (this.pendingStops.get(name) === stop) this.pendingStops.delete(name);
    });
    this.pendingStops.set(name, stop);
  }

  private finishAttempt(): void {
    // An attempt left before it played says nothing about the player, so it isn't recorded.
    if (this.attempt?.hasPlayed) this.record(this.attempt.outcome('ok', this.now()));
    this.dropAttempt();
  }

  private dropAttempt(): void {
    this.attempt = null;
    this.generation++;
    this.failover.cancel();
    this.videoCheck.cancel();
  }

  private onPlayerEvent(from: PlayerName, event: EngineEvent): void {
    const { attempt } = this;
    // Late events of a player that was left, or that come after a stop, end here.
    if (!attempt || from !== this.active) return;
    if (event.type === 'error') {
      this.fail(attempt, event.error);
      return;
    }
    if (event.type === 'playing') {
      // Has to precede `notePlaying`, which makes `hasPlayed` true; later "playing" events then
      // don't arm the check again.
      if (!attempt.hasPlayed) this.videoCheck.arm(() => this.checkVideo(attempt), VIDEO_CHECK_MS);
      attempt.notePlaying(this.now());
    }
    // Buffering before the first "playing" is skipped, so it can't cancel the startup limit. The
    // first "playing" itself gets through and does cancel it.
    if (attempt.hasPlayed) this.watchForFreeze(attempt, event);
    if (event.type === 'time') attempt.notePosition(event.positionMs);
    this.events.emit(event);
    if (event.type === 'playing' && this.held) this.current.pause();
  }

  private watchForFreeze(attempt: DualAttempt, event: EngineEvent): void {
    if (event.type === 'buffering' && event.buffering) {
      attempt.stalls++;
      // The last player may buffer without limit, as nobody could take over. Its stalls are still
      // counted.
      if (attempt.hasNextPlayer) this.armFailover(attempt, 'frozen picture', STALL_FAILOVER_MS);
    } else if (event.type === 'buffering' || event.type === 'playing' || event.type === 'paused') {
      this.failover.cancel();
    }
  }

  private armFailover(attempt: DualAttempt, detail: string, delayMs: number): void {
    this.failover.arm(() => this.fail(attempt, { code: 'timeout', detail }), delayMs);
  }

  private fail(attempt: DualAttempt, error: EngineError): void {
    const { itemKey } = attempt.source;
    this.record(attempt.outcome('failed', this.now()));
    // A choice remembered for the item lasts only until the chosen player fails on it.
    if (itemKey && this.deps.scoreboard.preferred(itemKey) === attempt.player) {
      this.changeScoreboard((scoreboard) => scoreboard.forgetPreferred(itemKey));
    }
    if (attempt.hasNextPlayer) {
      this.handOver(attempt, attempt.order.slice(1));
      return;
    }
    // Before the player is stopped and the error is told, so a listener can load again without
    // this attempt getting in the way.
    this.dropAttempt();
    this.stopPlayer(this.active);
    this.events.emit({ type: 'error', error });
  }

  private checkVideo(attempt: DualAttempt): void {
    const hasVideo = this.hasVideo();
    if (hasVideo && attempt.blame) {
      this.record(attempt.blame);
      attempt.blame = null;
    } else if (hasVideo === false && attempt.hasNextPlayer) {
      // Kept aside instead of recorded: only a picture on the next player proves that the stream
      // has one. It is taken now because the hand-over resets the times.
      attempt.blame = attempt.outcome('failed', this.now());
      this.handOver(attempt, attempt.order.slice(1));
    }
  }

  private handOver(attempt: DualAttempt, order: readonly PlayerName[]): void {
    attempt.order = order;
    // Clears `hasPlayed` before listeners hear "loading". If one of them stops or loads something
    // else, the failed player isn't recorded as "ok".
    attempt.start(this.now());
    this.events.emit({ type: 'loading' });
    // A listener may have ended or replaced the attempt during the emit.
    if (this.attempt === attempt) this.startPlayer(attempt);
  }

  private record(outcome: PlayerOutcome): void {
    this.changeScoreboard((scoreboard) => scoreboard.record(outcome));
  }

  private changeScoreboard(change: (scoreboard: PlayerScoreboard) => void): void {
    // Each change is saved at once, so nothing waits for a stop.
    change(this.deps.scoreboard);
    this.deps.save?.(this.deps.scoreboard);
  }
}

function otherThan(player: PlayerName): PlayerName {
  return player === 'vlc' ? 'avplayer' : 'vlc';
}
