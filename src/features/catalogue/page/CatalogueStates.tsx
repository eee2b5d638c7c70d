/*
 * Draws what stands in for the posters: placeholders while they load, an explanation when filters
 * match nothing, and another when the catalogue itself is empty. The texts come from the copy
 * functions, so these components add only the icon and the way out.
 */
import { StyleSheet, View } from 'react-native';
import { ALL_TITLES, emptyFilterCopy } from '@/features/catalogue/filter/catalogue-filter';
import { POSTER_GRID_GAP, posterHeight, usePosterColumns } from '@/features/posters';
import { navigate } from '@/state';
import { Button, type IconName, radius, Skeleton, StateBlock, shape, space, useScreenLayout } from '@/ui';
import type { EmptyCatalogue } from './catalogue-copy';
import type { Catalogue } from './useCatalogue';

const PLACEHOLDERS = [0, 1, 2, 3];

export function PosterSkeletons() {
  const { pad } = useScreenLayout();
  // Rounded down so that the placeholders can't outgrow their columns: a cell of 110.6 gives 110,
  // with a title bar of 77.
  const cell = Math.floor(usePosterColumns().cell);
  return (
    <View role="progressbar" aria-label="Chargement" style={[styles.skeletons, { paddingHorizontal: pad }]}>
      {PLACEHOLDERS.map((place) => (
        <View key={place} style={styles.skeleton}>
          <Skeleton width={cell} height={posterHeight(cell)} rounded={shape.thumb} />
          <Skeleton width={cell * 0.7} height={12} rounded={radius.xs} />
        </View>
      ))}
    </View>
  );
}

export function NoMatch({ catalogue: { kind, filters } }: { catalogue: Catalogue }) {
  const kindIcon = kind === 'movie' ? 'film' : 'series';
  // Reads the effective filter, so the text names the search that was loaded and not the one being
  // typed. "Tout" is offered for a genre without a language. It keeps the search, so "mer" in
  // Drame becomes "mer" in every genre.
  const { effective, change } = filters;
  return (
    <StateBlock
      icon={effective.query ? 'search' : kindIcon}
      {...emptyFilterCopy(kind, effective)}
      actions={
        effective.genre &&
        !effective.language && <Button label="Tout" variant="line" onPress={() => change(ALL_TITLES)} />
      }
    />
  );
}

/**
 * The copy brings its own action and route, so the button always matches the text above it.
 */
export function NoCatalogue({ icon, copy }: { icon: IconName; copy: EmptyCatalogue }) {
  return (
    <StateBlock
      icon={icon}
      title={copy.title}
      text={copy.text}
      actions={<Button label={copy.action} variant="line" onPress={() => navigate(copy.route)} />}
    />
  );
}

const styles = StyleSheet.create({
  skeletons: { flexDirection: 'row', flexWrap: 'wrap', gap: POSTER_GRID_GAP, paddingTop: space.s2 },
  skeleton: { gap: space.s2 },
});
