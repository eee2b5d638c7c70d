import { type FailureKind, isSameJson, noYield, type TimeSlicer } from '@/core/base';
import { ROWS_PER_STEP, runByIds, selectByIds, stepsOver, writeInSteps } from '@/core/store/batches';
import { flag, jsonOrNull } from '@/core/store/columns';
import { startsWith } from '@/core/store/conditions';
import type { Database } from '@/core/store/database';
import { idsWithPrograms, programDeletionSteps, programHandoverSteps } from '@/core/store/guide/guide-writes';
import { variantId } from '@/core/store/library/entry';
import type { SqlDriver, SqlParams } from '@/core/store/sql-driver';
import { hiddenListKey } from './hidden-lists';
import type { ItemCounts, NewSource, Source, SourceAccount, SourceIdentity } from './source';
import { type SourceRow, toSource } from './source-row';

const USER_ORDER = 'ORDER BY priority, created_at';
const VARIANT_TABLES = ['variant_stats', 'variant_tracks', 'header_probes', 'variant_overrides'];

export class SourcesRepository {
  constructor(
    private readonly database: Database,
    private readonly slicer: TimeSlicer = noYield,
  ) {}

  async insert(source: NewSource): Promise<void> {
    await this.database.driver.run(
      `INSERT INTO sources
         (id, name, type, display_location, secret_ref, status, epg_display_url, epg_enabled, priority, created_at)
       VALUES (?, ?, ?, ?, ?, 'syncing', ?, ?, ?, ?)`,
      [
        source.id,
        source.name,
        source.type,
        source.displayLocation,
        source.secretRef,
        source.epgDisplayUrl,
        flag(Boolean(source.epgDisplayUrl)),
        source.priority,
        source.createdAt,
      ],
    );
  }

  async list(): Promise<Source[]> {
    return (await this.database.driver.all<SourceRow>(`SELECT * FROM sources ${USER_ORDER}`)).map(toSource);
  }

  async get(id: string): Promise<Source | null> {
    const row = await this.database.driver.get<SourceRow>('SELECT * FROM sources WHERE id = ?', [id]);
    return row ? toSource(row) : null;
  }

  markSyncing(id: string, at: number): Promise<void> {
    return this.update(id, `status = 'syncing', last_sync_at = ?`, [at]);
  }

  /** With a `failureKind`, a part of the import failed. A null guide address keeps the stored one. */
  markSynced(
    id: string,
    at: number,
    counts: ItemCounts,
    epgDisplayUrl: string | null,
    failureKind: FailureKind | null = null,
  ): Promise<void> {
    return this.update(
      id,
      `status = ?, last_sync_at = ?, last_success_at = ?, last_error_kind = ?, counts_json = ?,
       epg_display_url = COALESCE(?, epg_display_url), epg_enabled = COALESCE(?, epg_display_url) IS NOT NULL`,
      [
        failureKind ? 'partial' : 'ok',
        at,
        at,
        failureKind,
        JSON.stringify(counts),
        epgDisplayUrl,
        epgDisplayUrl,
      ],
    );
  }

  /** The guide that the last import lacked has come. */
  async noteGuide(id: string): Promise<void> {
    await this.database.driver.run(
      `UPDATE sources SET status = 'ok', last_error_kind = NULL
       WHERE id = ? AND last_error_kind = 'epg-unavailable'`,
      [id],
    );
  }

  saveCounts(id: string, counts: ItemCounts): Promise<void> {
    return this.update(id, 'counts_json = ?', [JSON.stringify(counts)]);
  }

  markFailed(id: string, at: number, kind: FailureKind): Promise<void> {
    return this.update(id, `status = 'error', last_sync_at = ?, last_error_kind = ?`, [at, kind]);
  }

  /**
   * Call this at app start, when a source that still says "syncing" can only have been interrupted. It is again
   * what it was before; one that never succeeded has an error without a kind, whatever an earlier attempt met.
   */
  async settleInterrupted(): Promise<void> {
    await this.database.driver.run(
      `UPDATE sources
       SET status = CASE
             WHEN last_success_at IS NULL THEN 'error'
             WHEN last_error_kind IS NULL THEN 'ok'
             WHEN last_error_kind IN ('epg-unavailable', 'vod-unavailable') THEN 'partial'
             ELSE 'error'
           END,
           last_error_kind = CASE WHEN last_success_at IS NOT NULL THEN last_error_kind END
       WHERE status = 'syncing'`,
    );
  }

  updateIdentity(id: string, { name, type, displayLocation }: SourceIdentity): Promise<void> {
    return this.update(id, 'name = ?, type = ?, display_location = ?', [name, type, displayLocation]);
  }

