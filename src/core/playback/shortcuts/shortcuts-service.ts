/*
 * Joins the library, the on-demand service and the store to answer three questions: which channel
 * a text means, what to resume, and which channels filled the week. The choosing is mostly left to
 * plain functions in neighbouring modules, while the service fetches their input and checks that
 * channels taken from the history are still in the library. Nothing is kept between calls.
 */
import { type Clock, episodeId, WEEK_MS } from '@/core/base';
import type { DecoratedChannel, LibraryService } from '@/core/library';
import type { ProgressType, Store } from '@/core/store';
import type { VodService } from '@/core/vod';
import { type ChannelResolution, resolveChannel } from './channel-resolution';
import { pickResume, type ResumeTarget } from './resume-target';
import { topChannelsOfWeek } from './week-channels';

/**
 * More than one, since `resolveChannel` passes over hits found by category.
 */
const NAME_SEARCH_HITS = 5;
/** More than are ever asked for, since some may have left the library. */
const WEEK_CANDIDATES = 6;

type ShortcutsDeps = {
  library: Pick<LibraryService, 'channel' | 'search'>;
  vod: Pick<VodService, 'continueWatching'>;
  store: Pick<Store, 'history' | 'watchLog'>;
  now: Clock;
};

/**
 * Handles the launcher's quick actions, the voice assistant's links and the links that open a channel or
 * resume.
 */
export class ShortcutsService {
  constructor(private readonly deps: ShortcutsDeps) {}

  resolveChannel(text: string): Promise<ChannelResolution> {
    const { library } = this.deps;
    return resolveChannel(text, {
      byId: (id) => library.channel(id),
      search: (name) => library.search(name, NAME_SEARCH_HITS),
    });
  }

  /** What the user was watching last. */
  async resume(): Promise<ResumeTarget | null> {
    // Live goes first because `pickResume` keeps the first of two equal times.
    return pickResume(await Promise.all([this.lastLive(), this.lastOnDemand()]));
  }

  /** The most watched first. */
  async weekChannels(count = 2): Promise<DecoratedChannel[]> {
    const { library, store } = this.deps;
    const now = this.deps.now();
    const channels: DecoratedChannel[] = [];
    for (const id of topChannelsOfWeek(await store.watchLog.since(now - WEEK_MS), now, WEEK_CANDIDATES)) {
      // Checked before the lookup, so no channel is fetched beyond those needed.
      if (channels.length >= count) break;
      const channel = await library.channel(id);
      if (channel) channels.push(channel);
    }
    return channels;
  }

  private async lastLive(): Promise<ResumeTarget | null> {
    const { library, store } = this.deps;
    const [last] = await store.history.recent('live', 1);
    // When the channel of the latest live viewing is gone, there is no live target; an older
    // viewing is not tried.
    if (!last || !(await library.channel(last.itemId))) return null;
    return { kind: 'live', channelId: last.itemId, at: last.watchedAt };
  }

  private async lastOnDemand(): Promise<ResumeTarget | null> {
    const [last] = await this.deps.vod.continueWatching(1);
    if (!last) return null;
    if (last.kind === 'movie')
      return { kind: 'movie', id: last.movie.id, at: await this.leftAt('movie', last.movie.id) };
    const { series, season, episode } = last;
    const at = await this.leftAt('series-episode', episodeId(series.id, season, episode));
    return { kind: 'episode', seriesId: series.id, season, episode, at };
  }

  private async leftAt(type: ProgressType, itemId: string): Promise<number> {
    // Without stored progress the time is 0, so the item loses to a live viewing with a later time
    // but can still be resumed when it is the sole target.
    return (await this.deps.store.history.progress(type, itemId))?.updatedAt ?? 0;
  }
}
