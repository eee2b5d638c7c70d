/*
 * Shows one rail of films at a time, chosen by a chip. Only the chip's id is kept as state; the
 * chip, its rail and the link to the full list are worked out again from the current rails at each
 * render.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { PosterRail } from '@/features/posters';
import { navigate } from '@/state';
import { Chip, ChipRow, SeeMore, space, useScreenLayout } from '@/ui';
import { shelfChips, TRENDING } from './shelf-chips';
import type { Shelf } from './useShelf';

/** One rail of films under a row of chips: the best-rated ones, or the newest of a genre. */
export function CategoryShelf({ rails, bestRated }: Shelf) {
  const { pad } = useScreenLayout();
  const [selectedId, setSelectedId] = useState(TRENDING.id);
  if (rails.length === 0 && bestRated.length === 0) return null;

  const chips = shelfChips(rails);
  // A genre can leave the rails while its chip is selected; the shelf then goes back to the
  // trending films.
  const selected = chips.find(({ id }) => id === selectedId) ?? TRENDING;
  const genreRail = rails.find(({ genre }) => genre === selected.genre);
  // The genre is encoded because it goes into a query, where a space or an "&" would break it.
  const narrowing = genreRail ? `genre=${encodeURIComponent(genreRail.genre)}` : 'sort=rating';

  return (
    <View style={{ marginTop: space.s4 }}>
      <ChipRow pad={pad}>
        {chips.map(({ id, genre: _, ...look }) => (
          <Chip key={id} {...look} selected={id === selected.id} onPress={() => setSelectedId(id)} />
        ))}
      </ChipRow>
      <PosterRail
        // Each chip's rail starts at its first film.
        key={selected.id}
        title={genreRail ? `À voir en ${selected.label}` : selected.label}
        why={genreRail ? undefined : 'les mieux notés de vos sources'}
        items={genreRail?.items ?? bestRated}
        more={<SeeMore onPress={() => navigate(`/movies?${narrowing}`)} />}
      />
    </View>
  );
}
