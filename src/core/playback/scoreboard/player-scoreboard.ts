/*
 * Learns from past starts which player suits a container. Outcomes are kept per container and
 * player, and the score worked out from them drives `rank`; `explore` takes an order it is given
 * and now and then puts a little-known player in front, so that it can gather history. Preferences
 * by item are a separate memory that neither of them reads. A snapshot holds outcomes and
 * preferences in one JSON object, and restoring replays them through `record` and `prefer`, so the
 * size limits hold for saved data too.
 */
import { isRecord, MINUTE_MS, parseJson, sumBy } from '@/core/base';

const MIN_ATTEMPTS = 3;
const KEEP_ATTEMPTS = 20;
const KEEP_PREFERENCES = 200;
const EXPLORE_EVERY = 5;
/**
 * In points of score. Near-equal players keep the order they were given.
 */
const SWITCH_MARGIN = 10;

const WEIGHTS = { reliability: 100, startupPerSecond: 2, stallPerMinute: 30 };
/**
 * Shares the saved object with the pair keys and cannot clash with them, since those contain a
 * `|`.
 */
const PREFERENCES_MEMBER = '~prefer';

export type PlayerOutcome = {
  player: string;
  container: string;
  outcome: 'ok' | 'failed';
  /** Null when it never played. */
  startupMs: number | null;
  stalls: number;
  playedMs: number;
};

/** For an engine with several players: how each has fared on each container, and which one to try first. */
export class PlayerScoreboard {
  private readonly outcomes = new Map<string, PlayerOutcome[]>();
  /** By item key, least recently set first. */
  private readonly preferences = new Map<string, string>();
  /** By container. Never saved. */
  private readonly starts = new Map<string, number>();

  /** Keeps what it can read of a `snapshot`. */
  static restore(text: string | null): PlayerScoreboard {
    const scoreboard = new PlayerScoreboard();
    const saved = parseJson(text);
    for (const [name, value] of Object.entries(isRecord(saved) ? saved : {})) {
      const [container, player] = name.split('|');
      if (name === PREFERENCES_MEMBER && isRecord(value)) {
        for (const [itemKey, preferred] of Object.entries(value)) {
          // Replayed in saved order, least recent first, so the same items are next to be dropped.
          // Objects list integer-like keys first, so this order relies on keys such as `movie:1`.
          if (typeof preferred === 'string' && preferred) scoreboard.prefer(itemKey, preferred);
        }
      } else if (container && player && Array.isArray(value)) {
        for (const { outcome, startupMs, stalls, playedMs } of value.filter(isSavedOutcome)) {
          // The player and container come from the member's name, whatever the saved outcome
          // itself says.
          scoreboard.record({ player, container, outcome, startupMs, stalls, playedMs });
        }
      }
    }
    return scoreboard;
  }

  snapshot(): string {
    const saved: Record<string, unknown> = Object.fromEntries(this.outcomes);
    if (this.preferences.size > 0) saved[PREFERENCES_MEMBER] = Object.fromEntries(this.preferences);
    return JSON.stringify(saved);
  }

  record(outcome: PlayerOutcome): void {
    const { player, container } = outcome;
    // A twenty-first attempt drops the first, so old failures stop counting.
    this.outcomes.set(
      pairKey(player, container),
      [...this.outcomesOf(player, container), outcome].slice(-KEEP_ATTEMPTS),
    );
  }

  tried(player: string, container: string): number {
    return this.outcomesOf(player, container).length;
  }

  /** Higher is better; a player that was never tried scores 50. */
  score(player: string, container: string): number {
    // One success and one failure are added to the real attempts, so no history gives 1/2 and
    // three successes out of three give 4/5, not certainty.
    const outcomes = this.outcomesOf(player, container);
    const reliability =
      (sumBy(outcomes, ({ outcome }) => Number(outcome === 'ok')) + 1) / (outcomes.length + 2);
    // Attempts without a startup time stay out of both the sum and the count; otherwise they would
    // pass for instant starts.
    const startups = sumBy(outcomes, ({ startupMs }) => Number(startupMs !== null));
    const startupSeconds =
      startups > 0 ? sumBy(outcomes, ({ startupMs }) => startupMs ?? 0) / startups / 1000 : 0;
    // Stalls are set against the total time played, so they cost nothing while that is zero.
    const minutes = sumBy(outcomes, ({ playedMs }) => playedMs) / MINUTE_MS;
    const stallsPerMinute = minutes > 0 ? sumBy(outcomes, ({ stalls }) => stalls) / minutes : 0;
    return (
      reliability * WEIGHTS.reliability -
      startupSeconds * WEIGHTS.startupPerSecond -
      stallsPerMinute * WEIGHTS.stallPerMinute
    );
  }

  /** In one pass, a player overtakes the one before it when both are known and it is clearly better. */
  rank<Player extends string>(container: string, players: readonly Player[]): Player[] {
    const ranked: Player[] = [];
    for (const player of players) {
      const before = ranked.at(-1);
      const overtakes =
        before !== undefined &&
        this.isKnown(before, container) &&
        this.isKnown(player, container) &&
        this.score(player, container) - this.score(before, container) >= SWITCH_MARGIN;
      // Index −1 inserts just before the last player. Each one is compared with that last player
      // alone: after `[a, b]`, a `c` that clearly beats both gives `[a, c, b]`.
      ranked.splice(overtakes ? -1 : ranked.length, 0, player);
    }
    return ranked;
  }

  /** Counts a start; on every fifth, a player with too little history is tried first. */
  explore<Player extends string>(container: string, players: readonly Player[]): readonly Player[] {
    const starts = (this.starts.get(container) ?? 0) + 1;
    this.starts.set(container, starts);
    if (starts % EXPLORE_EVERY !== 0) return players;
    // The first player is passed over, as it is about to be tried anyway.
    const unknown = players.slice(1).find((player) => !this.isKnown(player, container));
    return unknown ? [unknown, ...players.filter((player) => player !== unknown)] : players;
  }

  prefer(itemKey: string, player: string): void {
    // A Map keeps the place of a key that is merely overwritten; deleting it first moves it to the
    // end, away from the next eviction.
    this.preferences.delete(itemKey);
    this.preferences.set(itemKey, player);
    for (const oldest of this.preferences.keys()) {
      if (this.preferences.size <= KEEP_PREFERENCES) break;
      this.preferences.delete(oldest);
    }
  }

  preferred(itemKey: string): string | null {
    return this.preferences.get(itemKey) ?? null;
  }

  forgetPreferred(itemKey: string): void {
    this.preferences.delete(itemKey);
  }

  private isKnown(player: string, container: string): boolean {
    return this.tried(player, container) >= MIN_ATTEMPTS;
  }

  private outcomesOf(player: string, container: string): readonly PlayerOutcome[] {
    return this.outcomes.get(pairKey(player, container)) ?? [];
  }
}

function pairKey(player: string, container: string): string {
  return `${container}|${player}`;
}

function isSavedOutcome(value: unknown): value is Omit<PlayerOutcome, 'player' | 'container'> {
  return (
    isRecord(value) &&
    (value.outcome === 'ok' || value.outcome === 'failed') &&
    (value.startupMs === null || typeof value.startupMs === 'number') &&
    typeof value.stalls === 'number' &&
    typeof value.playedMs === 'number'
  );
}
