import { Emitter } from '@/core/base';
import {
  EMPTY_TRACKS,
  type EngineCapabilities,
  type EngineEvent,
  type EngineListener,
  type EngineStats,
  type EngineTracks,
  type MediaSource,
  NO_SUBTITLE_SUPPORT,
  type PlayerEngine,
  type SeekWindow,
} from '@/core/playback/player/engine';
import { EngineEvents } from '@/core/playback/player/engine-events';
import type { CastEvent, CastMetadata, CastPort, CastStatus } from './cast-port';
import { type CastBlock, type CastTarget, castEligibility } from './eligibility';

export type CastRoute = {
  /** The name of the connected receiver. */
  device: string | null;
  casting: boolean;
  /** Why the loaded stream stays on the phone although a receiver is connected. */
  blocked: CastBlock | null;
};

export const NO_CAST_ROUTE: CastRoute = { device: null, casting: false, blocked: null };

/** Plays on a Google Cast receiver what can be played there, and everything else on the phone's own engine. */
export class CastingEngine implements PlayerEngine {
  readonly name: string;
  // These exist only when the local engine has them.
  readonly setRate: PlayerEngine['setRate'];
  readonly setVolume: PlayerEngine['setVolume'];
  readonly setSubtitleStyle: PlayerEngine['setSubtitleStyle'];
  readonly setSubtitleDelay: PlayerEngine['setSubtitleDelay'];
  readonly subtitleSupport: PlayerEngine['subtitleSupport'];
  readonly startupBudgetMs: PlayerEngine['startupBudgetMs'];
  readonly stopped: PlayerEngine['stopped'];
  readonly rest: PlayerEngine['rest'];

  private readonly events = new EngineEvents();
  private readonly routeChanges = new Emitter();
  private publishedRoute = NO_CAST_ROUTE;
  private describe: () => CastMetadata | null = () => null;
  private source: MediaSource | null = null;
  private receiver: { name: string | null } | null = null;
  private isLocalActive = false;
  private isCasting = false;
  private blocked: CastBlock | null = null;
  private isMuted = false;
  /** The receiver plays what it was last sent. */
  private hasStarted = false;
  /** What was asked for before that: until it has opened a film, the receiver refuses both. */
  private isToPause = false;
  private seekToMs: number | null = null;
  private positionMs = 0;
  private durationMs: number | null = null;
  /** Where a film that has ended on the receiver would start again. */
  private replayAtMs: number | null = null;

  constructor(
    private readonly local: PlayerEngine,
    private readonly port: CastPort,
  ) {
    this.name = local.name;
    this.setRate = local.setRate?.bind(local);
    this.setVolume = local.setVolume?.bind(local);
    this.setSubtitleStyle = local.setSubtitleStyle?.bind(local);
    this.setSubtitleDelay = local.setSubtitleDelay?.bind(local);
    this.startupBudgetMs = local.startupBudgetMs?.bind(local);
    this.stopped = local.stopped?.bind(local);
    this.rest = local.rest?.bind(local);
    this.subtitleSupport =
      local.subtitleSupport && (() => this.onPhone?.subtitleSupport?.() ?? NO_SUBTITLE_SUPPORT);
    local.subscribe((event) => this.onLocalEvent(event));
    port.subscribe((event) => this.onCastEvent(event));
  }

  /** The same object until the route changes. */
  route(): CastRoute {
    return this.publishedRoute;
  }

  watchRoute(callback: () => void): () => void {
    return this.routeChanges.subscribe(callback);
  }

  describeWith(describe: () => CastMetadata | null): void {
    this.describe = describe;
  }

  /** The stream comes back to the phone once the port reports the end of the session. */
  stopCasting(): void {
    this.port.disconnect();
  }

  capabilities(): EngineCapabilities {
    return this.local.capabilities();
  }

  load(source: MediaSource): void {
    this.source = source;
    this.positionMs = source.startAtMs;
    this.durationMs = null;
    this.replayAtMs = null;
    const decision = this.receiver && castEligibility(source);
    this.blocked = decision && !decision.ok ? decision.reason : null;
    if (decision?.ok) {
      this.send(source, decision);
    } else {
      if (this.isCasting) this.port.stop();
      this.isCasting = false;
      this.loadLocally(source);
    }
    this.publishRoute();
  }

  play(): void {
    this.isToPause = false;
    // The receiver has let go of a film that has ended, and refuses to play it.
    if (this.source && this.replayAtMs !== null) this.load({ ...this.source, startAtMs: this.replayAtMs });
    else (this.onPhone ?? this.port).play();
  }

  pause(): void {
    if (this.isOpening) {
      this.isToPause = true;
      this.events.emit({ type: 'paused' });
    } else {
      (this.onPhone ?? this.port).pause();
    }
  }

  seek(positionMs: number): void {
    if (!Number.isFinite(positionMs)) return;
    this.positionMs = positionMs;
    if (this.replayAtMs !== null) this.replayAtMs = positionMs;
    else if (this.isOpening) this.seekToMs = positionMs;
    else (this.onPhone ?? this.port).seek(positionMs);
  }

  /** The receiver remains the route of the next load. */
  stop(): void {
    this.source = null;
    if (this.isCasting) this.port.stop();
    this.stopLocal();
  }

