import { type Clock, clamp, HOUR_MS, orNull, TaskQueue } from '@/core/base';
import { watchCategory } from '@/core/library';
import type { Store } from '@/core/store';

const WATCH_REPEAT_MS = 60_000;
const WATCH_SESSION_CAP_MS = 6 * HOUR_MS;

type Viewing = { channelId: string; startedAt: number };

/** Logs which channel is watched when. A viewing lasts until the next start of a channel. */
export class LiveWatchLogger {
  private open: Viewing | null = null;
  // In a quick zap, a row must be written before the next start closes it.
  private readonly writes = new TaskQueue();

  constructor(private readonly deps: { store: Store; now: Clock }) {}

  /** Never rejects: the log only feeds suggestions. */
  async started(channelId: string): Promise<void> {
    const viewing = { channelId, startedAt: this.deps.now() };
    const previous = this.open;
    if (previous?.channelId === channelId && viewing.startedAt - previous.startedAt < WATCH_REPEAT_MS) return;
    this.open = viewing;

    await orNull(() =>
      this.writes.enqueue(async () => {
        if (previous) await this.close(previous, viewing.startedAt);
        await this.record(viewing);
      }),
    );
  }

  private async close({ channelId, startedAt }: Viewing, at: number): Promise<void> {
    await this.deps.store.watchLog.close(
      channelId,
      startedAt,
      clamp(at - startedAt, 0, WATCH_SESSION_CAP_MS),
    );
  }

  private async record({ channelId, startedAt }: Viewing): Promise<void> {
    const { library, epg, watchLog } = this.deps.store;
    const channel = await library.getChannel(channelId);
    if (!channel || channel.adult) return;
    const guideId = channel.epgChannelId;
    const program = guideId ? (await epg.nowNext([guideId], startedAt)).get(guideId)?.now : null;
    const category = watchCategory(program?.category ?? null, channel.category);
    await watchLog.record({ channelId, startedAt, category });
  }
}
