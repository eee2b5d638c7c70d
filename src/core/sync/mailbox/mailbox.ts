import type { Logger } from '@/core/base';
import { openSyncBlob, type SpaceKeys } from '@/core/sync/space/sync-space';
import { compactState } from '@/core/sync/state/compact-state';
import type { SyncState } from '@/core/sync/state/sync-state';
import { readDoc, type SyncDoc, sealDoc } from './sync-doc';
import { StepFailed, type SyncFailure, type SyncUsage } from './sync-failure';
import type { SyncTransport } from './sync-transport';

const MAX_PULL_PAGES = 20;
const SNAPSHOT_MIN_BLOBS = 100;
const SNAPSHOT_MIN_BYTES = 1024 * 1024;

export type Pulled = {
  docs: SyncDoc[];
  cursor: number;
  usage: SyncUsage;
  /** More blobs remain: the run reached its page limit, or a later page failed. */
  more: boolean;
  failure?: SyncFailure;
};

/** Everything up to `cursor` is in `replica`, which may therefore take its place in the mailbox. */
export type Known = { replica: SyncState; cursor: number };

export function needsCompaction({ blobs, bytes }: SyncUsage): boolean {
  return blobs >= SNAPSHOT_MIN_BLOBS || bytes >= SNAPSHOT_MIN_BYTES;
}

/**
 * The mailbox of one space, for one exchange. What it sends is encrypted; a failed call throws `StepFailed`.
 */
export class Mailbox {
  constructor(
    private readonly transport: SyncTransport,
    private readonly space: SpaceKeys,
    private readonly author: Omit<SyncDoc, 'state'>,
    private readonly logger: Logger,
  ) {}

  /** When a page fails after the first, those before it are returned with the failure. */
  async pullAll(since: number): Promise<Pulled> {
    let pulled = await this.pullPage(since);
    if ('kind' in pulled) throw new StepFailed(pulled);
    for (let pageCount = 1; pulled.more && pageCount < MAX_PULL_PAGES; pageCount++) {
      const page = await this.pullPage(pulled.cursor);
      if ('kind' in page) return { ...pulled, failure: page };
      pulled = { ...page, docs: [...pulled.docs, ...page.docs] };
    }
    return pulled;
  }

  /** When there is no room for the changes, a snapshot carries them: the replica holds the outbox too. */
  async pushOutbox(outbox: SyncState, known: Known): Promise<SyncUsage> {
    const usage = (await this.push('delta', outbox, null)) ?? (await this.pushSnapshot(known));
    if (!usage) throw new StepFailed({ kind: 'full', usage: { blobs: 0, bytes: 0 } });
    return usage;
  }

  /** null when there is no room for it. */
  async pushSnapshot({ replica, cursor }: Known): Promise<SyncUsage | null> {
    const usage = await this.push('snapshot', compactState(replica, this.author.at), cursor);
    if (usage) this.logger.info('sync compacted', { blobs: usage.blobs });
    return usage;
  }

  private async pullPage(since: number): Promise<Pulled | SyncFailure> {
    const page = await this.transport.pull(this.space.spaceId, since);
    if (page.kind !== 'ok') return page;
    const docs: SyncDoc[] = [];
    for (const { blob } of page.blobs) {
      const doc = readDoc(await openSyncBlob(blob, this.space));
      if (doc) docs.push(doc);
    }
    return { docs, cursor: page.cursor, usage: page.usage, more: page.more };
  }

  private async push(
    kind: 'delta' | 'snapshot',
    state: SyncState,
    replaceThrough: number | null,
  ): Promise<SyncUsage | null> {
    const blob = await sealDoc(kind, { ...this.author, state }, this.space);
    if (blob === null) return null;
    const result = await this.transport.push(this.space.spaceId, blob, replaceThrough);
    if (result.kind === 'ok') return result.usage;
    if (result.kind === 'full') return null;
    throw new StepFailed(result);
  }
}
