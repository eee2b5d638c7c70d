/*
 * Turns changes on the scoreboard into announcements. A pass reads the switch, the interests and
 * the opened matches, lets the watch compare fresh scores with its last snapshots, and claims the
 * resulting events in a stored ledger, which leaves out those already announced. Delivery writes
 * to the inbox and, in background mode, schedules a notification. The pass returns the claimed
 * events with the delay to the next poll, and a wake-up tells the poller not to wait that long.
 * The snapshots live in memory, while the ledger, the opened matches and the switch are in the
 * key-value store.
 */
import {
  type Clock,
  Emitter,
  isRecord,
  type LiveMatch,
  type Logger,
  orNull,
  SingleFlight,
} from '@/core/base';
import type { NotificationPort } from '@/core/device';
import type { InterestsService } from '@/core/interests';
import { canNotify } from '@/core/notices/can-notify';
import type { AlertInbox } from '@/core/notices/inbox/alert-inbox';
import { matchTarget } from '@/core/notices/notice-targets';
import { type ScoreEvent, scoreEventCopy } from '@/core/sports';
import type { Interest, KeyValueRepository } from '@/core/store';
import { claimEvents, readOpenedMatches, recordOpenedMatch } from './live-records';
import { MatchWatch, type Scoreboard } from './match-watch';
import { nextPollDelayMs } from './next-poll-delay';

const LIVE_ALERT_ID_PREFIX = 'ivro.live.';
export const LIVE_ALERTS_DEFAULT: LiveAlertSettings = { goals: true };

export const LIVE_ALERTS_KEY = 'notices.live.settings';
/**
 * The notification is set a second ahead of the clock at delivery, not at the event's own time.
 */
const NOTICE_LEAD_MS = 1000;

export type LiveAlertSettings = { goals: boolean };

/** In the foreground the caller shows the events as banners; in the background the phone notifies. */
export type PollMode = 'foreground' | 'background';

export type LivePollResult = {
  events: ScoreEvent[];
  /** Null when nothing is worth polling for. */
  nextDelayMs: number | null;
};

export type ScoreEventTexts = { title: string; body: string; hideScores: boolean };

export type LiveAlertsDeps = {
  sports: Scoreboard;
  interests: Pick<InterestsService, 'list'>;
  kv: KeyValueRepository;
  port: NotificationPort;
  inbox: AlertInbox;
  now: Clock;
  hideScores?: (match: LiveMatch) => Promise<boolean>;
  logger?: Logger;
};

/** Announces the goals, red cards and final whistles of the matches that the user follows or has opened. */
export class LiveAlertsService {
  private readonly watch: MatchWatch;
  private readonly flight = new SingleFlight<LivePollResult>();
  private readonly wakeUps = new Emitter();
  // Handled by the next pass, because a running pass has already read the opened matches.
  private hasNewFollow = false;
  private lastInterestsKey = '';

  constructor(private readonly deps: LiveAlertsDeps) {
    this.watch = new MatchWatch(deps.sports, deps.now);
  }

  async settings(): Promise<LiveAlertSettings> {
    return liveAlertsFrom(await this.deps.kv.get(LIVE_ALERTS_KEY));
  }

  async setSettings(settings: LiveAlertSettings): Promise<void> {
    await this.deps.kv.set(LIVE_ALERTS_KEY, settings);
    if (settings.goals) this.wakeUp();
  }

  async follow(match: LiveMatch): Promise<void> {
    await recordOpenedMatch(this.deps.kv, match, this.deps.now());
    this.wakeUp();
  }

  /** Notifies the poller that there may be more to follow, whatever delay the last poll returned. */
  onWakeUp(listener: () => void): () => void {
    return this.wakeUps.subscribe(listener);
  }

  /** The match as the last poll saw it. */
  matchOf(id: string): LiveMatch | null {
    return this.watch.matchOf(id);
  }

  async copyOf(event: ScoreEvent): Promise<ScoreEventTexts> {
    const { hideScores: isHidden, logger } = this.deps;
    // A missing or failing check counts as not hidden, so a broken lookup still lets the goal be
    // announced, score included.
    const hideScores = (await orNull(async () => isHidden?.(event.match), logger, 'hiding_failed')) ?? false;
    return { ...scoreEventCopy(event, { hideScores }), hideScores };
  }

  /** A poll made during a pass shares that pass's result, whatever the mode. */
  poll(mode: PollMode): Promise<LivePollResult> {
    return this.flight.run(() => this.pass(mode));
  }

  private wakeUp(): void {
    this.hasNewFollow = true;
    this.wakeUps.emit();
  }

  private async pass(mode: PollMode): Promise<LivePollResult> {
    // Leaves before the flag is cleared, so a wake-up made while alerts are off still forces a
    // scan once they are on.
    if (!(await this.settings()).goals) return { events: [], nextDelayMs: null };
    if (this.hasNewFollow) this.watch.forceScan();
    // Cleared before the reads below: a match opened while they run raises it again for the next
    // pass.
    this.hasNewFollow = false;

    const { kv } = this.deps;
    const now = this.deps.now();
    const [interests, opened] = await Promise.all([this.deps.interests.list(), readOpenedMatches(kv, now)]);
    const sportInterests = interests.filter(isSportInterest);
    // A new label or term may concern a match being played now, so a changed key forces a scan;
    // changes to other fields, such as `notify`, don't.
    const interestsKey = JSON.stringify(sportInterests.map(({ label, terms }) => [label, terms]));
    if (interestsKey !== this.lastInterestsKey) this.watch.forceScan();
    this.lastInterestsKey = interestsKey;
    if (opened.length === 0 && sportInterests.length === 0) {
      // Without its snapshots, a match followed again later starts from a first sighting, and
      // goals scored meanwhile aren't announced.
      this.watch.forget();
      return { events: [], nextDelayMs: null };
    }

    // Claimed before delivery: a delivery that fails is lost rather than repeated by the next
    // poll.
    const events = await claimEvents(kv, await this.watch.look({ interests, opened }), now);
    for (const event of events) await this.deliver(event, mode);
    const nextDelayMs = nextPollDelayMs(this.watch.matches(), this.watch.isScanPending(), now);
    return { events, nextDelayMs };
  }

  private async deliver(event: ScoreEvent, mode: PollMode): Promise<void> {
    const { inbox, port, now, logger } = this.deps;
    const { key, kind, matchId, at } = event;
    const { title, body } = await this.copyOf(event);
    const target = matchTarget(matchId, key);
    // A failure here is logged and swallowed, so that the notification below is still tried.
    await orNull(() => inbox.add({ id: key, kind, title, body, at, target }), logger, 'inbox_failed');
    if (mode !== 'background' || kind === 'red-card') return;

    const notify = async () => {
      if (!(await canNotify(port))) return;
      await port.schedule({
        id: LIVE_ALERT_ID_PREFIX + key,
        at: now() + NOTICE_LEAD_MS,
        title,
        body,
        target,
      });
    };
    await orNull(notify, logger, 'notification_failed');
  }
}

/**
 * Alerts are on unless `goals` is stored as exactly false; `{}` or a value that isn't a record
 * gives on.
 */
export function liveAlertsFrom(stored: unknown): LiveAlertSettings {
  return isRecord(stored) ? { goals: stored.goals !== false } : LIVE_ALERTS_DEFAULT;
}

function isSportInterest({ adult, kind }: Interest): boolean {
  return !adult && (kind === 'team' || kind === 'competition');
}
