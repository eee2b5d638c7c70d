/*
 * Answers what the guide and the catalogue hold for the stored interests, for the screens as well
 * as the alerts. Changes to interests go straight to the list that guards them. Programmes take
 * one path: airings are loaded for a horizon, matched with the help of a memo, cut down to the
 * best, and given their channels in order of preference. Alerts follow a variant that sets old
 * matches apart and ends with one channel per hit. Long loops get a slicer, and a short-lived
 * cache holds the shows mined for suggestions.
 */
import {
  type Clock,
  forEachSliced,
  HOUR_MS,
  isOnAir,
  type Logger,
  MINUTE_MS,
  noYield,
  orNull,
  systemClock,
  type TimeSlicer,
  uniqueBy,
} from '@/core/base';
import { isRerun, withoutMarks } from '@/core/clubs';
import { type DecoratedChannel, rankMatchChannels } from '@/core/library';
import type { Channel, Interest, Store } from '@/core/store';
import { type FilmCatalogue, type FilmPick, loadFilmPicks } from './film-picks';
import { InterestList, type InterestPatch, type InterestResult } from './interest-list';
import type { InterestRequest } from './rules/create-interest';
import { type Airing, loadAirings } from './scan/airings';
import { type InterestHit, soonestFirst, toInterestHit, toUpcomingHit, type UpcomingHit } from './scan/hits';
import { MatchMemo } from './scan/match-memo';
import { capPerInterest, type ScanItem, scanItems } from './scan/scan-items';
import { type GuideAiring, type MinedShow, mineShows } from './suggestions/mine-shows';
import { type InterestSuggestion, suggest } from './suggestions/suggest';

const HITS_PER_INTEREST = 3;
const DEFAULT_HIT_LIMIT = 40;
const HOME_HIT_LIMIT = 8;
const HOME_HORIZON_MS = 6 * HOUR_MS;
const LOOK_AHEAD_MS = 24 * HOUR_MS;
const MINING_HORIZON_MS = 36 * HOUR_MS;
const MINED_SHOWS_TTL_MS = MINUTE_MS;

export type InterestsDeps = {
  store: Store;
  vod: FilmCatalogue;
  decorate: (channels: readonly Channel[]) => Promise<DecoratedChannel[]>;
  adultUnlocked: () => boolean;
  /**
   * Without a clock, the system's is used; without a slicer, the work never yields.
   */
  now?: Clock;
  slicer?: TimeSlicer;
  logger?: Logger;
  appVersion?: string;
};

export type InterestsView = {
  hasInterests: boolean;
  live: InterestHit[];
  soon: InterestHit[];
  films: FilmPick[];
};

/** The user's envies, and what the guide and the catalogue hold for them. */
export class InterestsService {
  private readonly now: Clock;
  private readonly slicer: TimeSlicer;
  private readonly stored: InterestList;
  // The alerts may scan fewer interests than the screens.
  private readonly memos: Record<'shown' | 'alerts', MatchMemo>;
  /**
   * Holds the promise rather than its result, so calls made during a read share it.
   */
  private mined: { at: number; shows: Promise<MinedShow[]> } | null = null;

  constructor(private readonly deps: InterestsDeps) {
    this.now = deps.now ?? systemClock;
    this.slicer = deps.slicer ?? noYield;
    // The list gets the same clock as the service, so creation dates and scans agree on the time.
    this.stored = new InterestList(deps.store.interests, deps.adultUnlocked, this.now);
    const memo = (key: string) =>
      new MatchMemo({ kv: deps.store.kv, key, appVersion: deps.appVersion, slicer: this.slicer });
    this.memos = { shown: memo('interests.matches'), alerts: memo('interests.alert-matches') };
  }

  list(): Promise<Interest[]> {
    return this.stored.list();
  }

  add(request: InterestRequest): Promise<InterestResult> {
    return this.stored.add(request);
  }

  update(id: string, patch: InterestPatch): Promise<InterestResult> {
    return this.stored.update(id, patch);
  }

  /** Returns the removed record; pass it to `restore` to undo. */
  remove(id: string): Promise<InterestResult> {
    return this.stored.remove(id);
  }

  restore(interest: Interest): Promise<InterestResult> {
    return this.stored.restore(interest);
  }