  setEpg(id: string, displayUrl: string | null): Promise<void> {
    return this.update(id, 'epg_display_url = ?, epg_enabled = ?', [displayUrl, flag(Boolean(displayUrl))]);
  }

  setEnabled(id: string, enabled: boolean): Promise<void> {
    return this.update(id, 'enabled = ?', [flag(enabled)]);
  }

  saveAccount(id: string, account: SourceAccount | null): Promise<void> {
    return this.update(id, 'account_json = ?', [jsonOrNull(account)]);
  }

  /** False when the source has gone, or has been given another account than `known` in the meantime. */
  replaceAccount(id: string, known: SourceAccount, account: SourceAccount): Promise<boolean> {
    return this.database.transaction(async (_, joined) => {
      const sources = new SourcesRepository(joined);
      if (!isSameJson((await sources.get(id))?.account, known)) return false;
      await sources.saveAccount(id, account);
      return true;
    });
  }

  /** The sources that `ids` leaves out follow in their current order. */
  setPriorities(ids: readonly string[]): Promise<void> {
    return this.database.transaction(async (driver) => {
      const rows = await driver.all<{ id: string }>(`SELECT id FROM sources ${USER_ORDER}`);
      const current = rows.map(({ id }) => id);
      const order = [...new Set([...ids.filter((id) => current.includes(id)), ...current])];
      for (const [priority, id] of order.entries()) {
        await driver.run('UPDATE sources SET priority = ? WHERE id = ?', [priority, id]);
      }
    });
  }

  async sourceIdsOfEntries(variantIds: readonly string[]): Promise<Map<string, string>> {
    const rows = await selectByIds<{ id: string; source_id: string }>(
      this.database.driver,
      variantIds,
      (marks) => `SELECT id, source_id FROM entries WHERE id IN (${marks})`,
    );
    return new Map(rows.map((row) => [row.id, row.source_id]));
  }

  /** Drops the statistics, track notes, header probes and overrides of the source's variants. */
  forgetVariants(id: string): Promise<void> {
    return this.database.transaction((driver) => forgetVariants(driver, id));
  }

  /** Deletes some of its entries, with all that was learnt of them. The caller must rebuild what they belong to. */
  async removeEntries(id: string, entryKeys: readonly string[]): Promise<void> {
    const steps = stepsOver(entryKeys, async (driver, slice) => {
      const variantIds = slice.map((entryKey) => variantId(id, entryKey));
      for (const table of VARIANT_TABLES)
        await runByIds(driver, variantIds, (marks) => `DELETE FROM ${table} WHERE variant_id IN (${marks})`);
      await runByIds(driver, variantIds, (marks) => `DELETE FROM entries WHERE id IN (${marks})`);
    });
    await writeInSteps(this.database, this.slicer, steps);
  }

  /**
   * Deletes the source's programmes first, in short steps: an interruption there only leaves part of its
   * guide missing. Programmes of a guide channel that another source declares are reassigned to that source.
   * The rest is deleted at once. The caller must rebuild the affected channels and works.
   */
  async remove(id: string): Promise<void> {
    const guideIds = await idsWithPrograms(this.database.driver, this.slicer, id);
    await writeInSteps(this.database, this.slicer, [
      ...programHandoverSteps(id, guideIds),
      ...programDeletionSteps(id, guideIds),
    ]);

    await this.database.transaction(async (driver) => {
      await forgetVariants(driver, id);
      await driver.run('DELETE FROM kv WHERE key = ?', [hiddenListKey(id)]);
      await this.deleteEntries(driver, id);
      await driver.run('DELETE FROM sources WHERE id = ?', [id]);
    });
  }

  /** Left to the cascade, this would be one statement that keeps every page it changes in memory. */
  private async deleteEntries(driver: SqlDriver, id: string): Promise<void> {
    const sql = `DELETE FROM entries WHERE rowid IN (SELECT rowid FROM entries WHERE source_id = ? LIMIT ${ROWS_PER_STEP})`;
    while ((await driver.run(sql, [id])).changes > 0) await this.slicer.maybeYield();
  }

  private async update(id: string, assignments: string, params: SqlParams): Promise<void> {
    await this.database.driver.run(`UPDATE sources SET ${assignments} WHERE id = ?`, [...params, id]);
  }
}

async function forgetVariants(driver: SqlDriver, sourceId: string): Promise<void> {
  const { sql, params } = startsWith('variant_id', variantId(sourceId, ''));
  for (const table of VARIANT_TABLES) await driver.run(`DELETE FROM ${table} WHERE ${sql}`, params);
}