  setMuted(muted: boolean): void {
    this.isMuted = muted;
    this.local.setMuted(muted);
    if (this.isCasting) this.port.setMuted(muted);
  }

  seekWindow(): SeekWindow | null {
    if (!this.isCasting) return this.local.seekWindow();
    const endMs = this.durationMs ?? 0;
    return this.source?.live || endMs <= 0 ? null : { startMs: 0, endMs, live: false };
  }

  getTracks(): EngineTracks {
    return this.onPhone?.getTracks() ?? EMPTY_TRACKS;
  }

  selectAudioTrack(id: string): void {
    this.onPhone?.selectAudioTrack(id);
  }

  selectSubtitle(id: string | null): void {
    this.onPhone?.selectSubtitle(id);
  }

  hasVideo(): boolean | null {
    return this.onPhone?.hasVideo?.() ?? null;
  }

  stats(): EngineStats | null {
    return this.onPhone?.stats?.() ?? null;
  }

  playerName(): string {
    return this.isCasting ? 'chromecast' : (this.local.playerName?.() ?? this.local.name);
  }

  canSwitchPlayer(): boolean {
    return this.onPhone?.canSwitchPlayer?.() ?? false;
  }

  switchPlayer(): boolean {
    return this.onPhone?.switchPlayer?.() ?? false;
  }

  subscribe(listener: EngineListener): () => void {
    return this.events.subscribe(listener);
  }

  /** The local engine, unless the receiver is playing. */
  private get onPhone(): PlayerEngine | null {
    return this.isCasting ? null : this.local;
  }

  private get isOpening(): boolean {
    return this.isCasting && !this.hasStarted;
  }

  private send({ live }: MediaSource, { url, contentType }: CastTarget): void {
    // Set first, so that the events that the local engine emits as it stops are ignored.
    this.isCasting = true;
    this.hasStarted = false;
    this.isToPause = false;
    this.seekToMs = null;
    this.stopLocal();
    this.rest?.();
    this.port.load({
      url,
      contentType,
      live,
      startAtMs: live ? 0 : this.positionMs,
      metadata: this.describe(),
    });
  }

  private loadLocally(source: MediaSource): void {
    this.isLocalActive = true;
    this.local.load(source);
  }

  private stopLocal(): void {
    if (!this.isLocalActive) return;
    this.isLocalActive = false;
    this.local.stop();
  }

  private onLocalEvent(event: EngineEvent): void {
    if (this.isCasting) return;
    if (event.type === 'time') this.positionMs = event.positionMs;
    this.events.emit(event);
  }

  private onCastEvent(event: CastEvent): void {
    if (event.type === 'connected') this.onConnected(event.deviceName);
    else if (event.type === 'disconnected') this.onDisconnected(event.positionMs);
    else if (!this.isCasting || !this.source) return;
    else if (event.type === 'status') this.onStatus(event);
    else if (event.type === 'ended') this.onEnded();
    else this.events.emit({ type: 'error', error: { code: 'network', detail: event.detail } });
  }

  private onConnected(name: string | null): void {
    this.receiver = { name };
    if (this.source && !this.isCasting) {
      const decision = castEligibility(this.source);
      if (decision.ok) this.send(this.source, decision);
      else this.blocked = decision.reason;
    }
    this.publishRoute();
  }

  private onDisconnected(positionMs: number | null): void {
    const source = this.isCasting ? this.source : null;
    this.receiver = null;
    this.isCasting = false;
    this.blocked = null;
    this.replayAtMs = null;
    if (source) {
      this.positionMs = source.live ? 0 : (positionMs ?? this.positionMs);
      this.loadLocally({ ...source, startAtMs: this.positionMs });
      // The load may have failed at once, and been stopped.
      if (this.isLocalActive) this.local.play();
    }
    this.publishRoute();
  }

  private onEnded(): void {
    // Each later status of the receiver repeats it.
    if (this.replayAtMs !== null) return;
    this.replayAtMs = 0;
    this.events.emit({ type: 'ended' });
  }

  private onStatus({ state, positionMs, durationMs }: CastStatus): void {
    const { seekToMs } = this;
    if (state === 'playing' && this.isOpening) this.onOpened();
    // An idle receiver reports no position or duration, or those of the previous film.
    if (state !== 'idle') {
      // A receiver that is opening a film reports 0, which must not become the resume position.
      const isKnown = positionMs > 0 || state === 'playing' || state === 'paused';
      if (isKnown && seekToMs === null) this.positionMs = positionMs;
      this.durationMs = durationMs;
      this.events.emit(state === 'buffering' ? { type: 'buffering', buffering: true } : { type: state });
    }
    // While a film opens, its length and position on the phone are the ones to show, and to jump in.
    if (!this.isOpening)
      this.events.emit({ type: 'time', positionMs: this.positionMs, durationMs: this.durationMs });
  }

  private onOpened(): void {
    this.hasStarted = true;
    this.port.setMuted(this.isMuted);
    if (this.seekToMs !== null) this.port.seek(this.seekToMs);
    if (this.isToPause) this.port.pause();
    this.seekToMs = null;
  }

  private publishRoute(): void {
    const { isCasting: casting, blocked, publishedRoute: last } = this;
    const device = this.receiver?.name ?? null;
    if (device === last.device && casting === last.casting && blocked === last.blocked) return;
    this.publishedRoute = { device, casting, blocked };
    this.routeChanges.emit();
  }
}
