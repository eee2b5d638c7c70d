import { Emitter, TimerSlot, type Timers } from '@/core/base';

const HUD_LINGER_MS = 700;

export type GestureHudState = { kind: 'pill'; text: string } | { kind: 'scrub'; time: string; delta: string };

/**
 * The feedback text of the current gesture. It changes with every move, so only the readout subscribes to it.
 */
export class GestureReadout {
  private readonly changes = new Emitter();
  private readonly lingering: TimerSlot;
  private hud: GestureHudState | null = null;

  constructor(timers: Timers) {
    this.lingering = new TimerSlot(timers);
  }

  readonly getSnapshot = (): GestureHudState | null => this.hud;

  readonly subscribe = (listener: () => void): (() => void) => this.changes.subscribe(listener);

  show(hud: GestureHudState | null): void {
    this.lingering.cancel();
    this.hud = hud;
    this.changes.emit();
  }

  say(text: string): void {
    this.show({ kind: 'pill', text });
  }

  hide(): void {
    this.show(null);
  }

  hideLater(): void {
    this.lingering.arm(() => this.hide(), HUD_LINGER_MS);
  }
}
