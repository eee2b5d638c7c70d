/*
 * Answers questions about stored entries without writing any. Lookups by a list of keys or ids go
 * through `selectByIds`, and scans that may cover a whole source go through `selectInPages`. A
 * paged query must compare its cursor column with the last placeholder and sort by that same
 * column, or pages would skip or repeat rows. The functions that return full variants share one
 * select and `toVariant`, so they agree on the fields and on which sources count.
 */
import type { EntryKind, TimeSlicer } from '@/core/base';
import { selectByIds, selectInPages } from '@/core/store/batches';
import { allOf, anyOf, condition, startsWith } from '@/core/store/conditions';
import type { SqlReader } from '@/core/store/sql-driver';
import { FACET_TABLES } from '@/core/store/vod/tables';
import { type EntryCounts, type Variant, type VodRawRow, variantId } from './entry';
import { languageStatusOf } from './language-status';
import { toVariant, VARIANT_SELECT, type VariantRow } from './variant-query';

export async function variantsForKeys(
  reader: SqlReader,
  canonicalKeys: readonly string[],
): Promise<Variant[]> {
  // Sorted by id and not by the order of `canonicalKeys`, so variants of different keys can be
  // interleaved.
  const rows = await selectByIds<VariantRow>(
    reader,
    canonicalKeys,
    (marks) => `${VARIANT_SELECT} WHERE e.canonical_key IN (${marks}) ORDER BY e.id`,
  );
  return rows.map(toVariant);
}

export async function variantsOfChannel(reader: SqlReader, channelId: string): Promise<Variant[]> {
  // For an unknown channel the subquery yields NULL, which equals nothing, so the result is an
  // empty list.
  const rows = await reader.all<VariantRow>(
    `${VARIANT_SELECT} WHERE e.canonical_key = (SELECT canonical_key FROM channels WHERE id = ?) ORDER BY e.id`,
    [channelId],
  );
  return rows.map(toVariant);
}

export async function variantById(reader: SqlReader, id: string): Promise<Variant | null> {
  const row = await reader.get<VariantRow>(`${VARIANT_SELECT} WHERE e.id = ?`, [id]);
  return row ? toVariant(row) : null;
}

export async function canonicalKeysOfSource(
  reader: SqlReader,
  slicer: TimeSlicer,
  sourceId: string,
): Promise<string[]> {
  const keys = await selectInPages(reader, slicer, {
    sql: `SELECT entry_key AS entryKey, canonical_key AS canonicalKey FROM entries
          WHERE source_id = ? AND entry_key > ? ORDER BY entry_key`,
    params: [sourceId],
    cursorOf: (row: Pick<Variant, 'entryKey' | 'canonicalKey'>) => row.entryKey,
    toItem: (row) => row.canonicalKey,
  });
  // Several entries can share a key: 'ch:a', 'ch:a', 'ch:b' become two keys, in the order they
  // were first met.
  return [...new Set(keys)];
}

export async function outOfStepKeys(reader: SqlReader, slicer: TimeSlicer): Promise<string[]> {
  // Refers to `item`, the alias of the outer query below. Only entries of enabled sources count,
  // so switching a source on or off can also put a channel out of step.
  const variantCount = `(
    SELECT COUNT(*) FROM entries e CROSS JOIN sources s ON s.id = e.source_id AND s.enabled = 1
    WHERE e.canonical_key = item.canonical_key)`;
  // A work's summary is blank from the moment its entries change until it is written again.
  const tests = {
    channels: `variant_count <> ${variantCount}`,
    [FACET_TABLES.movie]: 'COALESCE(traits, 0) = 0',
    [FACET_TABLES.series]: 'COALESCE(traits, 0) = 0',
  };
  const keys: string[] = [];
  for (const [table, isOutOfStep] of Object.entries(tests)) {
    // The test is a selected column and not a condition, so rows in step also move the cursor on.
    // As a condition, it could make one page search the whole table for a few matches.
    const found = await selectInPages(reader, slicer, {
      sql: `SELECT canonical_key AS key, ${isOutOfStep} AS isOutOfStep FROM ${table} item
            WHERE canonical_key > ? ORDER BY canonical_key`,
      cursorOf: (row: { key: string; isOutOfStep: number }) => row.key,
      toItem: (row) => (row.isOutOfStep ? row.key : null),
    });
    // Rows in step came back as null and are dropped here.
    for (const key of found) if (key !== null) keys.push(key);
  }
  return keys;
}

