import { useState } from 'react';
import { View } from 'react-native';
import { PosterRail } from '@/features/posters';
import { navigate, useScreenData } from '@/state';
import { Chip, ChipRow, SeeMore, space, useScreenLayout, useStable } from '@/ui';
import { SHELF_GENRES, shelfChips, TRENDING } from './shelf-chips';

const RAIL_FILMS = 18;

/** One rail of films under a row of chips: the best-rated ones, or the newest of a genre. */
export function CategoryShelf() {
  const { pad } = useScreenLayout();
  const [selectedId, setSelectedId] = useState(TRENDING.id);
  const byGenre = useScreenData(({ vod }) => vod.genreRails('movie', SHELF_GENRES, RAIL_FILMS), []);
  const byRating = useScreenData(({ vod }) => vod.list('movie', { sort: 'rating', limit: RAIL_FILMS }), []);
  const rails = useStable(byGenre.data) ?? [];
  const bestRated = useStable(byRating.data) ?? [];
  if (rails.length === 0 && bestRated.length === 0) return null;

  const chips = shelfChips(rails);
  const selected = chips.find(({ id }) => id === selectedId) ?? TRENDING;
  const genreRail = rails.find(({ genre }) => genre === selected.genre);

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
        more={<SeeMore onPress={() => navigate('/movies?sort=rating')} />}
      />
    </View>
  );
}
