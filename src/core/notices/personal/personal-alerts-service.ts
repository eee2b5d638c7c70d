/*
 * Runs one pass at a time over the library's news: it reads the settings, finds new episodes and
 * fitting titles, plans notices from them, records each in the inbox and schedules phone
 * notifications where plan and permission allow. Between passes the key-value store holds the
 * settings, what each kind already knew, and the sent times that the planner works from. Each pass
 * replaces the memory of a kind that is on and drops that of a kind that is off.
 */
import { type Clock, isRecord, isSameJson, type Logger, orNull, SingleFlight } from '@/core/base';
import type { NotificationPort } from '@/core/device';
import { canNotify } from '@/core/notices/can-notify';
import type { AlertInbox } from '@/core/notices/inbox/alert-inbox';
import type { KeyValueRepository } from '@/core/store';
import { knownMemoryFrom } from './known-memory';
import type { LibraryArrivals } from './library-arrivals';
import { diffEpisodes, type NewEpisode, type StartedSeries } from './new-episodes';
import { type PersonalNews, planPersonalNotices } from './plan-personal-notices';
import type { TitleArrival } from './title-arrivals';

export const PERSONAL_ALERTS_OFF: PersonalAlertSettings = { episodes: false, envies: false };

export const PERSONAL_ALERTS_KEY = 'notices.personal.settings';
const EPISODES_KEY = 'notices.personal.episodes';
const TITLES_KEY = 'notices.personal.titles';
const SENT_KEY = 'notices.personal.sent';
const NOTICE_LEAD_MS = 3000;

export type PersonalAlertSettings = { episodes: boolean; envies: boolean };

export type PersonalRunResult = {
  /** "listed": there was news, and only the inbox got it. */
  status: 'off' | 'failed' | 'nothing' | 'sent' | 'listed';
  notified: number;
};

export type PersonalAlertsDeps = {
  kv: KeyValueRepository;
  port: NotificationPort;
  inbox: AlertInbox;
  now: Clock;
  startedSeries(refresh: boolean): Promise<StartedSeries[]>;
  titles: Pick<LibraryArrivals, 'findSince' | 'forget'>;
  logger?: Logger;
};

/** Announces new episodes of started series, and new titles that fit an envie. */
export class PersonalAlertsService {
  private readonly flight = new SingleFlight<PersonalRunResult>();

  constructor(private readonly deps: PersonalAlertsDeps) {}

  get supported(): boolean {
    return this.deps.port.supported;
  }

  async settings(): Promise<PersonalAlertSettings> {
    return personalAlertsFrom(await this.deps.kv.get(PERSONAL_ALERTS_KEY));
  }

  setSettings(settings: PersonalAlertSettings): Promise<void> {
    return this.deps.kv.set(PERSONAL_ALERTS_KEY, settings);
  }

  /** Announces what the library has gained since the last pass. A call made during a pass shares its result. */
  run(): Promise<PersonalRunResult> {
    // The settings are read inside the flight, so a call that joins a running pass does not bring
    // its own.
    return this.flight.run(async () => this.runWith(await this.settings()));
  }

  private async runWith(settings: PersonalAlertSettings): Promise<PersonalRunResult> {
    // A pass that fails comes back as null, so the settings are still compared before the failure
    // is reported.
    const result = await orNull(() => this.pass(settings), this.deps.logger, 'pass_failed');
    // The run requested by a switch flipped meanwhile only joined this one, which knows nothing of it.
    const latest = await this.settings();
    // Repeats until the settings read after a pass equal those it ran with, and only the last
    // result counts. If envies are switched on during a pass with both kinds off, its "off" is
    // dropped and a second pass records the titles.
    if (!isSameJson(latest, settings)) return this.runWith(latest);
    return result ?? { status: 'failed', notified: 0 };
  }

  private async pass(settings: PersonalAlertSettings): Promise<PersonalRunResult> {
    // Both kinds are handled before the "off" check below, so switching both off still clears both
    // memories.
    const episodes = settings.episodes ? await this.findEpisodes() : await this.forgetEpisodes();
    const arrivals = settings.envies ? await this.findArrivals() : await this.forgetTitles();
    if (!settings.episodes && !settings.envies) return { status: 'off', notified: 0 };
    if (episodes.length === 0 && arrivals.length === 0) return { status: 'nothing', notified: 0 };
    const notified = await this.announce({ episodes, arrivals });
    return { status: notified > 0 ? 'sent' : 'listed', notified };
  }

  private async findEpisodes(): Promise<NewEpisode[]> {
    const { kv, startedSeries } = this.deps;
    const memory = knownMemoryFrom(await kv.get(EPISODES_KEY));
    const { found, known } = diffEpisodes(memory, await startedSeries(true));
    // Stored before anything is announced, so an episode is announced at most once: if announcing
    // fails later, the next pass already knows it.
    await kv.set(EPISODES_KEY, Object.fromEntries(known));
    return found;
  }

  private async findArrivals(): Promise<TitleArrival[]> {
    const { kv, titles } = this.deps;
    const { found, state } = await titles.findSince(await kv.get(TITLES_KEY));
    await kv.set(TITLES_KEY, state);
    return found;
  }

  // A kind that is off loses its memory, so that switching it on again announces no backlog.

  private async forgetEpisodes(): Promise<never[]> {
    const { kv } = this.deps;
    if ((await kv.get(EPISODES_KEY)) !== null) await kv.delete(EPISODES_KEY);
    return [];
  }

  private async forgetTitles(): Promise<never[]> {
    const { kv, titles } = this.deps;
    // Each successful search stores a state, so null means that there is nothing left to forget.
    if ((await kv.get(TITLES_KEY)) === null) return [];
    // First the state: with it, a library without known titles would all be news.
    await kv.delete(TITLES_KEY);
    await titles.forget();
    return [];
  }

  /** Returns how many phone notifications went out. */
  private async announce(news: PersonalNews): Promise<number> {
    const { kv, port, inbox } = this.deps;
    const now = this.deps.now();
    const [stored, mayNotify] = await Promise.all([kv.get(SENT_KEY), canNotify(port)]);
    // Anything but a list counts as nothing sent, and entries that are not numbers are dropped.
    const sent = Array.isArray(stored) ? stored.filter((time) => typeof time === 'number') : [];
    const plan = planPersonalNotices({ ...news, sent, now });

    let notified = 0;
    for (const { type, notify, ...notice } of plan.notices) {
      // The inbox comes before the permission check, so a notice is listed even when the phone may
      // not show it.
      await inbox.add({ ...notice, kind: type, at: now });
      if (!mayNotify || !notify) continue;
      // All notices of a pass share one time: with `now` at 10000, each is scheduled for 13000.
      await port.schedule({ ...notice, at: now + NOTICE_LEAD_MS });
      notified++;
    }
    // Without permission nothing went out, so the stored times stay as they were.
    if (mayNotify) await kv.set(SENT_KEY, plan.sent);
    return notified;
  }
}

/**
 * Only a stored `true` switches a kind on; a missing field, 1 or "true" reads as off.
 */
export function personalAlertsFrom(stored: unknown): PersonalAlertSettings {
  return isRecord(stored)
    ? { episodes: stored.episodes === true, envies: stored.envies === true }
    : PERSONAL_ALERTS_OFF;
}
