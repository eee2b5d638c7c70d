/*
 * Draws a rail of poster cards that share one width, worked out from the screen's. Taglines are
 * looked up for the whole rail at once, and each card then finds its own under the key that also
 * identifies it in the list.
 */
import type { ReactNode } from 'react';
import type { Poster } from '@/core/vod';
import { fluid, RailSection, useScreenLayout } from '@/ui';
import { PosterCard } from './PosterCard';
import { taglineKey } from './taglines';
import { useTaglines } from './useTaglines';

const POSTER_RAIL_GAP = 16;
/**
 * One shared array, so that a rail without taglines passes the hook the same reference on each
 * render.
 */
const NO_WORKS: readonly Poster[] = [];

type PosterRailProps = {
  title: string;
  why?: string;
  items: readonly Poster[];
  more?: ReactNode;
  /** Replaces a poster's own meta line, where it gives one. */
  metaOf?: (poster: Poster) => string | null | undefined;
  taglines?: boolean;
};

export function PosterRail({ title, why, items, more, metaOf, taglines = false }: PosterRailProps) {
  const width = fluid.posterWidth(useScreenLayout().width);
  // Hooks can't be called conditionally, so switching taglines off means looking up an empty list.
  const lines = useTaglines(taglines ? items : NO_WORKS);

  return (
    <RailSection
      title={title}
      why={why}
      more={more}
      data={items}
      keyExtractor={taglineKey}
      itemWidth={width}
      gap={POSTER_RAIL_GAP}
      snap={false}
      renderItem={({ item }) => (
        <PosterCard
          item={item}
          width={width}
          meta={metaOf?.(item) || undefined}
          tagline={lines.get(taglineKey(item))}
        />
      )}
    />
  );
}
