/*
 * Each setter hands a setting to the engine and publishes it, so that the state can be replayed by
 * apply on the next load. Two overrides lie on top of the user's choices: silence, kept privately
 * here, and a held speed, kept in the state.
 */
import { clamp } from '@/core/base';
import type { PlayerEngine, SubtitleStyle } from './engine';
import type { PlayerStateStore } from './player-state';
import { clampSubtitleDelay } from './tracks/subtitle-settings';

/** Sound, speed and subtitle settings: keeps the engine and the published state in step. */
export class OutputControls {
  /**
   * Not published, so the interface goes on showing the user's own mute setting.
   */
  private isSilenced = false;

  constructor(
    private readonly engine: PlayerEngine,
    private readonly state: PlayerStateStore,
  ) {}

  get effectiveRate(): number {
    const { heldRate, rate } = this.state.current;
    return heldRate ?? rate;
  }

  /** Passes every setting to the engine before a load. */
  apply({ silenced }: { silenced: boolean }): void {
    const { volume, subtitleStyle, subtitleDelayMs } = this.state.current;
    this.setSilenced(silenced);
    this.engine.setVolume?.(volume);
    this.engine.setRate?.(this.effectiveRate);
    this.engine.setSubtitleStyle?.(subtitleStyle);
    this.engine.setSubtitleDelay?.(subtitleDelayMs);
  }

  /** Mutes the engine without changing the user’s own mute setting. */
  setSilenced(silenced: boolean): void {
    this.isSilenced = silenced;
    this.engine.setMuted(silenced || this.state.current.muted);
  }

  setMuted(muted: boolean): void {
    // Unmuting has no audible effect while the player is silenced; the choice is still stored.
    this.engine.setMuted(muted || this.isSilenced);
    this.state.publish({ muted });
  }

  setVolume(level: number): void {
    // NaN and the infinities give full volume; finite levels are clamped, so -1 gives 0.
    const volume = Number.isFinite(level) ? clamp(level, 0, 1) : 1;
    // Raising the volume lifts the mute, but choosing zero keeps it.
    const muted = this.state.current.muted && volume === 0;
    this.engine.setVolume?.(volume);
    // The user's mute has just ended, so only the silence may still hold the engine muted.
    if (muted !== this.state.current.muted) this.engine.setMuted(this.isSilenced);
    this.state.publish({ volume, muted });
  }

  /**
   * Scales the chosen volume without publishing: 0.4 faded to half plays at 0.2, and the setting
   * stays 0.4.
   */
  fade(level: number): void {
    this.engine.setVolume?.(this.state.current.volume * level);
  }

  setRate(rate: number): void {
    // A held speed goes on playing; the new one is stored for its release.
    this.engine.setRate?.(this.state.current.heldRate ?? rate);
    this.state.publish({ rate });
  }

  holdRate(heldRate: number): void {
    this.engine.setRate?.(heldRate);
    this.state.publish({ heldRate });
  }

  releaseRate(): void {
    // Without a held speed there is nothing to restore, so a stray release changes nothing.
    if (this.state.current.heldRate === null) return;
    this.engine.setRate?.(this.state.current.rate);
    this.state.publish({ heldRate: null });
  }

  setSubtitleStyle(subtitleStyle: SubtitleStyle): void {
    this.engine.setSubtitleStyle?.(subtitleStyle);
    this.state.publish({ subtitleStyle });
  }

  setSubtitleDelay(ms: number): void {
    const subtitleDelayMs = clampSubtitleDelay(ms);
    this.engine.setSubtitleDelay?.(subtitleDelayMs);
    this.state.publish({ subtitleDelayMs });
  }
}
