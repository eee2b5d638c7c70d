/*
 * Keeps one vector per item and model in `item_embeddings` and finds the items nearest to a query
 * by brute force. Vectors are scaled to unit length when written and the query when searched, so a
 * plain dot product gives the cosine similarity. Reads, writes and deletions are bound to the
 * model given at construction, except for `dropOtherModels`, which clears the rest. An indexer can
 * compare `hashes` with its current texts to see what needs embedding again.
 */
import { type Clock, noYield, systemClock, type TimeSlicer } from '@/core/base';
import { runByIds } from '@/core/store/batches';
import { allOf, condition, isAmong } from '@/core/store/conditions';
import type { Database } from '@/core/store/database';
import { insertMany } from '@/core/store/statements';
import { bytesToVector, dot, isZero, normalized, type Vector, vectorToBytes } from './vectors';

export const EMBEDDING_PAGE_SIZE = 2000;
export const EMBEDDING_KINDS = ['movie', 'series', 'channel'] as const;

export type EmbeddingKind = (typeof EMBEDDING_KINDS)[number];

export type EmbeddingRow = { kind: EmbeddingKind; id: string; textHash: string; vector: Vector };

/** `score` is the cosine similarity to the query. */
export type EmbeddingHit = { kind: EmbeddingKind; id: string; score: number };

/**
 * `position` is the rowid, which serves as the cursor for the next page.
 */
type ScannedRow = { position: number; kind: EmbeddingKind; id: string; vector: Uint8Array };

/** The semantic index of one model: a unit vector for each film, series and channel. */
export class EmbeddingRepository {
  constructor(
    private readonly database: Database,
    readonly modelId: string,
    readonly dimensions: number,
    private readonly now: Clock = systemClock,
    private readonly pageSize = EMBEDDING_PAGE_SIZE,
    private readonly slicer: TimeSlicer = noYield,
  ) {}

  assertSize(vector: Vector): void {
    if (vector.length !== this.dimensions) {
      throw new Error(`Vector dimension mismatch: expected ${this.dimensions}, got ${vector.length}`);
    }
  }

  /** By item id. Vectors of another length are left out, so that the indexer rebuilds them. */
  async hashes(kind: EmbeddingKind): Promise<Map<string, string>> {
    const rows = await this.database.driver.all<{ item_id: string; text_hash: string }>(
      'SELECT item_id, text_hash FROM item_embeddings WHERE model_id = ? AND item_kind = ? AND dims = ?',
      [this.modelId, kind, this.dimensions],
    );
    return new Map(rows.map((row) => [row.item_id, row.text_hash]));
  }

  async upsert(rows: readonly EmbeddingRow[]): Promise<void> {
    if (rows.length === 0) return;
    // The whole batch is checked before anything is written, so one vector of the wrong size
    // rejects all of them.
    for (const { vector } of rows) this.assertSize(vector);
    const at = this.now();
    // The order of these seven values must match the column list of the INSERT below. A vector (3,
    // 4) is stored as (0.6, 0.8).
    const values = rows.map(({ kind, id, textHash, vector }) => [
      kind,
      id,
      this.modelId,
      this.dimensions,
      textHash,
      vectorToBytes(normalized(vector)),
      at,
    ]);
    // On conflict the row is updated in place and keeps its rowid, so writing an item again never
    // makes a second entry for the same model.
    await this.database.transaction((driver) =>
      insertMany(
        driver,
        'INSERT INTO item_embeddings (item_kind, item_id, model_id, dims, text_hash, vector, updated_at)',
        7,
        values,
        `ON CONFLICT (item_kind, item_id, model_id) DO UPDATE SET dims = excluded.dims,
           text_hash = excluded.text_hash, vector = excluded.vector, updated_at = excluded.updated_at`,
      ),
    );
  }

  remove(kind: EmbeddingKind, ids: readonly string[]): Promise<void> {
    // The unary plus in `+model_id` keeps SQLite from using an index for that term, which leaves
    // the lookup to the item ids. The extra parameters follow the ids, in the order of their
    // marks.
    return runByIds(
      this.database.driver,
      ids,
      (marks) =>
        `DELETE FROM item_embeddings WHERE item_id IN (${marks}) AND item_kind = ? AND +model_id = ?`,
      [kind, this.modelId],
    );
  }

  /**
   * Without a kind, the items of all kinds are counted, still for this model alone.
   */
  async count(kind?: EmbeddingKind): Promise<number> {
    const { sql, params } = allOf(
      condition('model_id = ?', this.modelId),
      !!kind && condition('item_kind = ?', kind),
    );
    const row = await this.database.driver.get<{ count: number }>(
      `SELECT COUNT(*) AS count FROM item_embeddings WHERE ${sql}`,
      params,
    );
    return row?.count ?? 0;
  }

  async dropOtherModels(): Promise<void> {
    await this.database.driver.run('DELETE FROM item_embeddings WHERE model_id <> ?', [this.modelId]);
  }

  /** The nearest items, the closest first. Scans the whole index, one page in memory at a time. */
  async search(
    query: Vector,
    options: { kinds?: readonly EmbeddingKind[]; limit: number },
  ): Promise<EmbeddingHit[]> {
    this.assertSize(query);
    const direction = normalized(query);
    // A query without direction is equally far from everything, so it has no nearest items.
    if (isZero(direction)) return [];

    let hits: EmbeddingHit[] = [];
    let page: ScannedRow[] = [];
    // Each page starts after the last rowid of the one before, so no OFFSET has to skip rows
    // again. A page that is not full ends the scan; when the rows fill the last page exactly, one
    // more empty page is read. An empty list of kinds means all of them.
    do {
      page = await this.scanPage(
        options.kinds?.length ? options.kinds : EMBEDDING_KINDS,
        page.at(-1)?.position ?? 0,
      );
      for (const { kind, id, vector } of page) {
        const stored = bytesToVector(vector);
        // Checks the length of the bytes themselves, since rows of another size stay in the table
        // until they are rebuilt. A zero vector would score 0 and so rank above items that point
        // away from the query.
        if (stored.length === this.dimensions && !isZero(stored))
          hits.push({ kind, id, score: dot(direction, stored) });
        // Awaits only when the slicer asks for a pause, which spares the loop a promise for each
        // row.
        const pause = this.slicer.maybeYield();
        if (pause) await pause;
      }
      // Trimming after each page bounds the list: with a limit of 9 and pages of 2, it never holds
      // more than 11 hits. A limit of 0 or less counts as 1.
      hits = hits.sort(byCloseness).slice(0, Math.max(1, options.limit));
    } while (page.length === this.pageSize);
    return hits;
  }

  // Without NOT INDEXED, SQLite goes by the model's index and sorts all its vectors again for each page.
  private scanPage(kinds: readonly EmbeddingKind[], after: number): Promise<ScannedRow[]> {
    const { sql, params } = allOf(
      condition('rowid > ? AND model_id = ?', after, this.modelId),
      isAmong('item_kind', kinds),
    );
    // NOT INDEXED still lets SQLite seek by rowid, so a later page does not read the earlier ones
    // again.
    return this.database.driver.all(
      `SELECT rowid AS position, item_kind AS kind, item_id AS id, vector
       FROM item_embeddings NOT INDEXED WHERE ${sql} ORDER BY rowid LIMIT ?`,
      [...params, this.pageSize],
    );
  }
}

function byCloseness(a: EmbeddingHit, b: EmbeddingHit): number {
  // Equal scores are ordered by id, so that the same search gives the same order whatever order
  // the rows were written in.
  return b.score - a.score || (a.id < b.id ? -1 : Number(a.id > b.id));
}
