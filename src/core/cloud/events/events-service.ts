/*
 * Answers what is on near the stored place and keeps a ledger of the reminders asked for. Both
 * ways of reading the feed go through `around`, which loads the settings, reads the feed and ranks
 * its events, and gives up with null when place or feed is missing. A reminder lives in two
 * places, as notices on the port and as an entry in the store, and the port is changed before the
 * entry. Stored values pass through a parser before use, so an unreadable or malformed one counts
 * as none.
 */
import { type Clock, HOUR_MS, type Logger, orNull } from '@/core/base';
import { timesByKey } from '@/core/cloud/feeds/feed-alerts';
import type { FeedRequest } from '@/core/cloud/feeds/worker-reader';
import type { NotificationPort } from '@/core/device';
import type { Interest, KeyValueRepository } from '@/core/store';
import { planEventReminders, reminderIdsOf } from './event-reminders';
import type { EventsClient } from './events-client';
import type { EventsFeed, NearbyEvent } from './events-feed';
import {
  devicePlace,
  EVENTS_SETTINGS_KEY,
  type EventPlace,
  eventsSettingsFrom,
  type NearbyEventsSettings,
} from './events-settings';
import type { Point } from './geography';
import { type RankedEvent, rankEvents } from './rank-events';

const REMINDERS_KEY = 'events.reminders';
/**
 * An entry outlives the start of its event by 48 hours: it is still listed after 47 hours, and no
 * longer at exactly 48.
 */
const REMINDER_MEMORY_MS = 48 * HOUR_MS;

export type NearbyEvents = { place: EventPlace; radiusKm: number; feed: EventsFeed; ranked: RankedEvent[] };

export type RemindResult = 'unsupported' | 'no-permission' | 'past' | 'scheduled';

export type EventsDeps = {
  client: Pick<EventsClient, 'nearby' | 'cached'>;
  kv: KeyValueRepository;
  port: NotificationPort;
  interests: () => Promise<readonly Interest[]>;
  now: Clock;
  logger?: Logger;
};

/** What is on around the user's town, and the reminders they asked for. */
export class EventsService {
  constructor(private readonly deps: EventsDeps) {}

  get notificationsSupported(): boolean {
    return this.deps.port.supported;
  }

  async settings(): Promise<NearbyEventsSettings> {
    return eventsSettingsFrom(await this.stored(EVENTS_SETTINGS_KEY));
  }

  setSettings(settings: NearbyEventsSettings): Promise<NearbyEventsSettings> {
    // What was stored is ignored: the new settings replace it whole, after the same normalising as
    // on reading.
    return this.deps.kv.update(EVENTS_SETTINGS_KEY, () => eventsSettingsFrom(settings));
  }

  setDevicePosition(point: Point): Promise<NearbyEventsSettings> {
    // Built on the stored settings, so the chosen radius survives. For an invalid point the place
    // becomes null, though `useDevice` is still set.
    return this.deps.kv.update(EVENTS_SETTINGS_KEY, (stored) => ({
      ...eventsSettingsFrom(stored),
      place: devicePlace(point),
      useDevice: true,
    }));
  }

  /** null without a place, or when the service has never returned a feed for it. */
  nearby({ isByUser }: FeedRequest = {}): Promise<NearbyEvents | null> {
    return this.around((place, radiusKm) => this.deps.client.nearby(place, radiusKm, isByUser));
  }

  /** Like `nearby`, but from the cache, without a request. */
  cached(): Promise<NearbyEvents | null> {
    return this.around(async (place, radiusKm) => this.deps.client.cached(place, radiusKm));
  }

  /** The start of each event with a reminder, by event id. */
  async ledger(): Promise<Record<string, number>> {
    // Expired entries are left out of the result but stay in the store until the next `remind` or
    // `forget` rewrites the record.
    return this.liveReminders(await this.stored(REMINDERS_KEY));
  }

  async isReminded(eventId: string): Promise<boolean> {
    return Object.hasOwn(await this.ledger(), eventId);
  }

  async remind(event: NearbyEvent): Promise<RemindResult> {
    const { port, kv, now } = this.deps;
    if (!port.supported) return 'unsupported';
    if ((await port.permission()) !== 'granted') return 'no-permission';
    const reminders = planEventReminders(event, now());
    if (reminders.length === 0) return 'past';
    await Promise.all(reminders.map((reminder) => port.schedule(reminder)));
    // Reached once every notice is scheduled: if one is rejected, so is the whole call, and the
    // ledger stays as it was. A second reminder for the same event overwrites its start time.
    await kv.update(REMINDERS_KEY, (stored) => ({
      ...this.liveReminders(stored),
      [event.id]: event.startsAt,
    }));
    return 'scheduled';
  }

  async forget(eventId: string): Promise<void> {
    await this.deps.port.cancel(reminderIdsOf(eventId));
    await this.deps.kv.update(REMINDERS_KEY, (stored) => {
      // Takes the one id out of the copy; an id without an entry leaves the others unchanged.
      const { [eventId]: _forgotten, ...others } = this.liveReminders(stored);
      return others;
    });
  }

  private async around(
    readFeed: (place: EventPlace, radiusKm: number) => Promise<EventsFeed | null>,
  ): Promise<NearbyEvents | null> {
    const { logger } = this.deps;
    const { place, radiusKm } = await this.settings();
    if (!place) return null;
    const feed = await orNull(() => readFeed(place, radiusKm), logger, 'events_failed');
    if (!feed) return null;
    // Unreadable interests don't cost the user the list: with none, no event counts as followed
    // and the order is by start alone.
    const interests = (await orNull(this.deps.interests, logger, 'interests_unreadable')) ?? [];
    return { place, radiusKm, feed, ranked: rankEvents(feed.events, { origin: place, radiusKm, interests }) };
  }

  private liveReminders(stored: unknown): Record<string, number> {
    const now = this.deps.now();
    return timesByKey(stored, (startsAt) => startsAt + REMINDER_MEMORY_MS > now);
  }

  private stored(key: string): Promise<unknown> {
    return orNull(() => this.deps.kv.get(key), this.deps.logger, 'events_store_unreadable');
  }
}
