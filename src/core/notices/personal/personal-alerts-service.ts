import { type Clock, isRecord, isSameJson, type Logger, orNull, SingleFlight, textsOf } from '@/core/base';
import type { NotificationPort } from '@/core/device';
import { canNotify } from '@/core/notices/can-notify';
import type { AlertInbox } from '@/core/notices/inbox/alert-inbox';
import type { KeyValueRepository } from '@/core/store';
import { type Diff, type KnownMemory, knownMemoryFrom } from './known-memory';
import { diffEpisodes, type StartedSeries } from './new-episodes';
import { type PersonalNews, planPersonalNotices } from './plan-personal-notices';
import { diffArrivals, type EnvieTitles, type TitleArrival } from './title-arrivals';

export const PERSONAL_ALERTS_OFF: PersonalAlertSettings = { episodes: false, envies: false };

const SETTINGS_KEY = 'notices.personal.settings';
const EPISODES_KEY = 'notices.personal.episodes';
const TITLES_KEY = 'notices.personal.titles';
const SERIES_KEY = 'notices.personal.series';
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
  sources: {
    startedSeries(refresh: boolean): Promise<StartedSeries[]>;
    envieTitles(): Promise<EnvieTitles[]>;
    /** Every series that could be announced. */
    seriesIds(): Promise<string[]>;
  };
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
    const stored = await this.deps.kv.get(SETTINGS_KEY);
    return isRecord(stored)
      ? { episodes: stored.episodes === true, envies: stored.envies === true }
      : PERSONAL_ALERTS_OFF;
  }

  setSettings(settings: PersonalAlertSettings): Promise<void> {
    return this.deps.kv.set(SETTINGS_KEY, settings);
  }

  /** Announces what the library has gained since the last pass. A call made during a pass shares its result. */
  run(): Promise<PersonalRunResult> {
    return this.flight.run(async () => this.runWith(await this.settings()));
  }

  private async runWith(settings: PersonalAlertSettings): Promise<PersonalRunResult> {
    const result = await orNull(() => this.pass(settings), this.deps.logger, 'pass_failed');
    // The run requested by a switch flipped meanwhile only joined this one, which knows nothing of it.
    const latest = await this.settings();
    if (!isSameJson(latest, settings)) return this.runWith(latest);
    return result ?? { status: 'failed', notified: 0 };
  }

  private async pass(settings: PersonalAlertSettings): Promise<PersonalRunResult> {
    const { sources } = this.deps;
    const episodes = await this.findNew(EPISODES_KEY, settings.episodes, async (memory) =>
      diffEpisodes(memory, await sources.startedSeries(true)),
    );
    const arrivals = await this.findNew(TITLES_KEY, settings.envies, (memory) => this.findArrivals(memory));
    if (!settings.episodes && !settings.envies) return { status: 'off', notified: 0 };
    if (episodes.length === 0 && arrivals.length === 0) return { status: 'nothing', notified: 0 };
    const notified = await this.announce({ episodes, arrivals });
    return { status: notified > 0 ? 'sent' : 'listed', notified };
  }

  /** An episode puts an old series among the newest titles again: it is no news if the last pass had it. */
  private async findArrivals(memory: KnownMemory): Promise<Diff<TitleArrival>> {
    const { kv, sources } = this.deps;
    const formerIds = new Set(textsOf(await kv.get(SERIES_KEY)));
    const seriesIds = await sources.seriesIds();
    const { found, known } = diffArrivals(memory, await sources.envieTitles());
    await kv.set(SERIES_KEY, seriesIds);
    return { found: found.filter(({ title }) => !formerIds.has(title.id)), known };
  }

  /** A kind that is off loses its memory, so that switching it on again announces no backlog. */
  private async findNew<Found>(
    key: string,
    isOn: boolean,
    diff: (memory: KnownMemory) => Promise<Diff<Found>>,
  ): Promise<Found[]> {
    const { kv } = this.deps;
    const stored = await kv.get(key);
    if (!isOn) {
      if (stored !== null) await kv.set(key, {});
      return [];
    }
    const { found, known } = await diff(knownMemoryFrom(stored));
    await kv.set(key, Object.fromEntries(known));
    return found;
  }

  /** Returns how many phone notifications went out. */
  private async announce(news: PersonalNews): Promise<number> {
    const { kv, port, inbox } = this.deps;
    const now = this.deps.now();
    const [stored, mayNotify] = await Promise.all([kv.get(SENT_KEY), canNotify(port)]);
    const sent = Array.isArray(stored) ? stored.filter((time) => typeof time === 'number') : [];
    const plan = planPersonalNotices({ ...news, sent, now });

    let notified = 0;
    for (const { type, notify, ...notice } of plan.notices) {
      await inbox.add({ ...notice, kind: type, at: now });
      if (!mayNotify || !notify) continue;
      await port.schedule({ ...notice, at: now + NOTICE_LEAD_MS });
      notified++;
    }
    if (mayNotify) await kv.set(SENT_KEY, plan.sent);
    return notified;
  }
}
