import type { EntryKind, FailureKind } from '@/core/base';
import { normalizeAll } from '@/core/catalogue';
import type { RawEntry, Snapshot } from '@/core/sources';
import type { EntryCounts, EntryDiff, EntryRow } from '@/core/store';
import type { ImportRun } from './import-run';
import { alreadyMergedCount, fingerprintOf, readMergeNote, saveMergeNote } from './merge-note';
import { leftRowsBehind, markPending } from './pending-work';
import { keysInDoubt, rebuild, union } from './rebuild-rows';
import { toEntryRow } from './rows/entry-row';

// A panel's episodes come series by series, outside any import.
const PANEL_KINDS: readonly EntryKind[] = ['live', 'movie', 'series'];

export type MergeOutcome = {
  diff: EntryDiff;
  /** Set when a list that the source used to give did not come. */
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
  const { entries, unavailableKinds = [] } = snapshot;
  const note = await readMergeNote(kv, sourceId);
  const isScoped = isPanel && note?.state !== 'moved';
  const warning = isScoped ? lostListWarning(unavailableKinds, await library.counts(sourceId)) : null;

  run.report('normalize', 0, entries.length);
  const fingerprint = await run.timed('normalize', () => fingerprintOf(entries, context.slicer()));
  const mergedCount = alreadyMergedCount(note, fingerprint, context.now());
  const rows = mergedCount === null ? await run.timed('normalize', () => toEntryRows(run, entries)) : null;
  run.report('normalize', entries.length, entries.length);

  run.report('dedup', 0, entries.length);
  const found = await markPending(kv, sourceId, 'rows');
  let diff: EntryDiff = { ...noChange(), unchanged: mergedCount ?? 0 };
  if (rows) {
    if (note?.state === 'merged') await saveMergeNote(kv, sourceId, null);
    const kinds = isScoped ? PANEL_KINDS.filter((kind) => !unavailableKinds.includes(kind)) : null;
    diff = await run.timed('dedup', () =>
      library.syncEntries(sourceId, rows, context.now(), { kinds, canonicalKey: null }),
    );
    const entryCount = diff.added + diff.updated + diff.unchanged;
    await saveMergeNote(kv, sourceId, { state: 'merged', fingerprint, entryCount, at: context.now() });
  }
  context.enrichment?.forgetQueueRows();
  if (isPanel) diff.touchedKeys = union(diff.touchedKeys, await vod.pruneOrphanEpisodes(sourceId));

  const keys = union(diff.touchedKeys, leftRowsBehind(found) ? await keysInDoubt(context, sourceId) : []);
  run.report('index', 0, keys.length);
  await run.timed('index', () => rebuild(context, keys));
  await markPending(kv, sourceId, 'links');
  return { diff, warning };
}

export function noChange(): EntryDiff {
  return { added: 0, updated: 0, removed: 0, unchanged: 0, touchedKeys: [] };
}

async function toEntryRows({ context, sourceId }: ImportRun, entries: RawEntry[]): Promise<EntryRow[]> {
  const slicer = context.slicer();
  const rows: EntryRow[] = [];
  for (const entry of await normalizeAll(entries, slicer)) {
    rows.push(toEntryRow(sourceId, entry));
    const pause = slicer.maybeYield();
    if (pause) await pause;
  }
  return rows;
}

function lostListWarning(unavailableKinds: readonly EntryKind[], stored: EntryCounts): FailureKind | null {
  if (unavailableKinds.includes('live') && stored.live > 0) return 'source-unavailable';
  if (unavailableKinds.includes('movie') && stored.movies > 0) return 'vod-unavailable';
  return null;
}
