import { type AudioVersion, groupBy } from '@/core/base';
import { isKnownForeign, normalizeEntry, rawEntryOf } from '@/core/catalogue';
import { type EpisodeVariant, HEARD_LANGUAGE_CONFIDENCE, type Store, type Variant } from '@/core/store';
import { episodeLabel } from './seasons';

/** With the entry of its series in the same list, which playlists lack. */
type ListedEpisode = EpisodeVariant & { listing?: Variant };

/** All that can be played. */
export async function readEpisodeVariants({ vod }: Store, seriesId: string): Promise<ListedEpisode[]> {
  const canonicalKey = await vod.canonicalKey('series', seriesId);
  if (canonicalKey === null) return [];
  const [episodes, listings] = await Promise.all([
    vod.episodes(canonicalKey),
    vod.versions(canonicalKey, 'series'),
  ]);
  return episodes.map((episode) => {
    const listing = listings.find((series) => listOf(series) === listOf(episode));
    if (!listing) return episode;
    // A panel often tells how a series is heard by its category alone, which its episodes lack.
    const { language, languageConfidence } =
      episode.languageConfidence < listing.languageConfidence ? listing : episode;
    const audioVersion = episode.audioVersion ?? listedVersionOf(listing);
    return { ...episode, language, languageConfidence, audioVersion, listing };
  });
}

/**
 * Those to offer. An English list is often weeks ahead of the French one: while other languages are hidden, what it
 * alone has is left out. Whole lists are judged, as a single file of a French one may lack the French sound.
 */
export async function readOfferedEpisodes(store: Store, seriesId: string): Promise<ListedEpisode[]> {
  const [episodes, { hideOtherLanguages, preferredLanguages }] = await Promise.all([
    readEpisodeVariants(store, seriesId),
    store.kv.preferences(),
  ]);
  if (!hideOtherLanguages) return episodes;
  const isForeign = (list: readonly ListedEpisode[]) =>
    list.every((episode) => isKnownForeign(episode.listing ?? episode, preferredLanguages)) &&
    isListedForeign(list, preferredLanguages);
  const suiting = [...groupBy(episodes, listOf).values()].filter((list) => !isForeign(list)).flat();
  const offered = new Set(suiting.map(episodeLabel));
  return offered.size > 0 ? episodes.filter((episode) => offered.has(episodeLabel(episode))) : episodes;
}

/**
 * Whether known foreign episodes are listed as such: what was only heard of some files tells nothing of the others in a
 * playlist's group. A language that is less sure than sound was read; else the name and group of one are read again.
 */
function isListedForeign(list: readonly ListedEpisode[], languages: readonly string[]): boolean {
  if (list.some((episode) => episode.listing || episode.languageConfidence < HEARD_LANGUAGE_CONFIDENCE))
    return true;
  const [first] = list;
  if (!first) return false;
  const { language, confidence } = normalizeEntry(rawEntryOf(first)).language;
  return isKnownForeign({ ...first, language, languageConfidence: confidence }, languages);
}

/** "NETFLIX [MULTI-SUB]" tells nothing of the sound. */
function listedVersionOf({ audioVersion }: Variant): AudioVersion | null {
  return audioVersion === 'MULTI' || audioVersion === 'VO' ? null : audioVersion;
}

/** What a source lists as one series. A playlist has only its groups. */
function listOf({ sourceId, meta, rawGroup }: Variant): string {
  return `${sourceId}:${meta?.seriesRef ?? rawGroup}`;
}