  /**
   * Without interests it returns before reading the guide or the catalogue. A failing film row is
   * logged and left empty, but a failing scan rejects the whole view.
   */
  async home(): Promise<InterestsView> {
    const interests = await this.list();
    if (interests.length === 0) return { hasInterests: false, live: [], soon: [], films: [] };
    // One instant for both halves, so that a programme starting while the scan runs doesn't move
    // from one to the other between the two selections.
    const now = this.now();
    const [items, films] = await Promise.all([
      this.scan(interests, this.deps.adultUnlocked(), HOME_HORIZON_MS),
      orNull(() => this.forYouFilms(), this.deps.logger, 'interests.films-failed'),
    ]);
    const live = bestOnAir(items, now, HOME_HIT_LIMIT);
    // Both halves share one call, so channels are ranked and decorated once. The hits keep the
    // order and number of the items: with three live and two to come, the first three are live and
    // the rest are soon.
    const hits = await this.toHits([...live, ...bestToCome(items, now, HOME_HIT_LIMIT)]);
    return {
      hasInterests: true,
      live: hits.slice(0, live.length),
      soon: hits.slice(live.length),
      films: films ?? [],
    };
  }

  /** Matches the programmes of a new guide beforehand: the next `home` is then as fast as any other. */
  async lookAhead(): Promise<void> {
    // Adult interests stay out whatever the lock says. The items found are discarded; what remains
    // is the memo that the screens share.
    const interests = (await this.list()).filter(({ adult }) => !adult);
    await this.scan(interests, false, LOOK_AHEAD_MS);
  }

  async liveNow(limit = DEFAULT_HIT_LIMIT): Promise<InterestHit[]> {
    // No look ahead is needed, since bestOnAir drops whatever isn't on air.
    const items = await this.scan(await this.list(), this.deps.adultUnlocked(), 0);
    return this.toHits(bestOnAir(items, this.now(), limit));
  }

  async comingUp(horizonMs: number, limit = DEFAULT_HIT_LIMIT): Promise<InterestHit[]> {
    const items = await this.scan(await this.list(), this.deps.adultUnlocked(), horizonMs);
    return this.toHits(bestToCome(items, this.now(), limit));
  }

  /** Everything that deserves an alert within the horizon, the soonest first. Never anything adult. */
  async upcoming(horizonMs: number): Promise<UpcomingHit[]> {
    // The list already hides adult interests while the lock is closed; this filter also leaves
    // them out while it is open.
    const alerting = (await this.list()).filter(({ notify, adult }) => notify && !adult);
    const now = this.now();
    // The airings loaded include those already running, which are too late for an alert. One that
    // starts at this very moment still counts.
    const items = (await this.scanForAlerts(alerting, horizonMs)).filter(({ start }) => start >= now);
    const ranked = await this.rankedChannels(items);
    return items
      .flatMap((item) => {
        // An alert names a single channel, the best one. An item without a ranked channel gives no
        // alert.
        const best = ranked.get(item.key)?.[0];
        return best ? toUpcomingHit(item, best) : [];
      })
      .sort(soonestFirst);
  }

  async forYouFilms(limit?: number): Promise<FilmPick[]> {
    return loadFilmPicks(await this.list(), this.deps, limit);
  }

  async suggestions(prefix = ''): Promise<InterestSuggestion[]> {
    // Read from the store and not through the list, so that an interest hidden by the lock still
    // counts as existing.
    const [stored, mined] = await Promise.all([this.deps.store.interests.list(), this.minedShows()]);
    // An earlier version offered some shows under a marked title.
    const existing = new Set(stored.map(({ id }) => withoutMarks(id)));
    return suggest({ prefix, unlocked: this.deps.adultUnlocked(), existing, mined });
  }

  /** Cached for a minute, so that typing doesn't read the guide at every letter. */
  minedShows(): Promise<MinedShow[]> {
    // The age counts from the start of the read: at 59,999 ms the shows are reused, at 60,000 they
    // are read again.
    if (this.mined && this.now() - this.mined.at < MINED_SHOWS_TTL_MS) return this.mined.shows;
    const shows = this.guideAirings().then((airings) => mineShows(airings, this.slicer));
    this.mined = { at: this.now(), shows };
    // A failure must not be served for a minute. The comparison keeps a slow read that fails late
    // from wiping a newer one. Callers still see the rejection, because they get the promise
    // itself.
    shows.catch(() => {
      if (this.mined?.shows === shows) this.mined = null;
    });
    return shows;
  }

  /** The guide's filter already keeps to the channels in the preferred languages. */
  private async guideAirings(): Promise<GuideAiring[]> {
    const airings = await this.loadAirings(false, MINING_HORIZON_MS);
    return airings.map(({ title, channelId, channel, start, category }) => ({
      title,
      channelId,
      channelName: channel.name,
      start,
      category,
    }));
  }

  private async preferredLanguages(): Promise<readonly string[]> {
    return (await this.deps.store.kv.preferences()).preferredLanguages;
  }

