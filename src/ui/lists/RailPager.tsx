/*
 * Lays a previous and a next button over the two ends of a rail. It keeps no state: the metrics
 * decide which buttons show, and a press turns the same metrics into a target offset for onPage.
 */
import { StyleSheet, View } from 'react-native';
import { IconButton } from '@/ui/controls/IconButton';
import { type RailMetrics, railEdges, railPage } from './rail-paging';

type RailPagerProps = {
  label: string;
  metrics: RailMetrics;
  bottom: number;
  onPage: (offset: number) => void;
};

/** The buttons that turn a rail's pages for a pointer, which can't swipe. */
export function RailPager({ label, metrics, bottom, onPage }: RailPagerProps) {
  // Both are false when the content fits the viewport, and the layer is then empty.
  const { prev, next } = railEdges(metrics);
  return (
    <View style={[styles.pager, { bottom }]}>
      {prev && (
        <IconButton
          kind="stage"
          icon="left"
          label={`${label} : précédents`}
          onPress={() => onPage(railPage(metrics, -1))}
        />
      )}
      {next && (
        <IconButton
          kind="stage"
          icon="right"
          label={`${label} : suivants`}
          onPress={() => onPage(railPage(metrics, 1))}
          style={styles.next}
        />
      )}
    </View>
  );
}

/**
 * The layer covers the cards, so box-none lets presses between the buttons reach them. The
 * automatic margin holds the next button at the right even when there is no previous one.
 */
const styles = StyleSheet.create({
  pager: {
    position: 'absolute',
    top: 0,
    left: 8,
    right: 8,
    flexDirection: 'row',
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  next: { marginLeft: 'auto' },
});
