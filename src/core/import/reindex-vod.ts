import { isRecord } from '@/core/base';
import { MIN_LANGUAGE_CONFIDENCE, type NormalizedEntry, normalizeInto } from '@/core/catalogue';
import { isXtreamEntry, isXtreamEpisode, type RawEntry } from '@/core/sources';
import {
  type ClassificationUpdate,
  type EntryRename,
  type LanguageStatus,
  languageStatusForConfidence,
  STRONG_LANGUAGE_CONFIDENCE,
  type VodRawRow,
} from '@/core/store';
import { groupBatches } from './group-batches';
import type { ImportContext } from './import-deps';
import { rebuild, union } from './rebuild-rows';
import { toThousandth } from './rows/entry-row';

/** Raise it when the naming rules read films and series differently. */
export const VOD_CLASS_REVISION = 7;
const VOD_REBUILD_ALL_BELOW = 4;
// Only a playlist's works are dated by their addresses and take posters from their episodes. A panel's would lose the
// people of their fiches.
const VOD_REBUILD_PLAYLISTS_BELOW = 7;
const REVISION_KEY = 'vod-class-rev';
const PROGRESS_KEY = 'vod-class-progress';
const NOWHERE = 'http://reindex.invalid/';
const PANEL_ANSWERS: readonly LanguageStatus[] = ['hint', 'unavailable', 'error'];

type Reading = Omit<ClassificationUpdate, 'id'>;

/** Entries are read in the order of their source, group and id. */
type Place = { sourceId: string; group: string; id: string };

/**
 * Runs the current naming rules over the stored films, series and episodes. Returns how many entries changed, or had
 * their rows built anew. A run that was cut off goes on where it stopped.
 */
export async function reindexVodClassification(context: ImportContext): Promise<number> {
  const { kv, library, sources } = context.store;
  const revision = await kv.get(REVISION_KEY);
  if (revision === VOD_CLASS_REVISION) return 0;

  const progress = await kv.get(PROGRESS_KEY);
  // Of the batch that was cut off, the entries may be changed already, but not their episodes and rows.
  let wasCutOff = progress !== null;
  const behind = wasCutOff ? await library.outOfStepKeys() : [];
  await rebuild(context, union(behind, await settleEpisodes(context, behind)));
  let reached = isRecord(progress) && progress.revision === VOD_CLASS_REVISION ? placeOf(progress) : null;
  const rebuildsAll = typeof revision !== 'number' || revision < VOD_REBUILD_ALL_BELOW;
  const rebuildsPlaylists = Number(revision) < VOD_REBUILD_PLAYLISTS_BELOW;
  let changedCount = 0;
  const sourceIds = (await sources.list()).map(({ id }) => id).sort();
  for (const sourceId of sourceIds) {
    for (const batch of await groupBatches(
      await entriesAfter(reached, sourceId, context),
      context.slicer(),
    )) {
      await kv.set(PROGRESS_KEY, { revision: VOD_CLASS_REVISION, ...reached });
      changedCount += await reindexBatch(
        context,
        batch.map(({ key }) => key),
        (key) => rebuildsAll || wasCutOff || (rebuildsPlaylists && !isXtreamEntry(key)),
      );
      wasCutOff = false;
      const last = batch.at(-1);
      if (last) reached = { sourceId, group: last.group, id: last.key };
    }
  }
  context.enrichment.forgetQueueRows();
  await kv.set(REVISION_KEY, VOD_CLASS_REVISION);
  await kv.delete(PROGRESS_KEY);
  context.logger.info('vod classification reindexed', { files: changedCount });
  return Math.max(behind.length, changedCount);
}

export function isWorthTaking(stored: Reading, reading: Reading): boolean {
  const confidence = reading.languageConfidence;
  if (stored.languageConfidence >= STRONG_LANGUAGE_CONFIDENCE && confidence < stored.languageConfidence)
    return false;
  if (PANEL_ANSWERS.includes(stored.languageStatus) && confidence < MIN_LANGUAGE_CONFIDENCE) return false;
  return (
    reading.language !== stored.language ||
    confidence !== stored.languageConfidence ||
    reading.audioVersion !== stored.audioVersion ||
    reading.languageStatus !== stored.languageStatus
  );
}

