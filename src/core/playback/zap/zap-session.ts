import { type Clock, TimerSlot, type Timers } from '@/core/base';
import { ZapFailureMemory } from './zap-failure-memory';
import { stepZap, type ZapChannel, type ZapDirection } from './zap-list';

export type ZapMove<Channel> = {
  /** The channel under the cursor, which opens if the user rests on it. */
  channel: Channel;
  direction: ZapDirection;
  /** Where one more step would lead. */
  next: Channel | null;
  skipped: number;
};

export type ZapSessionDeps<Channel> = {
  settleMs: number;
  now: Clock;
  timers: Timers;
  /** Stops between its steps once `isCurrent` returns false. Returns whether the channel reached the player. */
  open: (channel: Channel, isCurrent: () => boolean) => Promise<boolean>;
  onPreview?: (move: ZapMove<Channel>) => void;
};

/** A cursor over the zap list: every step shows at once, and only the channel the user rests on is opened. */
export class ZapSession<Channel extends ZapChannel> {
  private list: readonly Channel[] = [];
  private ids: readonly string[] = [];
  private cursor = -1;
  private playingId: string | null = null;
  private generation = 0;
  private avoided: ReadonlySet<string> = new Set();
  private readonly failures = new ZapFailureMemory();
  private readonly timer: TimerSlot;

  constructor(private readonly deps: ZapSessionDeps<Channel>) {
    this.timer = new TimerSlot(deps.timers);
  }

  get canZap(): boolean {
    return this.list.length >= 2;
  }

  get channels(): readonly Channel[] {
    return this.list;
  }

  setList(list: readonly Channel[], playingId: string | null): void {
    this.cancelOpening();
    this.list = list;
    this.ids = list.map(({ id }) => id);
    this.playingId = playingId;
    this.cursor = playingId === null ? -1 : this.ids.indexOf(playingId);
  }

  /** For when the caller opens the channel under the cursor itself. */
  takeAsPlaying(id: string): void {
    this.cancelOpening();
    this.playingId = id;
  }

  setAvoided(ids: Iterable<string>): void {
    this.avoided = new Set(ids);
  }

  failed(id: string): void {
    this.failures.record(id, this.deps.now());
  }

  forgive(id: string): void {
    this.failures.forget(id);
  }

  zap(delta: ZapDirection): ZapMove<Channel> | null {
    const at = this.deps.now();
    const avoid = (id: string) => this.avoided.has(id) || this.failures.isRecent(id, at);
    const stepFrom = (from: number) => stepZap({ ids: this.ids, from, delta, avoid });

    const step = stepFrom(this.cursor);
    const channel = step && this.list[step.index];
    if (!step || !channel) return null;

    this.cursor = step.index;
    const next = this.list[stepFrom(step.index)?.index ?? -1] ?? null;
    const move = { channel, direction: delta, next, skipped: step.skipped };
    this.cancelOpening();
    this.timer.arm(() => void this.open(channel), this.deps.settleMs);
    this.deps.onPreview?.(move);
    return move;
  }

  dispose(): void {
    this.cancelOpening();
  }

  private cancelOpening(): void {
    this.timer.cancel();
    this.generation += 1;
  }

  private async open(channel: Channel): Promise<void> {
    if (channel.id === this.playingId) return;
    const { generation } = this;
    const isCurrent = () => generation === this.generation;
    // An opening that fails or is superseded may or may not have reached the player. No channel counts as
    // playing until it completes, so that stepping back onto either channel opens it.
    this.playingId = null;
    try {
      const hasOpened = await this.deps.open(channel, isCurrent);
      if (hasOpened && isCurrent()) this.playingId = channel.id;
    } catch {
      // The provider of `open` reports the failure to the user.
    }
  }
}
