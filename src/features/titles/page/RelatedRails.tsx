import type { VodKind } from '@/core/store';
import { NO_RELATED, type Poster } from '@/core/vod';
import { PosterRail } from '@/features/posters';
import type { People } from '@/features/titles/credits/people';
import { useScreenData } from '@/state';

type RelatedRailsProps = { kind: VodKind; id: string; people: People; similar: readonly Poster[] };

/** The saga, more by the same people, and the same genre. */
export function RelatedRails({ kind, id, people, similar }: RelatedRailsProps) {
  // The fiche may name people after the first result has come.
  const peopleKey = [...people.directors, ...people.cast].join('|');
  const { data, error } = useScreenData(({ vod }) => vod.related(kind, id), [kind, id], {
    reloadOn: [peopleKey],
  });
  const { saga, more } = data ?? NO_RELATED;

  return (
    <>
      {saga.length > 1 && (
        <PosterRail title="La saga" why="Dans l’ordre de sortie" items={saga} metaOf={sagaMetaOf(id)} />
      )}
      {more.map(({ title, items }) => (
        <PosterRail key={title} title={title} items={items} />
      ))}
      {/* Before the rails above it, it would be pushed down while it is being read. */}
      {(data || error) && <PosterRail title="Dans le même genre" items={similar} />}
    </>
  );
}

function sagaMetaOf(id: string) {
  return (poster: Poster) => (poster.id === id ? 'Cette fiche' : null);
}
