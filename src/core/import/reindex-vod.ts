import { MIN_LANGUAGE_CONFIDENCE, type NormalizedEntry, normalizeAll } from '@/core/catalogue';
import type { RawEntry } from '@/core/sources';
import {
  type ClassificationUpdate,
  type LanguageStatus,
  languageStatusForConfidence,
  STRONG_LANGUAGE_CONFIDENCE,
  type VodRawRow,
} from '@/core/store';
import type { ImportContext } from './import-deps';
import { rebuild } from './rebuild-rows';
import { toThousandth } from './rows/entry-row';

/** Raise it when the naming rules read films and series differently. */
export const VOD_CLASS_REVISION = 4;
const VOD_REBUILD_ALL_BELOW = 4;
const REVISION_KEY = 'vod-class-rev';
const NOWHERE = 'http://reindex.invalid/';
const PANEL_ANSWERS: readonly LanguageStatus[] = ['hint', 'unavailable', 'error'];

/** Runs the current naming rules over the stored films, series and episodes. Gives the entries changed. */
export async function reindexVodClassification(context: ImportContext): Promise<number> {
  const { kv, library } = context.store;
  const revision = await kv.get(REVISION_KEY);
  if (revision === VOD_CLASS_REVISION) return 0;
  const rows = await library.vodRawRows();
  if (rows.length === 0) {
    await kv.set(REVISION_KEY, VOD_CLASS_REVISION);
    return 0;
  }

  const rebuildsAll = typeof revision !== 'number' || revision < VOD_REBUILD_ALL_BELOW;
  const slicer = context.slicer();
  const updates: ClassificationUpdate[] = [];
  const keys = new Set<string>();
  // Source by source, as at import: the languages of a group are judged within its source.
  for (const sourceRows of groupBySource(rows)) {
    const entries = await normalizeAll(sourceRows.map(toRawEntry), slicer);
    for (const [index, row] of sourceRows.entries()) {
      const entry = entries[index];
      const update = entry ? reclassify(row, entry) : null;
      if (update) updates.push(update);
      if (update || rebuildsAll) keys.add(row.canonicalKey);
      const pause = slicer.maybeYield();
      if (pause) await pause;
    }
  }

  if (updates.length > 0) {
    // Cut short after the updates, the next run finds nothing changed: no revision makes it rebuild all.
    await kv.delete(REVISION_KEY);
    await library.applyClassification(updates);
  }
  context.enrichment?.forgetQueueRows();
  await rebuild(context, [...keys]);
  await kv.set(REVISION_KEY, VOD_CLASS_REVISION);
  context.logger.info('vod classification reindexed', { files: updates.length });
  return updates.length;
}

/** The entry's new reading, or null when the stored one stays. */
export function reclassify(
  stored: ClassificationUpdate,
  { language: guess, audioVersion }: Pick<NormalizedEntry, 'language' | 'audioVersion'>,
): ClassificationUpdate | null {
  const { language } = guess;
  const confidence = toThousandth(guess.confidence);
  const languageStatus = languageStatusForConfidence(confidence);
  const wouldWeaken =
    stored.languageConfidence >= STRONG_LANGUAGE_CONFIDENCE && confidence < stored.languageConfidence;
  const wouldForgetAnswer =
    PANEL_ANSWERS.includes(stored.languageStatus) && confidence < MIN_LANGUAGE_CONFIDENCE;
  const isSame =
    language === stored.language &&
    confidence === stored.languageConfidence &&
    audioVersion === stored.audioVersion &&
    languageStatus === stored.languageStatus;
  if (wouldWeaken || wouldForgetAnswer || isSame) return null;
  return { id: stored.id, language, languageConfidence: confidence, audioVersion, languageStatus };
}

function groupBySource(rows: readonly VodRawRow[]): Iterable<VodRawRow[]> {
  const groups = new Map<string, VodRawRow[]>();
  for (const row of rows) {
    const group = groups.get(row.sourceId);
    if (group) group.push(row);
    else groups.set(row.sourceId, [row]);
  }
  return groups.values();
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
