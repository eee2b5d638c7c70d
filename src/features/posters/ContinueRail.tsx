/*
 * Shows the titles to resume, either in a sideways rail with cards of fixed width or in wrapping
 * rows with cards fitted to the page. Both use the same card and the same key.
 */
import { StyleSheet, View } from 'react-native';
import type { ContinueWatchingItem } from '@/core/vod';
import { RailSection, useContentWidth, useScreenLayout } from '@/ui';
import { ContinueCard } from './ContinueCard';
import { resumeKey } from './resume-item';

const CARD_GAP = 14;
/**
 * Serves as the rail's item width and as the card's own, which must agree for the rail's layout to
 * match.
 */
const RAIL_CARD_WIDTH = 260;
const GRID_CARD_WIDTH = { min: 220, max: 320 };

type ContinueProps = { items: readonly ContinueWatchingItem[] };

export function ContinueRail({ items, title = 'Continuer à regarder' }: ContinueProps & { title?: string }) {
  return (
    <RailSection
      title={title}
      data={items}
      keyExtractor={resumeKey}
      itemWidth={RAIL_CARD_WIDTH}
      gap={CARD_GAP}
      snap={false}
      renderItem={({ item }) => <ContinueCard item={item} width={RAIL_CARD_WIDTH} />}
    />
  );
}

/** The same cards in wrapping rows, two abreast where the window allows, else one across the page. */
export function ResumeCards({ items }: ContinueProps) {
  const { pad } = useScreenLayout();
  const room = useContentWidth() - 2 * pad;
  // Rounding down keeps two cards and their gap within the row. A room of 500 gives two of 243;
  // 400 would give 193, below the minimum, so one card takes all 400; 700 would give 343, capped
  // at 320.
  const half = Math.floor((room - CARD_GAP) / 2);
  const cardWidth = half < GRID_CARD_WIDTH.min ? room : Math.min(half, GRID_CARD_WIDTH.max);
  return (
    <View style={[styles.rows, { paddingHorizontal: pad }]}>
      {items.map((item) => (
        <ContinueCard key={resumeKey(item)} item={item} width={cardWidth} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { flexDirection: 'row', flexWrap: 'wrap', gap: CARD_GAP },
});
