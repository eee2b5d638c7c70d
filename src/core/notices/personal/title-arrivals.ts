import { uniqueBy } from '@/core/base';
import type { InterestKind, VodKind } from '@/core/store';
import type { Diff, KnownMemory } from './known-memory';

const KNOWN_TITLES_PER_ENVIE = 400;

export type EnvieTitle = {
  id: string;
  kind: VodKind;
  title: string;
  /** What ties it to the envie: its genre, its title or plot, or the names of its makers. */
  via: 'genre' | 'words' | 'credits';
};

type Envie = { interestId: string; label: string; kind: InterestKind };

export type EnvieTitles = Envie & {
  adult: boolean;
  titles: EnvieTitle[];
  /**
   * Every title found, also those that are watched or don't really fit. Unless remembered, they would be
   * news once the history is cleared or their plot is known.
   */
  listedIds: string[];
};

export type TitleArrival = Envie & { title: EnvieTitle };

/** An envie seen for the first time is only recorded. A title that fits several arrives under the first. */
export function diffArrivals(memory: KnownMemory, envies: readonly EnvieTitles[]): Diff<TitleArrival> {
  const known = new Map(memory);
  const found: TitleArrival[] = [];
  for (const { adult, titles, listedIds, ...envie } of envies) {
    if (adult) continue;
    const before = known.get(envie.interestId);
    const added = before ? titles.filter(({ id }) => !before.includes(id)) : [];
    found.push(...added.map((title) => ({ ...envie, title })));
    const ids = new Set([...listedIds, ...(before ?? [])]);
    known.set(envie.interestId, [...ids].slice(0, KNOWN_TITLES_PER_ENVIE));
  }
  return { found: uniqueBy(found, ({ title }) => title.id), known };
}
