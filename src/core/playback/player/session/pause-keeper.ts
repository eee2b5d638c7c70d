import type { PlayerEngine } from '@/core/playback/player/engine';
import type { OutputControls } from '@/core/playback/player/output-controls';

/**
 * Carries a pause across a reconnect. An engine only shows that a stream is back by playing it,
 * so the stream is reopened in silence, paused on its first frame, and then given its sound again.
 */
export class PauseKeeper {
  private phase: 'none' | 'paused' | 'reopening' | 'pausing-again' = 'none';

  constructor(
    private readonly engine: PlayerEngine,
    private readonly output: OutputControls,
  ) {}

  get isPaused(): boolean {
    return this.phase !== 'none';
  }

  pause(): void {
    this.hold();
    this.engine.pause();
  }

  pauseOnceOpen(): void {
    this.hold();
    this.beforeHandOver();
  }

  resume(): void {
    this.settle('none');
    this.engine.play();
  }

  /** The next load plays with sound. */
  forget(): void {
    this.phase = 'none';
  }

  hold(): void {
    if (!this.isPaused) this.phase = 'paused';
  }

  beforeLoad(): void {
    if (this.isPaused) this.phase = 'reopening';
    this.output.apply({ silenced: this.isPaused });
  }

  beforeHandOver(): void {
    if (!this.isPaused) return;
    this.phase = 'reopening';
    this.output.setSilenced(true);
  }

  onPlaying(): void {
    if (this.phase === 'reopening') {
      this.phase = 'pausing-again';
      this.engine.pause();
    } else {
      this.settle('none');
    }
  }

  /** A pause may also come from the notification, or from another app that takes the sound. */
  onPaused(): void {
    if (this.phase === 'pausing-again') this.settle('paused');
    else this.hold();
  }

  private settle(phase: 'none' | 'paused'): void {
    const wasSilenced = this.phase === 'reopening' || this.phase === 'pausing-again';
    this.phase = phase;
    if (wasSilenced) this.output.setSilenced(false);
  }
}
