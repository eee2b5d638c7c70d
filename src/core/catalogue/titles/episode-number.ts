import { trimCharacters } from '@/core/base';
import { tidySpaces } from '@/core/catalogue/names/characters';

export type EpisodeNumber = { season: number; episode: number; seriesTitle: string };

/** Each captures the season, then the episode. */
const NOTATIONS = [
  // S01E02, s1 e2, Season 1 Ep. 3
  /\b(?:S|Saison|Season)\s?(\d{1,2})\s?[. -]?\s?[EÉ](?:p|pisode)?\.?\s?(\d{1,4})\b/i,
  // Staffel 2 Folge 7, Saison 3, Épisode 2
  /\b(?:Season|Saison|Staffel|Temporada)\s*(\d{1,2})\W{0,3}(?:[EÉ]pisode|Episodio|Folge|Ep\.?|É)\s*(\d{1,4})\b/i,
  // 1x05
  /\b(\d{1,2})x(\d{2,3})\b/i,
  // Épisode 12, of the first season
  /(?<!\w)()(?:[EÉ]pisode|Ep\.?)\s*(\d{1,4})\b/i,
];

const UNDERSCORES = /_/g;
const DOTS = /\.+/g;

export function parseEpisode(name: string): EpisodeNumber | null {
  const text = name.replace(UNDERSCORES, ' ');
  for (const notation of NOTATIONS) {
    const match = notation.exec(text);
    if (!match || Number(match[2]) < 1) continue;
    const before = tidySpaces(text.slice(0, match.index).replace(DOTS, ' '));
    return {
      season: match[1] ? Number(match[1]) : 1,
      episode: Number(match[2]),
      seriesTitle: trimCharacters(before, ' -–—:|)]', ' -–—:|(['),
    };
  }
  return null;
}