export async function groupsByEntryKey(
  reader: SqlReader,
  slicer: TimeSlicer,
  sourceId: string,
  kind: EntryKind,
  locatorStart: string,
): Promise<Map<string, string | null>> {
  // The plus sign keeps SQLite from choosing an index on `kind`. `instr(...) = 1` means that the
  // address starts with the text, taken literally, where LIKE would treat "%" and "_" as
  // wildcards.
  const groups = await selectInPages(reader, slicer, {
    sql: `SELECT entry_key AS entryKey, raw_group AS rawGroup FROM entries
          WHERE source_id = ? AND +kind = ? AND instr(locator, ?) = 1 AND entry_key > ? ORDER BY entry_key`,
    params: [sourceId, kind, locatorStart],
    cursorOf: (row: Pick<Variant, 'entryKey' | 'rawGroup'>) => row.entryKey,
    toItem: (row) => [row.entryKey, row.rawGroup] as const,
  });
  return new Map(groups);
}

export async function locatorContaining(
  reader: SqlReader,
  sourceId: string,
  text: string,
): Promise<string | null> {
  const sql = 'SELECT locator FROM entries WHERE source_id = ? AND instr(locator, ?) > 0 LIMIT 1';
  return (await reader.get<{ locator: string }>(sql, [sourceId, text]))?.locator ?? null;
}

export function entriesHolding(
  reader: SqlReader,
  slicer: TimeSlicer,
  sourceId: string,
  texts: readonly string[],
): Promise<Pick<Variant, 'entryKey' | 'locator'>[]> {
  // Without COALESCE, an entry that has no headers would give NULL for the whole sum and be missed
  // even when its address holds the text. With it, a match at position 5 gives 5 + 0 > 0.
  const holds = texts.map((text) =>
    condition(`instr(locator, ?) + instr(COALESCE(headers_json, ''), ?) > 0`, text, text),
  );
  // The conditions carry their own parameters in order, and the cursor's placeholder is added
  // after them, so the values stay aligned.
  const { sql, params } = allOf(condition('source_id = ?', sourceId), anyOf(...holds));
  return selectInPages(reader, slicer, {
    sql: `SELECT entry_key AS entryKey, locator FROM entries WHERE ${sql} AND entry_key > ? ORDER BY entry_key`,
    params,
    cursorOf: (row: Pick<Variant, 'entryKey' | 'locator'>) => row.entryKey,
    toItem: (row) => row,
  });
}

export async function countEntries(reader: SqlReader, sourceId?: string): Promise<EntryCounts> {
  // The placeholder and its parameter depend on the same test and must appear together. Only
  // undefined means all sources.
  const rows = await reader.all<{ kind: EntryKind; count: number }>(
    `SELECT kind, COUNT(*) AS count FROM entries ${sourceId === undefined ? '' : 'WHERE source_id = ?'} GROUP BY kind`,
    sourceId === undefined ? [] : [sourceId],
  );
  // Grouping gives no row for a kind without entries, hence the 0.
  const countOf = (kind: EntryKind) => rows.find((row) => row.kind === kind)?.count ?? 0;
  return {
    live: countOf('live'),
    movies: countOf('movie'),
    series: countOf('series'),
    episodes: countOf('series-episode'),
  };
}

export async function vodRawRows(reader: SqlReader, ids: readonly string[]): Promise<VodRawRow[]> {
  const rows = await selectByIds<VodRawRow>(
    reader,
    ids,
    (marks) =>
      `SELECT id, source_id AS sourceId, entry_key AS entryKey, kind, canonical_key AS canonicalKey,
         raw_name AS rawName, raw_group AS rawGroup, display_name AS displayName, language,
         language_confidence AS languageConfidence, language_status AS languageStatus,
         audio_version AS audioVersion
       FROM entries WHERE id IN (${marks})`,
  );
  // The column is plain text: a value outside the known statuses, or none, reads as 'unknown'.
  return rows.map((row) => ({ ...row, languageStatus: languageStatusOf(row.languageStatus) }));
}

export async function vodIdsByGroup(
  reader: SqlReader,
  slicer: TimeSlicer,
  sourceId: string,
): Promise<Map<string, string[]>> {
  const groups = new Map<string, string[]>();
  // Matches the ids that start with the source id and its colon, so source 'a' doesn't pick up
  // those of 'ab'.
  const ownIds = startsWith('id', variantId(sourceId, ''));
  // The map is filled while the pages are read, and the returned list is ignored. Since the pages
  // follow the id, each group's ids end up in ascending order.
  await selectInPages(reader, slicer, {
    sql: `SELECT id, COALESCE(raw_group, '') AS name FROM entries
          WHERE ${ownIds.sql} AND kind <> 'live' AND id > ? ORDER BY id`,
    params: ownIds.params,
    cursorOf: (row: { id: string; name: string }) => row.id,
    toItem: ({ id, name }) => {
      const ids = groups.get(name);
      if (ids) ids.push(id);
      else groups.set(name, [id]);
    },
  });
  return groups;
}
