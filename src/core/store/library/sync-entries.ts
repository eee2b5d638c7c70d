/*
 * Brings the stored entries of one source in line with the rows its batches list, and reports the
 * difference. The stored entries are read into a map first, and each listed row takes its own out,
 * so what remains at the end is what to delete. Rows with an unchanged content hash are not
 * written. Around each write, the identities before and after are compared, so that chosen
 * versions and noted moves can follow an entry to another canonical key. Removals run after the
 * last batch, because they look for a listed entry with the same locator.
 */
import { ENTRY_KINDS, type TimeSlicer } from '@/core/base';
import { roughlyInKeyOrder, runByIds, selectByIds, stepsOver, writeInSteps } from '@/core/store/batches';
import { allOf, condition } from '@/core/store/conditions';
import type { Database } from '@/core/store/database';
import { noteMoves } from '@/core/store/moves/moved-items';
import { followSplits } from '@/core/store/moves/split-series';
import type { SqlDriver, SqlReader } from '@/core/store/sql-driver';
import { insertMany } from '@/core/store/statements';
import { followRenumbered, keepChosenVersions, namesOfChosen } from './chosen-versions';
import { forgetFiles } from './enrichment-memory';
import { type EntryDiff, type EntryRow, type EntryScope, variantId } from './entry';
import { ENTRY_COLUMNS, entryValues } from './entry-columns';
import { STRONG_LANGUAGE_CONFIDENCE } from './language-status';

type StoredEntry = { position: number; entryKey: string; contentHash: string; canonicalKey: string };
type Identity = Pick<EntryRow, 'canonicalKey' | 'rawName' | 'locator'> & { id: string };

/** Each batch is requested once the previous one is written. */
export type EntryBatches = Iterable<readonly EntryRow[] | Promise<readonly EntryRow[]>>;

/**
 * Whatever is stored within `scope` and missing from the batches is deleted, so together they must
 * cover the whole scope.
 */
export type EntrySync = { sourceId: string; batches: EntryBatches; now: number; scope: EntryScope };

const STORED_PAGE_SIZE = 4000;
const ROWS_BETWEEN_TURNS = 1000;

const IDENTITY_COLUMNS = ['id', 'source_id', 'entry_key'];
const READING_COLUMNS = ['language', 'language_confidence', 'language_status', 'audio_version'];

// A language learnt from the file itself must outlive an unrelated change, such as a new rating.
// Under another name it may be another file.
const HAS_STRONGER_READING = `kind <> 'live' AND kind = excluded.kind AND raw_name = excluded.raw_name
  AND language_status = 'decided' AND language_confidence >= ${STRONG_LANGUAGE_CONFIDENCE} AND language_confidence > excluded.language_confidence`;

// A playlist may still tell a film's genres, by its group.
const hasDetails = (column: string) =>
  `CASE WHEN json_valid(${column}) THEN json_remove(${column}, '$.genres') <> '{}' ELSE 0 END`;
/**
 * Genres alone do not count as details: `{"genres":["Drama"]}` becomes `{}` once they are removed,
 * and so does not protect the row. Invalid JSON counts as no details.
 */
const LOSES_DETAILS = `kind = 'movie' AND raw_name = excluded.raw_name AND locator = excluded.locator
  AND ${hasDetails('meta_json')} AND NOT ${hasDetails('excluded.meta_json')}`;

const INSERT_HEAD = `INSERT INTO entries (${ENTRY_COLUMNS.join(', ')})`;
/**
 * A bare column name means the stored row, `excluded` the incoming one. The identity columns are
 * left out, as they are what a known entry is recognised by.
 */
const UPDATE_TAIL = `ON CONFLICT DO UPDATE SET ${ENTRY_COLUMNS.filter(
  (column) => !IDENTITY_COLUMNS.includes(column),
)
  .map(assignmentOf)
  .join(', ')}`;

