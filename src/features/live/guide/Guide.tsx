/*
 * Brings together what the TV guide needs, the time axis, the programme cache and the paged
 * channels, and hands it to `GuideBox` to draw. The bar above the box shows the present and
 * scrolls back to it through the same axis. When there are no channels and none are loading, a
 * failure or an empty state replaces the whole guide, bar included.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import type { GuideFilter } from '@/core/library';
import { NoFavorites } from '@/features/live/LiveStates';
import {
  Button,
  colors,
  fonts,
  hhmm,
  LoadFailure,
  StateBlock,
  space,
  T,
  Text,
  useReducedMotion,
  useScreenLayout,
} from '@/ui';
import { GuideBox } from './GuideBox';
import { dayPart } from './guide-copy';
import { useGuideChannels, useProgramCache } from './useGuideData';
import { type Scroller, useTimeAxis } from './useTimeAxis';

type GuideProps = { filter: GuideFilter; languages: readonly string[]; now: number };

export function Guide({ filter, languages, now }: GuideProps) {
  const { pad } = useScreenLayout();
  const isReduced = useReducedMotion();
  // Shared by two owners: the axis scrolls through it, and `GuideBox` attaches it to the timeline
  // that it mounts.
  const scroller = useRef<Scroller>(null);
  const axis = useTimeAxis(scroller, now);
  // The cache is made for the axis's range, so the axis has to come first.
  const cache = useProgramCache(axis.range);
  const { listKey, channels } = useGuideChannels(filter, languages);

  // An empty list that is still loading goes on to `GuideBox`, which has its own spinner. A
  // failure counts only without items: when a later page fails, the channels already loaded stay
  // on screen.
  if (channels.items.length === 0 && !channels.loading) {
    if (channels.failed) {
      return (
        <LoadFailure
          title="Le guide n’a pas pu s’afficher"
          text="La lecture de la bibliothèque a échoué. Réessayez dans un instant."
          onRetry={() => channels.retry()}
        />
      );
    }
    if (filter === 'favorites') return <NoFavorites />;
    return <StateBlock icon="guide" title="Aucune chaîne à afficher" text="Changez de catégorie." />;
  }

  return (
    <View style={{ paddingHorizontal: pad }}>
      <View style={styles.bar}>
        <T variant="ui" numberOfLines={1} style={styles.moment}>
          {`${dayPart(now)} · `}
          <Text style={styles.clock}>{hhmm(now)}</Text>
        </T>
        <Button
          small
          variant="line"
          icon="clock"
          label="Revenir à maintenant"
          onPress={() => axis.goToNow(!isReduced)}
        />
      </View>
      <GuideBox
        listKey={listKey}
        channels={channels}
        cache={cache}
        axis={axis}
        scroller={scroller}
        now={now}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.s2,
    marginBottom: space.s3,
  },
  moment: { flexShrink: 1, fontSize: 13.5 },
  clock: { fontFamily: fonts.mono, fontSize: 13, fontWeight: '400', color: colors.muted },
});
