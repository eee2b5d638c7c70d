import { type Clock, HOUR_MS, type LiveMatch, MINUTE_MS, uniqueBy } from '@/core/base';
import {
  followsMatch,
  isAwaited,
  isRunning,
  type ScoreEvent,
  type SportsService,
  scoreEvents,
} from '@/core/sports';
import type { Interest } from '@/core/store';
import { DisallowedGoals } from './disallowed-goals';
import { LATE_KICK_OFF_MS } from './next-poll-delay';

const BOARD_SCAN_EVERY_MS = 30 * MINUTE_MS;
const BOARD_LIMIT = 60;
const LOST_AFTER_MS = 6 * HOUR_MS;

export type Scoreboard = Pick<SportsService, 'todayBoard' | 'isBoardComplete' | 'refresh'>;

export type Followed = { interests: readonly Interest[]; opened: readonly LiveMatch[] };

/** Remembers the last snapshot of each followed match, and reports what has happened since. */
export class MatchWatch {
  private readonly seen = new Map<string, LiveMatch>();
  private readonly disallowed = new DisallowedGoals();
  /** 0 while a scan is wanted at once, even during a match: what is newly followed may be played right now. */
  private nextScanAt = 0;

  constructor(
    private readonly sports: Scoreboard,
    private readonly clock: Clock,
  ) {}

  matchOf(id: string): LiveMatch | null {
    return this.seen.get(id) ?? null;
  }

  matches(): LiveMatch[] {
    return [...this.seen.values()];
  }

  forceScan(): void {
    this.nextScanAt = 0;
  }

  /** Whether something is newly followed, or the last scan couldn't read the whole board. */
  isScanPending(): boolean {
    return this.nextScanAt === 0;
  }

  forget(): void {
    this.seen.clear();
  }

  /** While a match is under way only such matches are read; otherwise the day's board, now and then. */
  async look(followed: Followed): Promise<ScoreEvent[]> {
    const now = this.clock();
    const openedIds = idsOf(followed.opened);
    this.keep((match) => followsMatch(match, followed.interests, openedIds));
    const refreshed = await this.refreshUnderWay(now);
    const isScanDue = this.isScanPending() || (now >= this.nextScanAt && !this.isMatchRunning(now));
    const scanned = isScanDue ? await this.scan(followed, now) : [];
    const snapshots = uniqueBy([...scanned, ...refreshed], ({ id }) => id);
    // The phone may have slept meanwhile, and an event dated before that is too old for a banner.
    const readAt = this.clock();
    return snapshots.flatMap((match) => {
      const previous = this.seen.get(match.id);
      this.seen.set(match.id, match);
      return this.disallowed.tellApart(scoreEvents(previous, match, readAt), previous, match, readAt);
    });
  }

  private underWay(now: number): LiveMatch[] {
    return this.matches().filter(
      (match) => isRunning(match.status) || (isAwaited(match) && match.startsAt <= now),
    );
  }

  /** A match that is still announced long after its kick-off may never start, so it holds nothing up. */
  private isMatchRunning(now: number): boolean {
    return this.underWay(now).some(
      ({ status, startsAt }) => isRunning(status) || now - startsAt < LATE_KICK_OFF_MS,
    );
  }

  private async refreshUnderWay(now: number): Promise<LiveMatch[]> {
    const underWay = this.underWay(now);
    const refreshed = await this.refresh(underWay);
    // A match that ended while the phone slept has left its board. Kept as live, it would block every scan.
    for (const { id, startsAt } of underWay) {
      if (now - startsAt > LOST_AFTER_MS && !refreshed.some((match) => match.id === id)) this.seen.delete(id);
    }
    return refreshed;
  }

  private async scan({ interests, opened }: Followed, now: number): Promise<LiveMatch[]> {
    const openedIds = idsOf(opened);
    const board = await this.sports.todayBoard({ limit: BOARD_LIMIT });
    // The phone is often offline for a moment after waking.
    const isComplete = this.sports.isBoardComplete();
    this.nextScanAt = isComplete ? now + BOARD_SCAN_EVERY_MS : 0;
    const onBoard = board.filter((match) => followsMatch(match, interests, openedIds));
    const onBoardIds = idsOf(onBoard);
    // The board leaves out a match as soon as its kick-off is delayed.
    const awaited = this.matches().filter(isAwaited);
    const offBoard = [...opened, ...awaited].filter(({ id }) => !onBoardIds.has(id));
    const snapshots = [...onBoard, ...(await this.refresh(uniqueBy(offBoard, ({ id }) => id)))];

    const watchedIds = idsOf(snapshots);
    // With many matches under way, the board may not list them all.
    if (isComplete) this.keep(({ id, status }) => watchedIds.has(id) || isRunning(status));
    return snapshots;
  }

  private keep(isKept: (match: LiveMatch) => boolean): void {
    for (const match of this.matches()) if (!isKept(match)) this.seen.delete(match.id);
  }

  private async refresh(matches: readonly LiveMatch[]): Promise<LiveMatch[]> {
    const refreshed = await Promise.all(matches.map((match) => this.sports.refresh(match)));
    return refreshed.filter((match) => match !== null);
  }
}

function idsOf(matches: readonly LiveMatch[]): Set<string> {
  return new Set(matches.map(({ id }) => id));
}
