/*
 * Picks channels to play from what is on air and flags the ones that rarely start. A surprise
 * merges the on-air list with the live interests, rules out weak channels through `unhealthy`, and
 * leaves the draw to `pickSurprise`. `scanHealth` runs the same check over a long list in batches,
 * reporting as it goes. The one state kept between calls is `recent`, the latest surprises, which
 * later draws avoid.
 */
import { chunk, orNull } from '@/core/base';
import type { DecoratedChannel, LibraryService, OnAirPick } from '@/core/library';
import { pickSurprise } from './surprise';

const ON_AIR_LIMIT = 30;
const UNHEALTHY_BELOW = 0.2;
const REMEMBERED_SURPRISES = 5;
const NEIGHBOURS_EACH_WAY = 25;
const HEALTH_BATCH = 2000;

/** What a surprise reads of an envie that is on air. */
type LiveHit = { channels: readonly DecoratedChannel[]; adult: boolean; reason: string };

export type ZapServiceDeps = {
  library: Pick<LibraryService, 'onAirForYou'>;
  interests?: { home(): Promise<{ live: readonly LiveHit[] }> };
  /** The share of successful starts of each channel; null when it was never tried. */
  reliability: (ids: readonly string[]) => Promise<ReadonlyMap<string, number | null>>;
};

export type SurpriseOptions = {
  languages?: readonly string[];
  current?: string | null;
  random?: () => number;
};

/** `list` is the zap list to play the channel with. */
export type SurpriseResult = OnAirPick & { list: DecoratedChannel[] };

export type HealthScan = {
  ids: readonly string[];
  playingId: string;
  /** Called with everything found so far, after each batch. */
  onUnhealthy: (ids: ReadonlySet<string>) => void;
  isCurrent: () => boolean;
};

export class ZapService {
  private recent: string[] = [];

  constructor(private readonly deps: ZapServiceDeps) {}

  onAirList(languages: readonly string[] = []): Promise<OnAirPick[]> {
    return this.deps.library.onAirForYou({ limit: ON_AIR_LIMIT, languages });
  }

  /**
   * A channel that was never tried, or is missing from the map, counts as 1 and so stays healthy.
   * The bound is strict: 0.19 is unhealthy, 0.2 is not.
   */
  async unhealthy(ids: readonly string[]): Promise<Set<string>> {
    if (ids.length === 0) return new Set();
    const reliability = await this.deps.reliability(ids);
    return new Set(ids.filter((id) => (reliability.get(id) ?? 1) < UNHEALTHY_BELOW));
  }

  /** `unhealthy` for a list of any length: the channels around the playing one are checked first. */
  async scanHealth({ ids, playingId, onUnhealthy, isCurrent }: HealthScan): Promise<void> {
    // May be negative, which makes both slices count from the end, so the neighbourhood wraps
    // around. With the playing channel at index 10, start is -15: the last 15 ids come first, then
    // index 0 onwards, and the first 51 hold 25 neighbours on each side. An absent channel is
    // treated as index 0.
    const start = Math.max(0, ids.indexOf(playingId)) - NEIGHBOURS_EACH_WAY;
    const inTurn = [...ids.slice(start), ...ids.slice(0, start)];
    const shownCount = 2 * NEIGHBOURS_EACH_WAY + 1;
    const found = new Set<string>();
    for (const batch of [inTurn.slice(0, shownCount), ...chunk(inTurn.slice(shownCount), HEALTH_BATCH)]) {
      for (const id of await this.unhealthy(batch)) found.add(id);
      // Checked after the wait, so a scan that was superseded meanwhile reports nothing more and
      // starts no further batch.
      if (!isCurrent()) return;
      // Hands out a copy, because `found` keeps growing with later batches.
      onUnhealthy(new Set(found));
    }
  }

  /** Null when nothing is on air. */
  async surprise({
    languages,
    current,
    random = Math.random,
  }: SurpriseOptions = {}): Promise<SurpriseResult | null> {
    const [onAir, wished] = await Promise.all([this.onAirList(languages), this.wishedPicks()]);
    const candidates = [...onAir.filter(({ channel }) => !channel.adult), ...wished];
    const excluded = await this.unhealthy([...new Set(candidates.map(({ channel }) => channel.id))]);
    // Added to `excluded` rather than to `recent`, so the second draw below still can't return the
    // current channel.
    if (current) excluded.add(current);

    const draw = () =>
      pickSurprise({
        ranked: onAir.map(({ channel, reason }) => ({ channelId: channel.id, reason, adult: channel.adult })),
        wishes: wished.map(({ channel, reason }) => ({ channelId: channel.id, reason })),
        exclude: new Set([...excluded, ...this.recent]),
        random,
      });
    let drawn = draw();
    // When the remembered surprises leave nothing to draw, they are forgotten and the draw runs
    // once more.
    if (!drawn && this.recent.length > 0) {
      this.recent = [];
      drawn = draw();
    }

    const pick = candidates.find(({ channel }) => channel.id === drawn?.channelId);
    if (!drawn || !pick) return null;
    this.recent = [...this.recent, drawn.channelId].slice(-REMEMBERED_SURPRISES);
    // The drawn reason replaces the pick's own: a channel that is both on air and wished is found
    // first as on air, even if it was drawn as a wish.
    return { ...pick, reason: drawn.reason, list: onAir.map(({ channel }) => channel) };
  }

  /**
   * Offers the first channel of each live interest, unless the interest or that channel is adult.
   * Without `interests` there are no wishes and surprises come from the on-air list alone.
   */
  private async wishedPicks(): Promise<OnAirPick[]> {
    const home = await orNull(async () => this.deps.interests?.home());
    return (home?.live ?? []).flatMap(({ channels: [channel], adult, reason }) =>
      channel && !adult && !channel.adult ? { channel, program: channel.now, reason } : [],
    );
  }
}
