import { type Clock, MINUTE_MS, TimerSlot, type Timers } from '@/core/base';
import type { PicksBoard, PicksFailure, PicksMatch, PicksOutcome } from '@/core/picks';

const UNDER_WAY_MS = 30_000;
const NO_BOARD_MS = 30_000;
const OPEN_MS = MINUTE_MS;
const SETTLED_MS = 5 * MINUTE_MS;

/** After a failed read the last good board stays, beside the failure. */
export type RoomReading = { board: PicksBoard | undefined; failure: PicksFailure | null };

type RoomPollerDeps = {
  read(): Promise<PicksOutcome<{ board: PicksBoard }>>;
  onReading(reading: RoomReading): void;
  now: Clock;
  timers: Timers;
};

export function pollDelayMs(matches: readonly Pick<PicksMatch, 'state' | 'startsAt'>[], now: number): number {
  const open = matches.filter(({ state }) => state === 'open');
  if (open.some(({ startsAt }) => startsAt <= now)) return UNDER_WAY_MS;
  return open.length > 0 ? OPEN_MS : SETTLED_MS;
}

/** Polls one room. Only its newest read counts, so a poll can't bring back a pick that was just replaced. */
export class RoomPoller {
  private readonly nextRead: TimerSlot;
  private board: PicksBoard | undefined;
  private newestRead: Promise<void> = Promise.resolve();
  private reads = 0;
  private isRunning = false;

  constructor(private readonly deps: RoomPollerDeps) {
    this.nextRead = new TimerSlot(deps.timers);
  }

  /** Returns the function that pauses it. */
  run(): () => void {
    this.isRunning = true;
    void this.refresh();
    return () => {
      this.isRunning = false;
      this.nextRead.cancel();
    };
  }

  /** Resolves once a board read since then is published, even when a newer refresh replaces this one. */
  refresh(): Promise<void> {
    this.nextRead.cancel();
    this.newestRead = this.readOnce(++this.reads);
    return this.newestRead;
  }

  private async readOnce(number: number): Promise<void> {
    const { read, onReading, now } = this.deps;
    const outcome = await read();
    if (number !== this.reads) return this.newestRead;
    if (outcome.ok) this.board = outcome.board;
    onReading({ board: this.board, failure: outcome.ok ? null : outcome });
    const delayMs = this.board ? pollDelayMs(this.board.matches, now()) : NO_BOARD_MS;
    if (this.isRunning) this.nextRead.arm(() => void this.refresh(), delayMs);
  }
}