/** Only ids and groups: half a million entries as a whole take hundreds of MB. */
async function entriesAfter(reached: Place | null, sourceId: string, { store }: ImportContext) {
  if (reached && sourceId < reached.sourceId) return [];
  const from = reached?.sourceId === sourceId ? reached : null;
  const groups = await store.library.vodIdsByGroup(sourceId);
  const names = [...groups.keys()].filter((name) => !from || name >= from.group).sort();
  return names.flatMap((group) => {
    const ids = groups.get(group) ?? [];
    const left = group === from?.group ? ids.filter((id) => id > from.id) : ids;
    return left.map((id) => ({ key: id, group }));
  });
}

async function reindexBatch(
  context: ImportContext,
  ids: string[],
  isRebuilt: (entryKey: string) => boolean,
): Promise<number> {
  const { library } = context.store;
  const rows = await library.vodRawRows(ids);
  const changes = await normalizeInto(rows.map(toRawEntry), context.slicer(), (entry) => ({
    reading: readingOf(entry),
    displayName: entry.displayName,
    canonicalKey: entry.canonicalKey,
  }));
  const updates: ClassificationUpdate[] = [];
  const renames: EntryRename[] = [];
  const keys = new Set<string>();
  let count = 0;
  for (const [place, row] of rows.entries()) {
    const change = changes[place];
    if (!change) continue;
    const isRead = isWorthTaking(row, change.reading);
    const rename = renameOf(row, change);
    if (isRead) updates.push({ id: row.id, ...change.reading });
    if (rename) renames.push(rename);
    if (!isRead && !rename && !isRebuilt(row.entryKey)) continue;
    keys.add(row.canonicalKey).add(rename?.canonicalKey ?? row.canonicalKey);
    count++;
  }
  await library.applyClassification(updates);
  await library.renameEntries(renames);
  const formerKeys = renames.map(({ formerKey }) => formerKey);
  await rebuild(context, union([...keys], await settleEpisodes(context, formerKeys)));
  return count;
}

/** Returns the keys that lost or got episodes. */
async function settleEpisodes({ store }: ImportContext, formerKeys: readonly string[]): Promise<string[]> {
  const settledKeys: string[] = [];
  for (const canonicalKey of new Set(formerKeys)) {
    if (canonicalKey.startsWith('sr:'))
      settledKeys.push(...(await store.vod.settleEpisodes({ canonicalKey })));
  }
  return settledKeys;
}

/**
 * What isn't in the name stays as it is stored: the year of a film that its panel dated, or that tells a series from
 * its original. A panel's episodes go by their series.
 */
function renameOf(
  row: Pick<VodRawRow, 'id' | 'entryKey' | 'rawName' | 'displayName' | 'canonicalKey'>,
  { displayName, canonicalKey }: Pick<NormalizedEntry, 'displayName' | 'canonicalKey'>,
): EntryRename | null {
  const { id, rawName, canonicalKey: formerKey } = row;
  if (!rawName || isXtreamEpisode(row.entryKey)) return null;
  const [kind, formerTitle, formerYear] = formerKey.split(':');
  const [, title, year = formerYear] = canonicalKey.split(':');
  const newKey = title === formerTitle ? formerKey : [kind, title, year].filter(Boolean).join(':');
  if (newKey === formerKey && displayName === row.displayName) return null;
  return { id, rawName, displayName, canonicalKey: newKey, formerKey };
}

function placeOf({ sourceId, group, id }: Record<string, unknown>): Place | null {
  const isPlace = typeof sourceId === 'string' && typeof group === 'string' && typeof id === 'string';
  return isPlace ? { sourceId, group, id } : null;
}

function readingOf({ language: guess, audioVersion }: NormalizedEntry): Reading {
  const languageConfidence = toThousandth(guess.confidence);
  const languageStatus = languageStatusForConfidence(languageConfidence);
  return { language: guess.language, languageConfidence, audioVersion, languageStatus };
}

function toRawEntry(row: VodRawRow): RawEntry {
  return {
    key: row.entryKey,
    kind: row.kind,
    name: row.rawName,
    group: row.rawGroup,
    locator: NOWHERE,
    logoUrl: null,
    tvgId: null,
    tvgName: null,
    language: null,
    country: null,
    channelNumber: null,
    extra: {},
  };
}