export async function syncEntries(
  database: Database,
  slicer: TimeSlicer,
  sync: EntrySync,
): Promise<EntryDiff> {
  const stored = await readStored(database.driver, slicer, sync);
  // Has to be settled here, since the loop below empties the map.
  const isFirst = stored.size === 0;
  // Read before the first write, for use once the removals are done.
  const chosenNames = await namesOfChosen(database.driver, sync.sourceId);
  const listed = new Set<string>();
  const keysByLocator = new Map<string, string>();
  const touched = new Set<string>();
  let written = 0;
  let updated = 0;
  // New rows first: if interrupted, the library holds too much rather than too little.
  for (const batch of sync.batches) {
    const changed: EntryRow[] = [];
    const toCompare = new Set<EntryRow>();
    // A batch that fails ends the sync here, before anything is removed.
    for (const row of await batch) {
      // Of rows with the same entry key the first wins; later ones are neither written nor
      // counted.
      if (listed.has(row.entryKey)) continue;
      listed.add(row.entryKey);
      if (listed.size % ROWS_BETWEEN_TURNS === 0) await slicer.maybeYield();

      const before = stored.get(row.entryKey);
      // Taken out before the hashes are compared, or an unchanged entry would be removed as
      // unlisted.
      stored.delete(row.entryKey);
      // The series of a panel share one address.
      if (!isFirst && row.kind !== 'series') keysByLocator.set(row.locator, row.entryKey);
      if (before?.contentHash === row.contentHash) continue;
      changed.push(row);
      touched.add(row.canonicalKey);
      if (before) {
        updated++;
        touched.add(before.canonicalKey);
        // For a live row only a new key matters. Other kinds are also compared by raw name, which
        // decides whether their file is forgotten.
        if (row.kind !== 'live' || row.canonicalKey !== before.canonicalKey) toCompare.add(row);
      }
    }
    written += changed.length;
    const ordered = await roughlyInKeyOrder(changed, slicer);
    const writes = stepsOver(ordered, async (driver, rows) => {
      // The old identities can only be read before `writeEntries` replaces them, and `noteNewKeys`
      // needs the rows already written.
      const before = await readIdentities(driver, rows.filter((row) => toCompare.has(row)).map(idOf));
      await forgetRenamed(driver, rows, before);
      await writeEntries(driver, rows, sync);
      await noteNewKeys(driver, sync.sourceId, rows, before);
    });
    await writeInSteps(database, slicer, writes);
  }

  // What is left of `stored` is what no batch listed.
  for (const { canonicalKey } of stored.values()) touched.add(canonicalKey);
  const removals = stepsOver([...stored.keys()], (driver, keys) =>
    removeEntries(driver, sync.sourceId, keys, keysByLocator),
  );
  await writeInSteps(database, slicer, removals);
  if (!isFirst) await followRenumbered(database.driver, sync.sourceId, chosenNames);
  // With 10 stored and 9 listed, of which 2 are new and 3 changed, `written` is 5 and `updated` 3:
  // that gives 2 added, 4 unchanged and 3 removed.
  return {
    added: written - updated,
    updated,
    removed: stored.size,
    unchanged: listed.size - written,
    touchedKeys: [...touched],
  };
}

async function readStored(reader: SqlReader, slicer: TimeSlicer, { sourceId, scope }: EntrySync) {
  const stored = new Map<string, StoredEntry>();
  // SQLite refuses a statement whose INDEXED BY index it cannot use, so a change to the conditions
  // below must still suit the index named here.
  const index = scope.canonicalKey === null ? 'entries_source_kind' : 'entries_kind';
  for (const kind of scope.kinds ?? ENTRY_KINDS) {
    const { sql, params } = allOf(
      condition('source_id = ? AND kind = ?', sourceId, kind),
      scope.canonicalKey !== null && condition('canonical_key = ?', scope.canonicalKey),
    );
    let page: StoredEntry[] = [];
    // Each page starts after the last rowid of the one before. 9000 entries take pages of 4000,
    // 4000 and 1000; exactly 8000 take a third, empty one.
    do {
      page = await reader.all<StoredEntry>(
        `SELECT rowid AS position, entry_key AS entryKey, content_hash AS contentHash, canonical_key AS canonicalKey
         FROM entries INDEXED BY ${index} WHERE ${sql} AND rowid > ? ORDER BY rowid LIMIT ${STORED_PAGE_SIZE}`,
        [...params, page.at(-1)?.position ?? 0],
      );
      for (const entry of page) stored.set(entry.entryKey, entry);
      await slicer.maybeYield();
    } while (page.length === STORED_PAGE_SIZE);
  }
  return stored;
}

