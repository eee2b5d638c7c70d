import type { Container } from '@/core/sources';

const LIVE_RECONNECTS = 3;
const RECONNECT_DELAYS_MS = [500, 1500, 4000];
const REOPEN_SETTLE_MS = 400;
const LIVE_RECONNECT_WINDOW_MS = 120_000;
const QUICK_DROP_MS = 10_000;

export type Recovery =
  { kind: 'reconnect'; delayMs: number } | { kind: 'next-candidate' } | { kind: 'switched' };

type Drop = {
  at: number;
  isLive: boolean;
  candidateIndex: number;
  container: Container;
  /** Null after the last candidate. */
  nextContainer: Container | null;
  /** Asks the engine to move the stream to another inner player. */
  switchPlayer: () => boolean;
};

/** Decides how a started stream comes back, from the drops it has had lately. */
export class DropHistory {
  private reconnects: number[] = [];
  private lastDropAt = Number.NEGATIVE_INFINITY;
  private switchedAt: number | null = null;

  recover(drop: Drop): Recovery {
    const isQuick = drop.at - this.lastDropAt < QUICK_DROP_MS;
    this.lastDropAt = drop.at;
    this.reconnects = this.reconnects.filter((at) => drop.at - at < LIVE_RECONNECT_WINDOW_MS);

    if (this.reconnects.length >= LIVE_RECONNECTS) {
      this.reconnects = [];
      return { kind: 'next-candidate' };
    }
    const otherPath = isQuick && drop.isLive ? this.changePath(drop) : null;
    if (otherPath) {
      this.reconnects = [];
      this.lastDropAt = Number.NEGATIVE_INFINITY;
      return otherPath;
    }
    const delayMs = Math.max(REOPEN_SETTLE_MS, RECONNECT_DELAYS_MS[this.reconnects.length] ?? 0);
    this.reconnects.push(drop.at);
    return { kind: 'reconnect', delayMs };
  }

  // Another container is the better bet; without one, another player is tried once for each candidate.
  private changePath({ candidateIndex, container, nextContainer, switchPlayer }: Drop): Recovery | null {
    const hasOtherContainer = nextContainer !== null && nextContainer !== container;
    if (!hasOtherContainer && this.switchedAt !== candidateIndex) {
      this.switchedAt = candidateIndex;
      if (switchPlayer()) return { kind: 'switched' };
    }
    return nextContainer === null ? null : { kind: 'next-candidate' };
  }
}
