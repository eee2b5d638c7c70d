/*
 * Turns the answer to a series info request into episode entries. Seasons are flattened into one
 * list, and each usable episode gets a key, a locator and a uniform name such as "Dark S1E2". The
 * panel's own title is stripped of the series name and episode mark, and what remains is kept as
 * an extra when it says more than a number.
 */
import { fold, isRecord, trimCharacters } from '@/core/base';
import type { RawEntry } from '@/core/sources/snapshot';
import { episodeLocator } from './addresses';
import { type AnswerObject, numberOf, objectAt, presentValues, textOf } from './answer-values';
import { episodeAudioOf } from './audio-probe';
import { xtreamEpisodeKey } from './keys';

type PanelSeries = { baseUrl: string; id: number; name: string };

const EPISODE_MARK = /\bS\d{1,4} ?E\d{1,4}\b/i;
const YEAR_IN_BRACKETS = /\((?:19|20)\d\d\)/;
const OUTER_SEPARATORS = ' -–:|';
const MERE_NUMBER = /^[eé]pisode *\d*$/i;

/** The episodes of a series info response. */
export function episodeEntriesOf(answer: unknown, series: PanelSeries): RawEntry[] {
  const seasons = isRecord(answer) ? answer.episodes : null;
  // A list of seasons passes here just like an object keyed by season, and `Object.values` reads
  // both.
  if (typeof seasons !== 'object' || seasons === null) return [];
  return Object.values(seasons)
    .flatMap((season: unknown) => (Array.isArray(season) ? season.filter(isRecord) : []))
    .flatMap((episode) => episodeEntryOf(episode, series) ?? []);
}

function episodeEntryOf(episode: AnswerObject, series: PanelSeries): RawEntry | null {
  const id = numberOf(episode.id);
  const season = numberOf(episode.season);
  const number = numberOf(episode.episode_num);
  // Key, locator and name are built from these numbers, so an episode lacking one of them is left
  // out.
  if (id === null || season === null || number === null) return null;
  const info = objectAt(episode, 'info') ?? {};
  const title = textOf(episode.title);
  const audio = episodeAudioOf(info);
  return {
    key: xtreamEpisodeKey(id),
    kind: 'series-episode',
    name: `${series.name} S${season}E${number}`,
    group: null,
    locator: episodeLocator(series.baseUrl, id, episode.container_extension),
    logoUrl: textOf(info.movie_image),
    tvgId: null,
    tvgName: title,
    language: null,
    country: null,
    channelNumber: null,
    extra: presentValues({
      series_id: series.id,
      episode_title: title && ownTitleOf(title, series.name),
      plot: info.plot,
      duration_secs: info.duration_secs,
      added: episode.added,
      audio_language: audio?.language,
      audio_weight: audio?.weight,
    }),
  };
}

function ownTitleOf(title: string, seriesName: string): string | null {
  // The series is often spelled in another way here: "Dark (2017)" has the episode "Dark - S01E02 - Mensonges".
  const heading = title.slice(0, Math.max(0, title.search(EPISODE_MARK)));
  // The heading must be found within the series name, not the reverse: "Dark" is part of "Dark
  // (2017)". Without an episode mark the heading is empty and the title is kept, less an exact
  // series name.
  const namesSeries = holdsWords(seriesName, heading.replace(YEAR_IN_BRACKETS, ''));
  const text = namesSeries ? title.slice(heading.length) : title.replace(seriesName, '');
  const rest = trimCharacters(text.replace(EPISODE_MARK, ''), OUTER_SEPARATORS).trim();
  // "Épisode 3" gives null. An empty rest is returned as it is, and `presentValues` then drops it.
  return MERE_NUMBER.test(rest) ? null : rest;
}

function holdsWords(text: string, words: string): boolean {
  // The spaces around both texts let whole words match alone: "Dark" is not found in "Darkness".
  return ` ${fold(text)} `.includes(` ${fold(words)} `);
}
