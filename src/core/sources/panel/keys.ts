/**
 * Makes the keys under which panel entries are stored and reads the ids back out of them. The
 * prefix tells the kinds apart, so making and reading must change together.
 */
export const xtreamLiveKey = (id: number) => `xt_live_${id}`;
export const xtreamMovieKey = (id: number) => `xt_movie_${id}`;
export const xtreamSeriesKey = (id: number) => `xt_series_${id}`;
export const xtreamEpisodeKey = (id: number) => `xt_ep_${id}`;

export const xtreamStreamIdOf = (key: string) => idIn(key, /^xt_live_(\d+)$/);
export const xtreamMovieIdOf = (key: string) => idIn(key, /^xt_movie_(\d+)$/);
export const xtreamSeriesIdOf = (key: string) => idIn(key, /^xt_series_(\d+)$/);

/** Whether a panel listed the entry itself, rather than its playlist. */
export const isXtreamEntry = (key: string) => key.startsWith('xt_');
export const isXtreamEpisode = (key: string) => key.startsWith('xt_ep_');

function idIn(key: string, pattern: RegExp): number | null {
  // The patterns are anchored at both ends: "xt_movie_5" yields 5 as a film, but null when read as
  // a live channel.
  const digits = pattern.exec(key)?.[1];
  return digits === undefined ? null : Number(digits);
}
