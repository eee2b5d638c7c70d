import type { RawEntry } from '@/core/sources';
import { parseEpisode } from './episode-number';
import { parseVodTitle, type VodTitle } from './vod-title';

export type SeriesName = Pick<RawEntry, 'kind' | 'name'>;

/** Reads the title and the year of a series in its own name or in that of an episode. Each title is parsed once. */
export function seriesNameReader(): (entry: SeriesName) => VodTitle {
  const titles = new Map<string, VodTitle>();
  return ({ kind, name }) => {
    const text = (kind === 'series-episode' && parseEpisode(name)?.seriesTitle) || name;
    const title = titles.get(text) ?? parseVodTitle(text);
    titles.set(text, title);
    return title;
  };
}

/** null when the name has none, as that of a whole series. */
export function seasonOf({ kind, name }: SeriesName): number | null {
  return kind === 'series-episode' ? (parseEpisode(name)?.season ?? null) : null;
}
