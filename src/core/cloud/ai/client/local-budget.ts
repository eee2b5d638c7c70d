/*
 * Keeps one stored record with the current UTC day and a count for each kind of call. Callers
 * check `canSpend` before a request and call `spend` once it is to be charged. There is no reset
 * step: `usageOn` reads a record of another day as zero counts, and the next spend replaces it.
 */
import { type Clock, isFiniteNumber, isRecord, orNull, systemClock, TaskQueue } from '@/core/base';
import type { KeyValueRepository } from '@/core/store';

const USAGE_KEY = 'ivro.ai.usage';

/** Requests a day, whatever the service would allow. */
const LOCAL_LIMITS = {
  ask: 20,
  tagline: 10,
  embedBatch: 400,
  embedQuery: 200,
  translate: 120,
  mood: 15,
};

export type BudgetCounter = keyof typeof LOCAL_LIMITS;
export type BudgetLine = { used: number; limit: number };
export type BudgetReport = Record<BudgetCounter, BudgetLine>;

type UsageDay = { day: string; counts: Record<BudgetCounter, number> };

/** Counts the calls of each UTC day, across restarts. */
export class LocalBudget {
  /**
   * Runs the spends one after another, so two that come together both count.
   */
  private readonly spends = new TaskQueue();

  constructor(
    private readonly kv: Pick<KeyValueRepository, 'get' | 'update'>,
    private readonly now: Clock = systemClock,
  ) {}

  /** Not a reservation: calls that check together may all pass. */
  async canSpend(counter: BudgetCounter): Promise<boolean> {
    // With a limit of 20, the twentieth call passes at 19 used and the next one fails at 20.
    return (await this.load()).counts[counter] < LOCAL_LIMITS[counter];
  }

  async spend(counter: BudgetCounter): Promise<void> {
    await this.spends.enqueue(() =>
      this.kv.update(USAGE_KEY, (stored): UsageDay => {
        // Counts from the value stored at the time of the update, not from an earlier read.
        const { day, counts } = usageOn(this.now(), stored);
        return { day, counts: { ...counts, [counter]: counts[counter] + 1 } };
      }),
    );
  }

  async today(): Promise<BudgetReport> {
    // Goes through the queue, so spends already under way are in the report.
    const { counts } = await this.spends.enqueue(() => this.load());
    return perCounter((counter) => ({ used: counts[counter], limit: LOCAL_LIMITS[counter] }));
  }

  private async load(): Promise<UsageDay> {
    const stored = await orNull(() => this.kv.get(USAGE_KEY));
    return usageOn(this.now(), stored);
  }
}

function usageOn(time: number, stored: unknown): UsageDay {
  // The ISO text is in UTC, so the day changes at UTC midnight in any time zone.
  const day = new Date(time).toISOString().slice(0, 10);
  const saved = isRecord(stored) && stored.day === day && isRecord(stored.counts) ? stored.counts : {};
  const counts = perCounter((counter) => {
    const count = saved[counter];
    // A counter missing from an older record, or a damaged one, starts at 0 without touching the
    // others.
    return isFiniteNumber(count) && count >= 0 ? count : 0;
  });
  return { day, counts };
}

function perCounter<Value>(valueFor: (counter: BudgetCounter) => Value): Record<BudgetCounter, Value> {
  const counters = Object.keys(LOCAL_LIMITS) as BudgetCounter[];
  return Object.fromEntries(counters.map((name) => [name, valueFor(name)])) as Record<BudgetCounter, Value>;
}
