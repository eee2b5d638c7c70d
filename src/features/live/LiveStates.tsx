/*
 * Decides what takes the place of the channels when there are none to show: skeletons during a
 * load, a retry after a failure, or a text that explains the empty list. The two deciding
 * components go through their checks in order, and the first that fits wins. Neither looks at the
 * items themselves, so the caller must render them only when it has nothing to show.
 */
import { StyleSheet, View } from 'react-native';
import type { DecoratedChannel, GuideFilter } from '@/core/library';
import type { PagedData } from '@/state';
import {
  type AsyncState,
  ChannelCardSkeleton,
  LoadFailure,
  railCardWidth,
  rhythm,
  StateBlock,
  space,
  useScreenLayout,
} from '@/ui';
import type { LiveHeaderData } from './live-header';
import type { CategoryRail } from './useDiscover';

type EmptyRailsProps = {
  header: AsyncState<LiveHeaderData | null>;
  rails: AsyncState<CategoryRail[] | null>;
};

export function EmptyRails({ header, rails }: EmptyRailsProps) {
  // An error in either source wins over the skeletons. The retry reloads both, even the one that
  // had succeeded.
  if (header.error || rails.error) {
    const retry = () => {
      header.reload();
      rails.reload();
    };
    return <ChannelsFailed onRetry={retry} />;
  }
  // The list is called empty only on evidence. A header count of 0 is enough while the rails still
  // load; otherwise the rails must have data and no load under way. Before the header arrives its
  // count is undefined, which is not 0, so the skeletons stay.
  const hasNone = header.data?.count === 0 || (rails.data && !rails.loading);
  if (!hasNone) return <CardSkeletons />;
  return (
    <StateBlock
      icon="live"
      title="Aucune chaîne dans vos langues"
      text="Les chaînes dans d’autres langues sont masquées. Vous pouvez en ajouter dans Réglages."
    />
  );
}

type EmptyGridProps = { grid: PagedData<DecoratedChannel>; category: GuideFilter; hasLanguages: boolean };

export function EmptyGrid({ grid, category, hasLanguages }: EmptyGridProps) {
  if (grid.loading) return <CardSkeletons />;
  if (grid.failed) return <ChannelsFailed onRetry={grid.retry} />;
  // Tested before the languages, so that empty favourites explain how to add one instead of
  // blaming the language choice.
  if (category === 'favorites') return <NoFavorites />;
  const text = hasLanguages
    ? 'Aucune chaîne dans les langues choisies. Choisissez Toutes les langues pour tout revoir.'
    : 'Cette catégorie est vide pour le moment.';
  return <StateBlock icon="live" title="Aucune chaîne ici" text={text} />;
}

export function NoFavorites() {
  return (
    <StateBlock
      icon="heart"
      title="Aucune chaîne favorite"
      text="Touchez le cœur sur une chaîne pendant la lecture pour la retrouver ici."
    />
  );
}

export function CardSkeletons() {
  const { width, compact, pad } = useScreenLayout();
  // The skeletons take the width of a channel card in a rail, and the row clips those that don't
  // fit.
  const cardWidth = railCardWidth('channel', width, compact);
  return (
    <View style={[styles.skeletons, { paddingHorizontal: pad }]}>
      <ChannelCardSkeleton width={cardWidth} />
      <ChannelCardSkeleton width={cardWidth} />
      <ChannelCardSkeleton width={cardWidth} />
    </View>
  );
}

function ChannelsFailed({ onRetry }: { onRetry: () => void }) {
  return <LoadFailure title="Les chaînes n’ont pas pu se charger" onRetry={onRetry} />;
}

const styles = StyleSheet.create({
  skeletons: { flexDirection: 'row', gap: rhythm.railGap, paddingTop: space.s2, overflow: 'hidden' },
});
