import { compareFrench } from '@/core/base';
import { personKey } from '@/core/catalogue';
import type { Store, VodFilter, VodItem } from '@/core/store';
import { type Poster, postersOf } from '@/core/vod/poster';
import { VOD_KINDS, workOf } from '@/core/vod/work';

/** The most works read of each kind. */
const PERSON_LIMIT = 200;
const MIN_KEY_LENGTH = 2;

/** Both lists have the newest work first. */
export type PersonView = { name: string; directed: Poster[]; acted: Poster[] };

/** `name` is the spelling of the first credit found. */
type Credits = { name: string | null; directed: VodItem[]; acted: VodItem[] };

export async function personView(store: Store, filter: VodFilter, name: string): Promise<PersonView> {
  const credits = await readCredits(store, filter, name);
  return {
    name: credits.name ?? name.trim(),
    directed: postersOf(credits.directed),
    acted: postersOf(credits.acted),
  };
}

export async function readCredits({ vod }: Store, filter: VodFilter, name: string): Promise<Credits> {
  const credits: Credits = { name: null, directed: [], acted: [] };
  const key = personKey(name);
  if (key.length < MIN_KEY_LENGTH) return credits;

  // The search text also holds titles and longer names, so what it finds is checked against the credits.
  const lists = await Promise.all(
    VOD_KINDS.map((kind) =>
      vod.list(kind, filter, { terms: [key], wholeWords: true, sort: 'year', limit: PERSON_LIMIT }),
    ),
  );
  const isThePerson = (credited: string) => personKey(credited) === key;
  for (const item of lists.flat()) {
    const { directors, cast } = workOf(item);
    const asDirector = directors?.find(isThePerson);
    const asActor = cast?.find(isThePerson);
    if (asDirector) credits.directed.push(item);
    if (asActor) credits.acted.push(item);
    credits.name ??= asDirector ?? asActor ?? null;
  }
  credits.directed.sort(newestFirst);
  credits.acted.sort(newestFirst);
  return credits;
}

export function newestFirst(a: VodItem, b: VodItem): number {
  const [first, second] = [workOf(a), workOf(b)];
  return (second.year ?? 0) - (first.year ?? 0) || compareFrench(first.title, second.title);
}
