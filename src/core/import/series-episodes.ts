import { DAY_MS, isYoungerThan } from '@/core/base';
import { type NormalizedEntry, normalizeAll } from '@/core/catalogue';
import { type RawEntry, xtreamSeriesIdOf } from '@/core/sources';
import {
  type ClassificationUpdate,
  languageStatusForConfidence,
  STRONG_LANGUAGE_CONFIDENCE,
  type Variant,
  variantId,
} from '@/core/store';
import type { ImportContext } from './import-deps';
import { isOnPanel, panelProvider, readPanelOrigin } from './panel-access';
import { markPending } from './pending-work';
import { rebuild, union } from './rebuild-rows';
import { isLanguageCode } from './rows/audio-languages';
import { toEntryRow } from './rows/entry-row';

export const SERIES_EPISODES_MAX_AGE_MS = DAY_MS;

const PANEL_NUMBERS = / S(\d+)E(\d+)$/;

/** A series as one panel lists it, with the episodes that its source has stored under the series' key. */
type PanelVersion = { version: Variant; panelId: number; own: Variant[]; ofSiblings: Variant[] };

/**
 * Asks every panel that offers the series for its episodes, and returns whether they changed. A panel that
 * fails doesn't stop the others: the first failure is thrown at the end.
 */
export async function loadEpisodes(context: ImportContext, canonicalKey: string, maxAgeMs: number) {
  const { kv, vod } = context.store;
  const versions = await vod.versions(canonicalKey, 'series');
  const failures: unknown[] = [];
  let hasChanged = false;
  let isMarked = false;
  let wasInterrupted = false;

  for (const version of versions) {
    try {
      const panelVersion = await readPanelVersion(context, version);
      if (!panelVersion || (await isFresh(context, panelVersion, maxAgeMs))) continue;
      const episodes = await fetchEpisodes(context, panelVersion);
      if (episodes.length === 0) continue;
      // Read again: while we waited for the panel, its source may have been refreshed, moved or removed.
      const current = await readPanelVersion(context, version);
      if (!current) continue;
      if (!isMarked) wasInterrupted = (await markPending(kv, canonicalKey, 'series')) !== null;
      isMarked = true;
      if (await mergeEpisodes(context, current, episodes)) hasChanged = true;
    } catch (error) {
      context.logger.warn('series episodes failed', { sourceId: version.sourceId, error });
      failures.push(error);
    }
  }

  if (isMarked) {
    // An import may have renamed the series since it was last read.
    const settledKeys = await vod.settleEpisodes({ canonicalKey });
    if (hasChanged || wasInterrupted || failures.length > 0 || settledKeys.length > 0)
      await rebuild(context, union([canonicalKey], settledKeys));
    await markPending(kv, canonicalKey, null);
  }
  if (failures.length > 0) throw failures[0];
  return hasChanged;
}

/** null for a playlist's series, and for one that is no longer stored under this key and address. */
async function readPanelVersion(
  { store }: ImportContext,
  { id, entryKey, canonicalKey, locator }: Variant,
): Promise<PanelVersion | null> {
  const panelId = xtreamSeriesIdOf(entryKey);
  if (panelId === null) return null;
  const variants = await store.library.variantsForKeys([canonicalKey]);
  const versions = variants.filter(({ kind }) => kind === 'series');
  const version = versions.find((stored) => stored.id === id && stored.locator === locator);
  if (!version) return null;
  const episodesOf = ({ sourceId, entryKey }: Variant) => {
    const seriesRef = String(xtreamSeriesIdOf(entryKey));
    return variants.filter(
      (episode) =>
        episode.kind === 'series-episode' &&
        episode.sourceId === sourceId &&
        episode.meta?.seriesRef === seriesRef,
    );
  };
  const siblings = versions.filter((other) => other !== version && other.sourceId === version.sourceId);
  return { version, panelId, own: episodesOf(version), ofSiblings: siblings.flatMap(episodesOf) };
}

