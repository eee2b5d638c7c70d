import { groupBy } from '@/core/base';
import { MIN_LANGUAGE_CONFIDENCE, type NormalizedEntry, normalizeAll } from '@/core/catalogue';
import type { RawEntry } from '@/core/sources';
import {
  type ClassificationUpdate,
  type LanguageStatus,
  languageStatusForConfidence,
  STRONG_LANGUAGE_CONFIDENCE,
  type VodRawRow,
} from '@/core/store';
import { groupBatches } from './group-batches';
import type { ImportContext } from './import-deps';
import { rebuild } from './rebuild-rows';
import { toThousandth } from './rows/entry-row';

/** Raise it when the naming rules read films and series differently. */
export const VOD_CLASS_REVISION = 5;
const VOD_REBUILD_ALL_BELOW = 4;
const REVISION_KEY = 'vod-class-rev';
const NOWHERE = 'http://reindex.invalid/';
const PANEL_ANSWERS: readonly LanguageStatus[] = ['hint', 'unavailable', 'error'];

type Reading = Omit<ClassificationUpdate, 'id'>;

/** Runs the current naming rules over the stored films, series and episodes. Returns the entries changed. */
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
  const keys = new Set(rebuildsAll ? rows.map(({ canonicalKey }) => canonicalKey) : []);
  // Source by source, as at import: the languages of a group are judged within its source.
  for (const sourceRows of groupBy(rows, (row) => row.sourceId).values()) {
    for (const batch of await groupBatches(sourceRows.map(toRawEntry), slicer)) {
      for (const [place, entry] of (await normalizeAll(batch, slicer)).entries()) {
        const row = batch[place]?.stored;
        const reading = readingOf(entry);
        if (!row || !isWorthTaking(row, reading)) continue;
        updates.push({ id: row.id, ...reading });
        keys.add(row.canonicalKey);
      }
    }
  }

  if (updates.length > 0) {
    // If this run is interrupted after the updates, the next one finds nothing changed. A missing revision
    // makes it rebuild everything.
    await kv.delete(REVISION_KEY);
    await library.applyClassification(updates);
  }
  context.enrichment.forgetQueueRows();
  await rebuild(context, [...keys]);
  await kv.set(REVISION_KEY, VOD_CLASS_REVISION);
  context.logger.info('vod classification reindexed', { files: updates.length });
  return updates.length;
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

function readingOf({ language: guess, audioVersion }: NormalizedEntry): Reading {
  const languageConfidence = toThousandth(guess.confidence);
  const languageStatus = languageStatusForConfidence(languageConfidence);
  return { language: guess.language, languageConfidence, audioVersion, languageStatus };
}

function toRawEntry(row: VodRawRow): RawEntry & { stored: VodRawRow } {
  return {
    stored: row,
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