  private loadAirings(includeAdult: boolean, horizonMs: number): Promise<Airing[]> {
    return loadAirings(this.deps.store, { now: this.now(), horizonMs, includeAdult }, this.slicer);
  }

  private async scan(
    interests: readonly Interest[],
    includeAdult: boolean,
    horizonMs: number,
  ): Promise<ScanItem[]> {
    // Saves reading the guide when nothing could match.
    if (interests.length === 0) return [];
    return this.scanAirings(interests, await this.loadAirings(includeAdult, horizonMs), this.memos.shown);
  }

  /** Nobody is called to the kick-off of an old match, but a followed word rings whenever it is aired. */
  private async scanForAlerts(interests: readonly Interest[], horizonMs: number): Promise<ScanItem[]> {
    if (interests.length === 0) return [];
    // The marks are looked up per channel, because a missing mark only means an old match where
    // the channel marks its live ones.
    const [airings, channelsWithMarks] = await Promise.all([
      this.loadAirings(false, horizonMs),
      this.deps.store.library.channelsWithLiveMarks(this.now()),
    ]);
    const current: Airing[] = [];
    const reruns: Airing[] = [];
    await forEachSliced(airings, this.slicer, (airing) => {
      (isRerun(airing, channelsWithMarks) ? reruns : current).push(airing);
    });
    // Without clubs and competitions, an old match can only be found through the interests that
    // remain, such as a keyword.
    const others = interests.filter(({ kind }) => kind !== 'team' && kind !== 'competition');
    // Each airing is in exactly one of the two lists, so a match followed by club and by word
    // isn't scanned twice. The old ones are matched against fewer interests and therefore get a
    // memo of their own, with no key to store it under.
    return [
      ...(await this.scanAirings(interests, current, this.memos.alerts)),
      ...(await this.scanAirings(others, reruns, new MatchMemo())),
    ];
  }

  private async scanAirings(
    interests: readonly Interest[],
    airings: readonly Airing[],
    memo: MatchMemo,
  ): Promise<ScanItem[]> {
    const languages = await this.preferredLanguages();
    const items = await scanItems(interests, airings, languages, { slicer: this.slicer, memo });
    // The memo only saves work later on, so a failure to store it is logged and the items are
    // returned all the same.
    await orNull(() => memo.save(), this.deps.logger, 'interests.matches-not-saved');
    return items;
  }

  /** By item key, the best channel first. */
  private async rankedChannels(items: readonly ScanItem[]): Promise<Map<string, Channel[]>> {
    if (items.length === 0) return new Map();
    // A channel can carry several items, and one read covers the reliability of them all.
    const channelIds = new Set(items.flatMap(({ members }) => members.map(({ channelId }) => channelId)));
    const [reliability, languages] = await Promise.all([
      this.deps.store.library.channelReliability([...channelIds]),
      this.preferredLanguages(),
    ]);
    const rank = ({ members }: ScanItem) =>
      rankMatchChannels(
        members.map(({ channel }) => channel),
        reliability,
        languages,
      );
    return new Map(items.map((item) => [item.key, rank(item)]));
  }

  private async toHits(items: readonly ScanItem[]): Promise<InterestHit[]> {
    if (items.length === 0) return [];
    const ranked = await this.rankedChannels(items);
    // A channel shared by several items is decorated once.
    const decorated = await this.deps.decorate(uniqueBy([...ranked.values()].flat(), ({ id }) => id));
    const byId = new Map(decorated.map((channel) => [channel.id, channel]));
    // Decorated channels are looked up by id in ranked order, so the order in which decorate
    // returns them doesn't matter. A channel it leaves out is skipped, and the item still gives a
    // hit.
    return items.map((item) =>
      toInterestHit(
        item,
        (ranked.get(item.key) ?? []).flatMap(({ id }) => byId.get(id) ?? []),
      ),
    );
  }
}

/**
 * At most three hits per interest: with eight places on home, one busy keyword can't take them
 * all.
 */
function bestOnAir(items: readonly ScanItem[], now: number, limit: number): ScanItem[] {
  return capPerInterest(
    items.filter((item) => isOnAir(item, now)),
    HITS_PER_INTEREST,
    limit,
  );
}

/** Chosen by score, shown by time. */
function bestToCome(items: readonly ScanItem[], now: number, limit: number): ScanItem[] {
  // Strictly later than now, unlike the alerts, which also take a programme that starts at this
  // instant.
  const toCome = items.filter(({ start }) => start > now);
  return capPerInterest(toCome, HITS_PER_INTEREST, limit).sort((a, b) => a.start - b.start);
}
