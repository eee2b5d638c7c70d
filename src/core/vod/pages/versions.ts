/*
 * Turns the variants of a film or an episode into ranked rows for display. The ranking itself
 * reads nothing from the store: it needs the variants, such as those found for a film through its
 * canonical key, and a map of source names read beforehand.
 */
import { type AudioVersion, type Quality, trackLanguagesCopy } from '@/core/base';
import { audioLabel, type RankedVersion, rankVersions } from '@/core/catalogue';
import type { Store, Variant } from '@/core/store';

export const UNNAMED_AUDIO = 'Version non précisée';

/** One playable version of a film or an episode, as the pages list it. */
export type VersionRow = {
  variantId: string;
  audio: string;
  /** "Audio : français · Sans sous-titres"; null until the file was read or played. */
  tracks: string | null;
  quality: Quality | null;
  sourceName: string;
  stable: boolean;
  recommended: boolean;
};

export type SourceNames = ReadonlyMap<string, string>;

/** Both lists have the best version first. */
export function versionRows(
  versions: readonly Variant[],
  audioOrder: readonly AudioVersion[],
  sourceNames: SourceNames,
): { rows: VersionRow[]; ranked: RankedVersion[] } {
  const ranked = rankVersions(versions, audioOrder);
  // Rows keep the order of the ranking, so a row and its ranked version share an index. Only place
  // 0 can be recommended: if it isn't stable, no row is, even when the second one is stable.
  const rows = ranked.map(({ version, stable }, place) => ({
    variantId: version.id,
    audio: version.audioVersion ? audioLabel(version.audioVersion) : UNNAMED_AUDIO,
    tracks: trackLanguagesCopy(version.audioLanguages, version.subtitleLanguages) ?? null,
    quality: version.quality,
    sourceName: sourceNameOf(version, sourceNames),
    stable,
    recommended: place === 0 && stable,
  }));
  return { rows, ranked };
}

export function sourceNameOf({ sourceId }: Variant, sourceNames: SourceNames): string {
  return sourceNames.get(sourceId) ?? 'Source';
}

export async function readSourceNames({ sources }: Store): Promise<Map<string, string>> {
  return new Map((await sources.list()).map(({ id, name }) => [id, name]));
}

export async function readMovieVersions({ vod }: Store, movieId: string): Promise<Variant[]> {
  // Without a canonical key there is nothing to look up, and the film has no versions.
  const canonicalKey = await vod.canonicalKey('movie', movieId);
  return canonicalKey === null ? [] : vod.versions(canonicalKey, 'movie');
}
