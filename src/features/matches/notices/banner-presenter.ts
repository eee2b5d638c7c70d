/*
 * Takes score events from a queue, looks up their channels and texts, and publishes one banner at
 * a time to its subscribers. The pure queue functions choose the event and the moment; this class
 * holds the state and the single timer. Enqueuing, dismissing and the timer all lead to
 * `showNext`, which does nothing while a banner is shown or being prepared.
 */
import { type Clock, Emitter, type LiveMatch, TimerSlot, type Timers } from '@/core/base';
import type { DecoratedChannel } from '@/core/library';
import {
  EMPTY_BANNER_QUEUE,
  enqueueBanner,
  nextBannerCheckMs,
  type ScoreEventTexts,
  takeBanner,
} from '@/core/notices';
import type { ScoreEvent } from '@/core/sports';

const SHOWN_MS: Record<ScoreEvent['kind'], number> = { goal: 8000, 'red-card': 5000, final: 5000 };

export type GoalBannerView = {
  event: ScoreEvent;
  copy: { title: string; body: string };
  hideScores: boolean;
  /** Those that air the match, the best first. */
  channels: readonly DecoratedChannel[];
};

/** Neither lookup rejects. */
export type BannerPresenterDeps = {
  channelsOf(match: LiveMatch): Promise<readonly DecoratedChannel[]>;
  copyOf(event: ScoreEvent): Promise<ScoreEventTexts>;
  isWatching(channels: readonly DecoratedChannel[]): boolean;
  isFilmEnding(): boolean;
  now: Clock;
  timers: Timers;
};

/** Shows the queued score events one at a time. */
export class BannerPresenter {
  private readonly changes = new Emitter();
  /** Ends the banner on screen; without one, looks at the queue again. */
  private readonly timer: TimerSlot;
  private queue = EMPTY_BANNER_QUEUE;
  private banner: GoalBannerView | null = null;
  /** The event whose channels and texts are being looked up. */
  private preparing: ScoreEvent | null = null;

  constructor(private readonly deps: BannerPresenterDeps) {
    this.timer = new TimerSlot(deps.timers);
  }

  readonly subscribe = (listener: () => void) => this.changes.subscribe(listener);

  readonly getSnapshot = () => this.banner;

  enqueue(events: readonly ScoreEvent[]): void {
    this.queue = events.reduce(enqueueBanner, this.queue);
    this.showNext();
  }

  dismiss(): void {
    // Has to come first: `showNext` returns at once while there is still a banner.
    this.publish(null);
    this.showNext();
  }

  /**
   * The queue is kept, so a later `enqueue` also picks up what was waiting.
   */
  stop(): void {
    this.timer.cancel();
    this.preparing = null;
    this.publish(null);
  }

  private showNext(): void {
    if (this.banner || this.preparing) return;
    // After a dismissal by hand, the timer for that banner's end is still armed; left running, it
    // would cut short a later one.
    this.timer.cancel();
    const clock = { now: this.deps.now(), holding: this.deps.isFilmEnding() };
    const { banner: event, queue } = takeBanner(this.queue, clock);
    this.queue = queue;
    if (event) return void this.present(event);
    const delayMs = nextBannerCheckMs(queue, clock);
    if (delayMs !== null) this.timer.arm(() => this.showNext(), delayMs);
  }

  private async present(event: ScoreEvent): Promise<void> {
    // Called without their object from here on, so these functions can't rely on `this`.
    const { channelsOf, copyOf, isWatching } = this.deps;
    this.preparing = event;
    const [channels, { hideScores, ...copy }] = await Promise.all([channelsOf(event.match), copyOf(event)]);
    // `stop` may have run during the lookups, and another event may even be in preparation since.
    // A result that is no longer awaited is dropped.
    if (this.preparing !== event) return;
    this.preparing = null;
    // The event has already left the queue, so it is skipped for good. `preparing` must be null by
    // now, or `showNext` would return without doing anything.
    if (isWatching(channels)) return this.showNext();
    this.publish({ event, copy, hideScores, channels });
    this.timer.arm(() => this.dismiss(), SHOWN_MS[event.kind]);
  }

  private publish(banner: GoalBannerView | null): void {
    this.banner = banner;
    this.changes.emit();
  }
}
