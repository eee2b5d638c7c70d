import { coveredGenres, matchFilm } from '@/core/interests';
import type { Interest, InterestKind, VodItem, VodKind } from '@/core/store';
import { workOf } from '@/core/vod';

export type EnvieTitle = {
  id: string;
  kind: VodKind;
  title: string;
  /** What ties it to the envie: its genre, its title or plot, or the names of its makers. */
  via: 'genre' | 'words' | 'credits';
};

export type TitleArrival = {
  interestId: string;
  label: string;
  kind: InterestKind;
  title: EnvieTitle;
};

/** A title that fits several envies arrives under the first. */
export function arrivalFor(envies: readonly Interest[], item: VodItem): TitleArrival | null {
  const { id, title } = workOf(item);
  for (const envie of envies) {
    const via = tieBetween(envie, item);
    if (via) {
      const { id: interestId, label, kind } = envie;
      return { interestId, label, kind, title: { id, kind: item.kind, title, via } };
    }
  }
  return null;
}

function tieBetween(envie: Interest, item: VodItem): EnvieTitle['via'] | null {
  const { title, plot, genres, credits, directors = [], cast = [] } = workOf(item);
  if (envie.kind === 'genre') return coveredGenres(envie, genres).length > 0 ? 'genre' : null;
  const isNamedIn = (...texts: (string | null)[]) =>
    texts.some((text) => text && matchFilm(envie, { title: text, genres: [] }));
  if (matchFilm(envie, { title, plot, genres }) || isNamedIn(...genres)) return 'words';
  return isNamedIn(credits, ...directors, ...cast) ? 'credits' : null;
}
