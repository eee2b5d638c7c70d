import { goodCopyKey } from './moved-items';

/** A film of the library. `isShown` is 0 where it is hidden for its language. */
export type TitleFilm = { key: string; isShown: 0 | 1 };

/**
 * The film that gets what the user did with one that no source has any more. `films` are those of the same title.
 * - From a copy filmed in the cinema, all goes to the good one, which often comes as an entry of its own.
 * - Else it goes to the title's only film, if just one of the two has a year: another provider may tell it or not. For
 *   an undated cinema copy, a dated film may be an old one, so nothing goes.
 *
 * What went to a hidden film would stay in another language, also once a source brings the former film back.
 */
export function heirOf(leftKey: string, films: readonly TitleFilm[]): string | null {
  const goodKey = goodCopyKey(leftKey);
  const isUndatedCopy = goodKey !== leftKey && !hasYear(goodKey);
  const goodCopy = films.find(({ key }) => key === goodKey);
  if (!goodCopy && (films.length > 1 || isUndatedCopy)) return null;
  const heir = goodCopy ?? films.find(({ key }) => hasYear(key) !== hasYear(goodKey));
  return heir?.isShown ? heir.key : null;
}

/** "mv:dune", of "mv:dune:2021" as of "mv:dune2021hdts". */
export function titleOf(key: string): string {
  return goodCopyKey(key).split(':', 2).join(':');
}

function hasYear(key: string): boolean {
  return key.split(':').length > 2;
}
