import { finiteOf, isRecord } from '@/core/base';
import { COUNTED_MATCHES_KEY, type KeyValueRepository, type Program } from '@/core/store';

export type Match = Pick<Program, 'epgChannelId' | 'start' | 'end'>;

/** The last match counted on each guide channel, so that one counts once, however often the user returns to it. */
export class CountedMatches {
  constructor(private readonly kv: KeyValueRepository) {}

  async has({ epgChannelId, start, end }: Match): Promise<boolean> {
    const stored = await this.kv.get(COUNTED_MATCHES_KEY);
    const middle = isRecord(stored) ? finiteOf(stored[epgChannelId]) : null;
    return middle !== null && start <= middle && middle < end;
  }

  /** Keeps the middle of the match: a newer guide may move its start or its end by some minutes. */
  async add({ epgChannelId, start, end }: Match): Promise<void> {
    await this.kv.update(COUNTED_MATCHES_KEY, (stored) => ({
      ...(isRecord(stored) && stored),
      [epgChannelId]: (start + end) / 2,
    }));
  }
}
