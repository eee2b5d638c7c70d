/*
 * Compares the hash of each item's passage with the one stored in the index, embeds what differs
 * and removes what was not seen. `run` goes through the kinds in turn and through each kind page
 * by page, and every batch passes the playback hold, the embedder and the index in that order. One
 * counts object is handed down and changed in place, so a build that stops halfway can still
 * report how far it got. The stored hashes are the only record of progress: the next build skips
 * the batches that were finished.
 */
import {
  type Clock,
  chunk,
  hash53,
  type Logger,
  noYield,
  SingleFlight,
  type Sleep,
  silentLogger,
  systemClock,
  systemSleep,
  type TimeSlicer,
  toBase36,
} from '@/core/base';
import type { Embedder } from '@/core/cloud/ai/assistant/embedder';
import { failureMessage } from '@/core/cloud/ai/assistant/failure-message';
import {
  EMBEDDING_KINDS,
  type EmbeddingKind,
  type EmbeddingRepository,
  type EmbeddingSource,
} from '@/core/store';
import { passageText } from './passage';
import { PlaybackHold } from './playback-hold';

const EMBED_BATCH_SIZE = 16;
const INDEX_PAGE_SIZE = 200;

type IndexCounts = { embedded: number; skipped: number; removed: number };

/** `failed` is the message of what stopped the build; the counts are those it had reached. */
export type IndexReport = IndexCounts & { failed: string | null };

/** The counts cover all kinds so far. */
export type IndexProgress = { kind: EmbeddingKind; embedded: number; skipped: number };

export type SemanticIndexerDeps = {
  source: EmbeddingSource;
  index: EmbeddingRepository;
  embedder: Embedder;
  slicer?: TimeSlicer;
  logger?: Logger;
  now?: Clock;
  sleep?: Sleep;
  onProgress?: (progress: IndexProgress) => void;
  pageSize?: number;
  batchSize?: number;
};

type Passage = { id: string; text: string; textHash: string };

/** Keeps one model's index in step with the library, embedding only the passages that changed. */
export class SemanticIndexer {
  private readonly hold: PlaybackHold;
  private readonly builds = new SingleFlight<IndexReport>();

  constructor(private readonly deps: SemanticIndexerDeps) {
    this.hold = new PlaybackHold(deps.now ?? systemClock, deps.sleep ?? systemSleep);
  }

  setPlaybackActive(isActive: boolean): void {
    this.hold.setActive(isActive);
  }

  isPlaying(): boolean {
    return this.hold.isActive;
  }

  /** Joins the build under way, if any. Never rejects. */
  run(): Promise<IndexReport> {
    return this.builds.run(() => this.build());
  }

  private async build(): Promise<IndexReport> {
    const logger = (this.deps.logger ?? silentLogger).child('semantic-index');
    const counts = { embedded: 0, skipped: 0, removed: 0 };
    try {
      // An error in one kind also ends the build for the kinds after it.
      for (const kind of EMBEDDING_KINDS) await this.indexKind(kind, counts);
      logger.info('done', counts);
      return { ...counts, failed: null };
    } catch (error) {
      const failed = failureMessage(error);
      logger.warn('stopped', { ...counts, error: failed });
      return { ...counts, failed };
    }
  }

  private async indexKind(kind: EmbeddingKind, counts: IndexCounts): Promise<void> {
    const {
      source,
      index,
      slicer = noYield,
      pageSize = INDEX_PAGE_SIZE,
      batchSize = EMBED_BATCH_SIZE,
    } = this.deps;
    // Items are removed as they are seen: what remains has left the library.
    const unseenHashes = await index.hashes(kind);
    let cursor: string | null = null;
    do {
      const page = await source.page(kind, cursor, pageSize);
      const changed: Passage[] = [];
      for (const item of page) {
        const text = passageText(item);
        const textHash = toBase36(hash53(text));
        // An item that is new has no stored hash, so it counts as changed too.
        if (unseenHashes.get(item.id) === textHash) counts.skipped++;
        else changed.push({ id: item.id, text, textHash });
        // Changed items must leave the map as well, or the removal at the end would delete the
        // rows just written for them.
        unseenHashes.delete(item.id);
      }
      for (const batch of chunk(changed, Math.max(1, batchSize))) {
        await this.embedBatch(kind, batch, counts);
        await slicer.maybeYield();
      }
      await slicer.maybeYield();
      // A page that isn't full is the last. When the count is an exact multiple, such as 40 items
      // in pages of 20, a third, empty page ends the loop.
      cursor = page.length < pageSize ? null : (page.at(-1)?.id ?? null);
    } while (cursor !== null);

    // Reached only once all pages were read and embedded. After an error halfway, the map still
    // holds items that were merely not read yet, and removing those would lose valid vectors.
    await index.remove(kind, [...unseenHashes.keys()]);
    counts.removed += unseenHashes.size;
  }

  private async embedBatch(
    kind: EmbeddingKind,
    batch: readonly Passage[],
    counts: IndexCounts,
  ): Promise<void> {
    const { embedder, index, onProgress } = this.deps;
    // Waiting before each batch lets a playback that starts mid-build pause it there; a request
    // already sent is not interrupted.
    await this.hold.wait();
    const vectors = await embedder.embed(
      batch.map(({ text }) => text),
      'passage',
    );
    const rows = batch.map(({ id, textHash }, position) => {
      const vector = vectors[position];
      // The optional chaining also catches a missing vector, when fewer come back than texts were
      // sent. The check runs over the whole batch before anything is written.
      if (vector?.length !== embedder.dimensions) {
        throw new Error(`Embedder returned a vector of the wrong size for ${id}`);
      }
      return { kind, id, textHash, vector };
    });
    await index.upsert(rows);
    // Counted after the write, so that a failed `upsert` adds nothing to the report.
    counts.embedded += rows.length;
    onProgress?.({ kind, embedded: counts.embedded, skipped: counts.skipped });
  }
}
