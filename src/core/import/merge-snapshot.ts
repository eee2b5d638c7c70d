/*
 * Takes a source's freshly read list into the library, then rebuilds the rows that screens read. A
 * fingerprint first tells whether the stored entries already match the list. If they don't,
 * batches are analysed one at a time as the store asks for them, and the keys it reports as
 * touched decide which rows are rebuilt. The merge note and the pending mark outlive a run, so the
 * order in which they are written is what lets a later run make good one that was cut off.
 */
import { chunk, type EntryKind, type FailureKind } from '@/core/base';
import { isHeading, type NormalizedEntry, normalizeInto } from '@/core/catalogue';
import type { RawEntry, Snapshot } from '@/core/sources';
import { type EntryCounts, type EntryDiff, type EntryRow, roughlyInKeyOrder } from '@/core/store';
import { groupBatches } from './group-batches';
import type { ImportRun } from './import-run';
import {
  alreadyMergedCount,
  fingerprintOf,
  type MergeNote,
  readMergeNote,
  saveMergeNote,
} from './merge-note';
import { leftRowsBehind, markPending } from './pending-work';
import { keysInDoubt, rebuild, union } from './rebuild-rows';
import { separateRemakes } from './remakes';
import { toEntryRow } from './rows/entry-row';

// A panel's episodes come series by series, outside any import.
const PANEL_KINDS: readonly EntryKind[] = ['live', 'movie', 'series'];
// As many as are written at once.
const KEYS_PER_REPORT = 2400;

export type MergeOutcome = {
  diff: EntryDiff;
  /** Set when a list that the source has, or may have, did not come. */
  warning: FailureKind | null;
};

/** Saves a snapshot's entries and brings the rows that screens read in line with them. */
export async function mergeSnapshot(
  run: ImportRun,
  snapshot: Snapshot,
  isPanel: boolean,
): Promise<MergeOutcome> {
  const { context, sourceId } = run;
  const { kv, library, vod } = context.store;
  const { unavailableKinds = [] } = snapshot;
  // Read before `saveEntries`, which deletes or replaces the note.
  const note = await readMergeNote(kv, sourceId);
  // Without a scope `kinds` is null and no stored kind is spared. A panel that took a playlist's
  // place needs that, or entries of a kind it doesn't deliver would stay.
  const isScoped = isPanel && note?.state !== 'moved';
  const warning = lostListWarning(snapshot, isScoped ? await library.counts(sourceId) : null);
  const kinds = isScoped ? PANEL_KINDS.filter((kind) => !unavailableKinds.includes(kind)) : null;

  // Marked before the first write, so that a merge cut off from here on is known to owe rows.
  // `found` is what an earlier one left.
  const found = await markPending(kv, sourceId, 'rows');
  const diff = await saveEntries(run, snapshot, kinds, note);
  context.enrichment.forgetQueueRows();
  if (isPanel) diff.touchedKeys = union(diff.touchedKeys, await vod.settleEpisodes({ sourceId }));

  // An unchanged list touches no keys, so rows still owed by an earlier merge have to come in
  // through `keysInDoubt`.
  const keys = union(diff.touchedKeys, leftRowsBehind(found) ? await keysInDoubt(context, sourceId) : []);
  const undatedKeys = await vod.undatedKeys(new Date(context.now()).getUTCFullYear());
  await rebuildRows(run, union(keys, undatedKeys));
  await vod.followFilmTitles(sourceId);
  // Not before the films are compared by title: a cut during that step must still find the 'rows'
  // mark.
  await markPending(kv, sourceId, 'links');
  return { diff, warning };
}

export function noChange(): EntryDiff {
  return { added: 0, updated: 0, removed: 0, unchanged: 0, touchedKeys: [] };
}

/** In slices, so that the user sees it advance and a removal needn't wait for the end. */
async function rebuildRows(run: ImportRun, keys: readonly string[]): Promise<void> {
  const { context } = run;
  run.report('index', 0, keys.length);
  let doneCount = 0;
  // 5000 keys are reported as 2400, 4800 and 5000.
  for (const slice of chunk(await roughlyInKeyOrder(keys, context.slicer()), KEYS_PER_REPORT)) {
    await run.timed('index', () => rebuild(context, slice));
    doneCount += slice.length;
    run.report('index', doneCount, keys.length);
  }
}

async function saveEntries(
  run: ImportRun,
  { entries, hasBareFilms }: Snapshot,
  kinds: readonly EntryKind[] | null,
  note: MergeNote | null,
): Promise<EntryDiff> {
  const { sourceId } = run;
  const { store, now, slicer } = run.context;
  run.report('normalize', 0, entries.length);
  const fingerprint = await run.timed('normalize', () =>
    fingerprintOf(entries, slicer(), run.context.appVersion),
  );
  const unchanged = alreadyMergedCount(note, fingerprint, now());
  // Compared with null because 0 is a valid count.
  if (unchanged !== null) {
    reportNormalized(run, entries.length);
    return { ...noChange(), unchanged };
  }

  // Dropped before any entry changes, or a cut-off write would later pass for a finished merge. A
  // 'moved' note stays until the end, so that a second attempt spares nothing either.
  if (note?.state === 'merged') await saveMergeNote(store.kv, sourceId, null);
  const batches = await run.timed('normalize', () => groupBatches(entries, slicer()));
  const separate = await run.timed('normalize', () => separateRemakes(entries, store.vod, slicer()));
  const toRow = (entry: NormalizedEntry) => toEntryRow(sourceId, separate(entry));
  const diff = await run.timed('dedup', () =>
    store.library.syncEntryBatches(sourceId, rowsOf(run, batches, entries.length, toRow), now(), {
      kinds,
      canonicalKey: null,
      keepsFilmDetails: hasBareFilms,
    }),
  );
  // Removed entries don't count: 3 added, 2 updated and 95 unchanged give 100.
  const entryCount = diff.added + diff.updated + diff.unchanged;
  await saveMergeNote(store.kv, sourceId, { state: 'merged', fingerprint, entryCount, at: now() });
  return diff;
}

/** A batch is only analysed when the store asks for it. */
function* rowsOf(
  run: ImportRun,
  batches: readonly RawEntry[][],
  total: number,
  toRow: (entry: NormalizedEntry) => EntryRow,
): Generator<Promise<EntryRow[]>> {
  let done = 0;
  for (const batch of batches) {
    if (done > 0) run.report('normalize', done, total);
    const listed = batch.filter((entry) => !isHeading(entry));
    yield run.timed('normalize', () => normalizeInto(listed, run.context.slicer(), toRow));
    // Headings count here though they are filtered out above, because `total` includes them.
    done += batch.length;
  }
  reportNormalized(run, total);
}

function reportNormalized(run: ImportRun, total: number): void {
  run.report('normalize', total, total);
  run.report('dedup', 0, total);
}

/** `stored` is null when the merge keeps no entry that the snapshot lacks. */
function lostListWarning(
  { unavailableKinds = [], mayLackFilms }: Snapshot,
  stored: EntryCounts | null,
): FailureKind | null {
  // Lost channels win over lost films when both apply. A list that is unavailable but had nothing
  // stored gives no warning here.
  if (stored && unavailableKinds.includes('live') && stored.live > 0) return 'source-unavailable';
  const hasLostFilms = stored && unavailableKinds.includes('movie') && stored.movies > 0;
  return mayLackFilms || hasLostFilms ? 'vod-unavailable' : null;
}