/**
 * If the entry comes back, its language has to be learnt again, so its file must not count as read. `keysByLocator` has
 * the listed entries.
 */
async function removeEntries(
  driver: SqlDriver,
  sourceId: string,
  entryKeys: readonly string[],
  keysByLocator: ReadonlyMap<string, string>,
): Promise<void> {
  const ids = entryKeys.map((entryKey) => variantId(sourceId, entryKey));
  // A playlist's entries are known by address and group: one that changes groups comes as a new entry. A run that was
  // cut off may have written that one before.
  const newIdOf = ({ locator }: Identity) => variantId(sourceId, keysByLocator.get(locator) ?? '');
  // Must come before the delete, which takes the locators with it. Without listed locators there
  // is nothing to match, and the read is skipped.
  const removed = keysByLocator.size > 0 ? [...(await readIdentities(driver, ids)).values()] : [];
  const listed = await readIdentities(driver, removed.map(newIdOf));
  await runByIds(driver, ids, (marks) => `DELETE FROM entries WHERE id IN (${marks})`);
  await forgetFiles(driver, ids);
  // `to` is undefined when no listed entry has the locator. `keepChosenVersions` gets those too,
  // `noteMoves` only the pairs.
  const moves = removed.map((from) => ({ from, to: listed.get(newIdOf(from)) }));
  await keepChosenVersions(driver, sourceId, moves);
  await noteMoves(
    driver,
    moves.flatMap(({ from, to }) => (to ? { from, to } : [])),
  );
}

/**
 * Ids that are not stored are simply absent from the map.
 */
async function readIdentities(driver: SqlDriver, ids: readonly string[]): Promise<Map<string, Identity>> {
  const stored = await selectByIds<Identity>(
    driver,
    ids,
    (marks) =>
      `SELECT id, canonical_key AS canonicalKey, raw_name AS rawName, locator FROM entries WHERE id IN (${marks})`,
  );
  return new Map(stored.map((entry) => [entry.id, entry]));
}

/** Under another name, a film or an episode loses its learnt language too. */
async function forgetRenamed(driver: SqlDriver, rows: readonly EntryRow[], before: Map<string, Identity>) {
  const renamed = rows.filter((row) => {
    const stored = before.get(idOf(row));
    return row.kind !== 'live' && stored && stored.rawName !== row.rawName;
  });
  await forgetFiles(driver, renamed.map(idOf));
}

async function noteNewKeys(
  driver: SqlDriver,
  sourceId: string,
  rows: readonly EntryRow[],
  before: Map<string, Identity>,
): Promise<void> {
  // New rows, and those that `syncEntries` did not mark for comparison, have no former identity
  // and drop out here.
  const changed = rows.filter((row) => {
    const stored = before.get(idOf(row));
    return stored && stored.canonicalKey !== row.canonicalKey;
  });
  // Read again, since a film that lost its details stays as it was.
  const after = await readIdentities(driver, changed.map(idOf));
  const moves = [...after].flatMap(([id, to]) => {
    const from = before.get(id);
    return from ? { from, to } : [];
  });
  await keepChosenVersions(driver, sourceId, moves);
  await noteMoves(driver, moves);
  await followSplits(driver, moves);
}

function writeEntries(
  driver: SqlDriver,
  rows: readonly EntryRow[],
  { now, scope }: EntrySync,
): Promise<void> {
  const values = rows.map((row) => entryValues(row, now));
  // The condition holds back the whole update, not just the details, yet `syncEntries` still
  // counts the row as updated.
  const tail = scope.keepsFilmDetails ? `${UPDATE_TAIL} WHERE NOT (${LOSES_DETAILS})` : UPDATE_TAIL;
  return insertMany(driver, INSERT_HEAD, ENTRY_COLUMNS.length, values, tail);
}

function idOf({ sourceId, entryKey }: EntryRow): string {
  return variantId(sourceId, entryKey);
}

/**
 * All right-hand sides see the row as it was before the update, so the reading columns are kept or
 * replaced together, never mixed from two readings.
 */
function assignmentOf(column: string): string {
  return READING_COLUMNS.includes(column)
    ? `${column} = CASE WHEN ${HAS_STRONGER_READING} THEN ${column} ELSE excluded.${column} END`
    : `${column} = excluded.${column}`;
}
