/*
 * Turns single requests for a French text into batched translation calls. A request is answered
 * from memory if possible; otherwise it joins the waiting list, may start an activity check and
 * arms one timer. When the timer fires, the list is split by adult flag and kind, one call for
 * each group that isn't empty. Each outcome fills the memory, then updates the shared state, then
 * settles its requests. The state tells screens whether a translation can be expected.
 */
import {
  type Clock,
  Emitter,
  type Logger,
  MINUTE_MS,
  orNull,
  systemClock,
  systemTimers,
  TimerSlot,
  type Timers,
} from '@/core/base';
import type { TranslateOptions, TranslateOutcome, TranslateState } from '@/core/cloud/ai/client/translator';
import type { TranslationKind } from '@/core/store';
import { type DisplayTextKind, translationKindOf } from './french-display';

const GATHER_MS = 40;
const ACTIVITY_CHECK_MS = MINUTE_MS;

type FrenchTextDeps = {
  translate(texts: string[], options: TranslateOptions): Promise<TranslateOutcome>;
  isActive(): Promise<boolean>;
  delayMs?: number;
  now?: Clock;
  timers?: Timers;
  logger?: Logger;
};

type Waiting = { text: string; resolve(french: string | null): void };

/** One call each, in this order. */
const QUEUES = [
  { adult: false, kind: 'work' },
  { adult: false, kind: 'programme' },
  { adult: true, kind: 'work' },
  { adult: true, kind: 'programme' },
] as const;

/** Batches the texts that a screen asks for at the same time, and caches their translations in memory. */
export class FrenchText {
  /**
   * Keyed by the trimmed text alone: the kind and the adult flag play no part in a lookup.
   */
  private readonly memory = new Map<string, string>();
  private readonly changes = new Emitter();
  private readonly timer: TimerSlot;
  private readonly waiting: (Waiting & { adult: boolean; kind: TranslationKind })[] = [];
  /**
   * Null until a first check or call has given an answer, and canTranslate is false until then.
   */
  private state: TranslateState | null = null;
  /**
   * Minus infinity makes the first request check at once, whatever the clock reads.
   */
  private activeAt = Number.NEGATIVE_INFINITY;

  constructor(private readonly deps: FrenchTextDeps) {
    this.timer = new TimerSlot(deps.timers ?? systemTimers);
  }

  peek(text: string): string | null {
    return this.memory.get(text.trim()) ?? null;
  }

  canTranslate(): boolean {
    return this.state === 'ok';
  }

  /** The listener is called when the state changes, not when a translation arrives. */
  subscribe(listener: () => void): () => void {
    return this.changes.subscribe(listener);
  }

  /** Never rejects. */
  async request(
    text: string,
    { kind = 'plot', adult = false }: { kind?: DisplayTextKind; adult?: boolean } = {},
  ): Promise<string | null> {
    const known = this.peek(text);
    if (known) return known;
    // Not awaited: the text is queued without waiting for the check, and is sent whatever the
    // check says.
    void this.refreshActive();
    return new Promise((resolve) => {
      this.waiting.push({ text: text.trim(), adult, kind: translationKindOf(kind), resolve });
      // Only the first text arms the timer and later ones don't extend it. With 40 ms, a text
      // asked for 30 ms after the first waits just 10.
      if (!this.timer.armed) this.timer.arm(() => this.flush(), this.deps.delayMs ?? GATHER_MS);
    });
  }

  private async refreshActive(): Promise<void> {
    const { isActive, now = systemClock, logger } = this.deps;
    if (now() - this.activeAt < ACTIVITY_CHECK_MS) return;
    // Set before the await, so requests made meanwhile don't start a second check. A failed check
    // also waits a minute before the next.
    this.activeAt = now();
    const answer = await orNull(isActive, logger, 'activity_unknown');
    // Null means the check itself failed, which says nothing new, so the state stays.
    if (answer !== null) this.setState(answer ? 'ok' : 'off');
  }

  private setState(state: TranslateState): void {
    // Listeners hear only real changes, not every successful batch.
    if (state === this.state) return;
    this.state = state;
    this.changes.emit();
  }

  private flush(): void {
    // Empties the list before any call starts, so a text asked for during a call goes into a later
    // batch and isn't answered twice.
    const waiting = this.waiting.splice(0);
    for (const queue of QUEUES) {
      const requests = waiting.filter(({ adult, kind }) => adult === queue.adult && kind === queue.kind);
      if (requests.length > 0) void this.answer(requests, queue);
    }
  }

  private async answer(requests: readonly Waiting[], options: TranslateOptions): Promise<void> {
    const { translate, logger } = this.deps;
    const texts = requests.map(({ text }) => text);
    const outcome = await orNull(() => translate(texts, options), logger, 'not_translated');
    // Stored before the state changes, so a listener that peeks at once finds the new texts.
    for (const [text, french] of outcome?.translations ?? []) this.memory.set(text, french);
    // Adult texts are never sent, so their outcome says nothing about the service.
    if (!options.adult) this.setState(outcome?.state ?? 'unavailable');
    // Every request is settled, or its caller would wait forever. Repeats of a text get the same
    // answer; a failed call or a missing text gives null.
    for (const { text, resolve } of requests) resolve(outcome?.translations.get(text) ?? null);
  }
}
