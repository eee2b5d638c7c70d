import { compareFrench } from '@/core/base';
import { languagePosition } from '@/core/library/language-preference';
import type { Channel } from '@/core/store';

const GOOD_RELIABILITY = 0.8;

/** By channel id, the share of starts that succeeded; null or absent when never tried. */
export type Reliability = ReadonlyMap<string, number | null>;

/** The channel to watch a match on comes first. */
export function rankMatchChannels<T extends Pick<Channel, 'id' | 'name' | 'language' | 'popularity'>>(
  channels: readonly T[],
  reliability: Reliability,
  preferredLanguages: readonly string[],
): T[] {
  const neverStarted = ({ id }: T) => Number(reliability.get(id) === 0);
  const position = ({ language }: T) => languagePosition(language, preferredLanguages);
  const doubt = ({ id }: T) => reliabilityClass(reliability.get(id) ?? null);
  return [...channels].sort(
    (a, b) =>
      neverStarted(a) - neverStarted(b) ||
      position(a) - position(b) ||
      doubt(a) - doubt(b) ||
      a.popularity - b.popularity ||
      compareFrench(a.name, b.name),
  );
}

/** An untried channel is a better bet than one that often fails. */
function reliabilityClass(share: number | null): number {
  if (share === null) return 1;
  return share >= GOOD_RELIABILITY ? 0 : 2;
}
