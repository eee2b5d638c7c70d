import { seriesIdOfEpisode } from '@/core/base';
import { runByIds, selectByIds } from '@/core/store/batches';
import { flag, jsonOrNull, parseHeaders, type Stored } from '@/core/store/columns';
import type { Database } from '@/core/store/database';
import { currentIds } from '@/core/store/moves/moved-items';
import { downloadsOfRemakes } from '@/core/store/moves/split-series';
import type { SqlValue } from '@/core/store/sql-driver';
import { placeholders } from '@/core/store/statements';
import { DOWNLOAD_STATUSES, type DownloadPatch, type DownloadRow } from './download';

type Field = keyof DownloadRow;
type StoredDownload = Stored<DownloadRow, 'kept' | 'adult', 'headers'>;

/**
 * Also the list of what `update` may touch: a field absent here is ignored in a patch. The Record
 * type makes the compiler ask for a column whenever DownloadPatch gains a field.
 */
const CHANGEABLE_COLUMNS: Record<keyof DownloadPatch, string> = {
  artworkUrl: 'artwork_url',
  variantId: 'variant_id',
  sourceId: 'source_id',
  locator: 'locator',
  headers: 'headers_json',
  container: 'container',
  fileName: 'file_name',
  status: 'status',
  bytesTotal: 'bytes_total',
  bytesDone: 'bytes_done',
  failReason: 'fail_reason',
  attempts: 'attempts',
  kept: 'kept',
  queuedAt: 'queued_at',
  completedAt: 'completed_at',
  watchedAt: 'watched_at',
  dueAt: 'due_at',
  warnedAt: 'warned_at',
  expiredAt: 'expired_at',
  freedBytes: 'freed_bytes',
};

const COLUMNS: Record<Field, string> = {
  itemId: 'item_id',
  kind: 'kind',
  seriesId: 'series_id',
  season: 'season',
  episode: 'episode',
  title: 'title',
  subtitle: 'subtitle',
  adult: 'adult',
  ...CHANGEABLE_COLUMNS,
};

/**
 * Comes from the same object as the column list in `upsert`, so names and values line up by
 * position. Taking either from elsewhere could put values in the wrong columns.
 */
const FIELDS = Object.keys(COLUMNS) as Field[];
/**
 * Each column is aliased to its field name, so a result row already has the keys of DownloadRow;
 * only its flags, its headers and unknown values still need converting.
 */
const SELECT = `SELECT ${FIELDS.map((field) => `${COLUMNS[field]} AS ${field}`).join(', ')} FROM downloads`;

/** The queue of offline downloads. */
export class DownloadsRepository {
  constructor(private readonly database: Database) {}

  /** In queue order. */
  async all(): Promise<DownloadRow[]> {
    // The rowid settles ties between downloads queued in the same millisecond, in the order they
    // were written.
    return (await this.database.driver.all<StoredDownload>(`${SELECT} ORDER BY queued_at, rowid`)).map(
      toDownload,
    );
  }

  async get(itemId: string): Promise<DownloadRow | null> {
    return (await this.among([itemId])).get(itemId) ?? null;
  }

  /**
   * Ids without a download are absent from the map, which `get` turns into null.
   */
  async among(itemIds: readonly string[]): Promise<Map<string, DownloadRow>> {
    const sqlFor = (marks: string) => `${SELECT} WHERE item_id IN (${marks})`;
    const rows = await selectByIds<StoredDownload>(this.database.driver, itemIds, sqlFor);
    return new Map(rows.map((row) => [row.itemId, toDownload(row)]));
  }

  /** By present id, the one that a download's film or episode has got since. */
  async newIds(): Promise<Map<string, string>> {
    const { driver } = this.database;
    const rows = await driver.all<{ id: string }>('SELECT item_id AS id FROM downloads');
    const remakes = (await downloadsOfRemakes(driver)).map(({ formerId, id }) => [formerId, id] as const);
    const moved = await currentIds(
      driver,
      rows.map(({ id }) => id),
    );
    // Remakes are spread last, so they win when both lists hold the same former id.
    return new Map([...moved, ...remakes]);
  }

  /** A row written again goes behind those queued at the same time. */
  async upsert(row: DownloadRow): Promise<void> {
    // REPLACE deletes the old row and inserts a new one with a new rowid, which is what moves it
    // behind its equals. An update in place would keep its former position.
    await this.database.driver.run(
      `INSERT OR REPLACE INTO downloads (${Object.values(COLUMNS).join(', ')}) VALUES (${placeholders(FIELDS.length)})`,
      FIELDS.map((field) => storedValue(row, field)),
    );
  }

  /** A field that the patch names without a value becomes null. */
  async update(itemId: string, patch: DownloadPatch): Promise<void> {
    // Uses `in` rather than a look at the value, so that a field set to undefined still counts as
    // named. Filtering the known fields, not the patch's own keys, keeps foreign keys out of the
    // SQL text.
    const fields = FIELDS.filter((field) => field in CHANGEABLE_COLUMNS && field in patch);
    // An UPDATE with an empty SET list would be a syntax error.
    if (fields.length === 0) return;
    // For `{ kept: true, bytesTotal: undefined }` this runs `SET bytes_total = ?, kept = ?`, in
    // the order of FIELDS, with the id as the last parameter.
    await this.database.driver.run(
      `UPDATE downloads SET ${fields.map((field) => `${COLUMNS[field]} = ?`).join(', ')} WHERE item_id = ?`,
      [...fields.map((field) => storedValue(patch, field)), itemId],
    );
  }

  /** False when there is a download under the new id too: both stay. An episode takes its series' new id along. */
  async rename(itemId: string, newId: string): Promise<boolean> {
    // OR IGNORE skips the row when the new id is taken instead of throwing. The count of changes
    // is also 0, and the result false, when nothing is stored under the old id.
    const { changes } = await this.database.driver.run(
      'UPDATE OR IGNORE downloads SET item_id = ?, series_id = ? WHERE item_id = ?',
      [newId, seriesIdOfEpisode(newId), itemId],
    );
    return changes > 0;
  }

  /** The downloads of this source no longer find its credentials. Files that are complete still play. */
  async detachSource(sourceId: string): Promise<void> {
    await this.database.driver.run(`UPDATE downloads SET source_id = '' WHERE source_id = ?`, [sourceId]);
  }

  remove(itemIds: readonly string[]): Promise<void> {
    return runByIds(
      this.database.driver,
      itemIds,
      (marks) => `DELETE FROM downloads WHERE item_id IN (${marks})`,
    );
  }
}

/**
 * Serves whole rows and patches alike. `??` turns only a missing value into null, so 0 bytes or 0
 * attempts are stored as 0.
 */
function storedValue(row: Partial<DownloadRow>, field: Field): SqlValue {
  if (field === 'kept' || field === 'adult') return flag(row[field]);
  if (field === 'headers') return jsonOrNull(row.headers);
  return row[field] ?? null;
}

/**
 * The converted fields come after the spread so that they override the raw ones. Any kind other
 * than `movie` reads as an episode.
 */
function toDownload(row: StoredDownload): DownloadRow {
  return {
    ...row,
    kind: row.kind === 'movie' ? 'movie' : 'series-episode',
    status: DOWNLOAD_STATUSES.includes(row.status) ? row.status : 'failed',
    headers: parseHeaders(row.headers),
    kept: row.kept === 1,
    adult: row.adult === 1,
  };
}
