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

const LONE_SEASON = /\b(?:S|(?:Saison|Season) ?)(\d{1,2})\b/gi;
const UNDERSCORES = /_/g;
const DOTS = /\.+/g;

export function parseEpisode(name: string): EpisodeNumber | null {
  const text = name.replace(UNDERSCORES, ' ');
  const match = findNumber(text);
  if (!match) return null;
  const season = match[1] ? Number(match[1]) : 1;
  const before = tidySpaces(text.slice(0, match.index).replace(DOTS, ' '));
  const seriesTitle = trimTitle(beforeSeason(before, season)) || trimTitle(before);
  return { season, episode: Number(match[2]), seriesTitle };
}

/** "Friends S01E03 HD - The One with the Thumb" without the episode's own title. */
export function withoutEpisodeTitle(name: string): string {
  const text = name.replace(UNDERSCORES, ' ');
  const match = findNumber(text);
  const end = match ? text.indexOf(' - ', match.index + match[0].length) : -1;
  return end < 0 ? name : name.slice(0, end);
}

function findNumber(text: string): RegExpExecArray | null {
  for (const notation of NOTATIONS) {
    const match = notation.exec(text);
    if (match && Number(match[2]) >= 1) return match;
  }
  return null;
}

/** "GLOW S02 GLOW_esp S02 E10" names its season twice. Another season is part of the title: "Open Season 2 S01E01". */
function beforeSeason(text: string, season: number): string {
  for (const match of text.matchAll(LONE_SEASON)) {
    if (Number(match[1]) === season) return text.slice(0, match.index);
  }
  return text;
}

function trimTitle(text: string): string {
  return trimCharacters(text, ' -–—:|)]', ' -–—:|([');
}