async function isFresh({ store, now }: ImportContext, { version, own }: PanelVersion, maxAgeMs: number) {
  const loadedAt = await store.vod.seriesLoadedAt(version.sourceId, version.entryKey);
  // Episodes take their name and folder from their series. When none has them, it was renamed or has moved.
  const hasItsEpisodes = own.some(
    ({ rawName, locator }) =>
      rawName.startsWith(`${version.rawName} S`) && locator.startsWith(version.locator),
  );
  return hasItsEpisodes && loadedAt !== null && isYoungerThan(maxAgeMs, loadedAt, now());
}

async function fetchEpisodes(
  context: ImportContext,
  { version, panelId }: PanelVersion,
): Promise<RawEntry[]> {
  const origin = await readPanelOrigin(context.secrets, version.sourceId);
  if (!origin || !isOnPanel(version, origin)) return [];
  const episodes = await panelProvider(context, origin).getSeriesEpisodes(panelId, version.rawName);
  if (episodes.length === 0) context.logger.info('series without episodes', { sourceId: version.sourceId });
  return episodes;
}

async function mergeEpisodes(
  { store, now, slicer }: ImportContext,
  { version, own, ofSiblings }: PanelVersion,
  episodes: RawEntry[],
): Promise<boolean> {
  const { sourceId, canonicalKey, adult } = version;
  const entries = (await normalizeAll(episodes, slicer())).map(withPanelNumbers);
  const rows = entries.map((entry) => ({ ...toEntryRow(sourceId, { ...entry, adult }), canonicalKey }));
  // A panel often lists a series twice, dubbed and subtitled. The other version's episodes would be deleted
  // if they were left out.
  const diff = await store.library.syncEntries(sourceId, [...rows, ...ofSiblings], now(), {
    kinds: ['series-episode'],
    canonicalKey,
  });

  const before = new Map(own.map((episode) => [episode.id, episode]));
  const updates = entries.flatMap((entry) => {
    const update = panelAudioOf(sourceId, entry);
    if (!update || update.languageConfidence < entry.language.confidence) return [];
    const stored = before.get(update.id);
    // Under another name, the episode has just lost what its file told.
    return stored?.rawName === entry.raw.name && knowsBetter(stored, update) ? [] : update;
  });
  if (updates.length > 0) await store.library.applyClassification(updates);
  await store.vod.markSeriesLoaded(sourceId, version.entryKey, now());
  return diff.added + diff.updated + diff.removed > 0;
}

/** Names are read with the rules for playlists, which know neither an episode 0 nor a season 2023. */
function withPanelNumbers(entry: NormalizedEntry): NormalizedEntry {
  const [, season, episode] = PANEL_NUMBERS.exec(entry.raw.name) ?? [];
  return { ...entry, episode: season ? { season: Number(season), episode: Number(episode) } : entry.episode };
}

/** Tracks read from the file outrank what the panel says, and a strong reading outranks a hint. */
function knowsBetter(stored: Variant, update: ClassificationUpdate): boolean {
  if (stored.languageStatus !== 'decided') return false;
  const { trackOrigin, languageConfidence } = stored;
  const isStronger =
    languageConfidence >= STRONG_LANGUAGE_CONFIDENCE && languageConfidence > update.languageConfidence;
  return trackOrigin !== null || isStronger;
}

function panelAudioOf(sourceId: string, entry: NormalizedEntry): ClassificationUpdate | null {
  const { audio_language: language = '', audio_weight: weight } = entry.raw.extra;
  if (!isLanguageCode(language) || (weight !== '0.8' && weight !== '0.2')) return null;
  const languageConfidence = Number(weight);
  return {
    id: variantId(sourceId, entry.entryKey),
    language,
    languageConfidence,
    audioVersion: entry.audioVersion,
    languageStatus: languageStatusForConfidence(languageConfidence),
  };
}
