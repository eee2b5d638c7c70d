/*
 * Keeps the state of the touch on the stage between the responder's callbacks. A drag runs through
 * claim, startDrag, moveDrag and endDrag in that order: the claim stores the kind of gesture, the
 * start builds the matching drag, and the moves and the release are passed on to it. Holds are a
 * separate path, and each path refuses to start while the other is active. New options arrive
 * through update, which also ends whatever they no longer permit: a hold when disabled, a changed
 * brightness when no longer full.
 */
import { type Logger, TimerSlot, type Timers } from '@/core/base';
import type { PlayerController, ZapDirection } from '@/core/playback';
import type { BrightnessPort } from '@/platform';
import { BrightnessSession } from './brightness-session';
import { DRAGS, type Drag, type Release } from './drags';
import { GestureReadout } from './gesture-readout';
import {
  classifyGesture,
  HELD_RATE,
  type Point,
  type Size,
  type StageGestureAllowance,
  type StageGestureKind,
  type Travel,
} from './gesture-rules';

const CLICK_AFTER_DRAG_MS = 50;

export type StageGestureOptions = {
  player: PlayerController;
  full: boolean;
  enabled: boolean;
  allowed: StageGestureAllowance;
  onZap(direction: ZapDirection): void;
};

type StageGesturesDeps = { brightness: BrightnessPort; timers: Timers; logger: Logger; onZapHint(): void };

/** Turns the touches on the picture into drags and holds, one at a time. */
export class StageGestures {
  readonly readout: GestureReadout;
  private readonly brightness: BrightnessSession;
  private readonly afterDrag: TimerSlot;
  /**
   * With a size of 0 by 0 each point counts as lying at an edge, so no touch is claimed before the
   * first resize.
   */
  private size: Size = { width: 0, height: 0 };
  private claimed: StageGestureKind | null = null;
  private drag: Drag | null = null;
  private isHolding = false;

  constructor(
    private options: StageGestureOptions,
    private readonly deps: StageGesturesDeps,
  ) {
    this.afterDrag = new TimerSlot(deps.timers);
    this.readout = new GestureReadout(deps.timers);
    this.brightness = new BrightnessSession(deps.brightness, deps.logger);
  }

  /** A browser sends a click at the end of a drag too, and it must not count as a tap. */
  get wasDragged(): boolean {
    return this.afterDrag.armed;
  }

  update(options: StageGestureOptions): void {
    this.options = options;
    if (!options.full) this.restoreBrightness();
    if (!options.enabled) this.endHold();
  }

  resize(size: Size): void {
    this.size = size;
  }

  /** Whether the touch has become a drag. */
  claim(start: Point, travel: Travel): boolean {
    const { enabled, allowed } = this.options;
    if (!enabled || this.isHolding || this.drag) return false;
    this.claimed = classifyGesture(start, travel, this.size, allowed);
    return this.claimed !== null;
  }

  startDrag(): void {
    if (!this.claimed) return;
    const { brightness, readout, size } = this;
    // The player and the size are fixed for the whole drag, whereas onZap is looked up when
    // called, so it reaches the callback of the latest update.
    this.drag = DRAGS[this.claimed]({
      player: this.options.player,
      brightness,
      readout,
      size,
      onZap: (direction) => this.options.onZap(direction),
      onZapHint: this.deps.onZapHint,
    });
  }

  moveDrag(travel: Travel): void {
    // A drag that outlives the full presentation stops following the finger but still gets its
    // end.
    if (this.options.full) this.drag?.move(travel);
  }

  endDrag(release: Release | null): void {
    const { drag } = this;
    this.drag = null;
    // The callback is empty because only the slot's armed state is read, by wasDragged.
    this.afterDrag.arm(() => undefined, CLICK_AFTER_DRAG_MS);
    drag?.end(release);
  }

  startHold(): void {
    const { enabled, allowed, player } = this.options;
    if (!enabled || !allowed.hold || this.drag) return;
    this.isHolding = true;
    player.holdRate(HELD_RATE);
    this.readout.say(`${HELD_RATE}×`);
  }

  endHold(): void {
    // Disabled options can arrive many times in a row; without this check each of them would
    // release the rate and set the readout's timer again.
    if (!this.isHolding) return;
    this.isHolding = false;
    this.options.player.releaseRate();
    this.readout.hideLater();
  }

  restoreBrightness(): void {
    this.brightness.restore();
  }
}
