/*
 * Draws a numbered list of watch times, with a bar under each label. The order of `entries` is
 * kept as given: the place in the array gives the number, and the first entry gets the brighter
 * figure. That same entry sets the scale for every bar through `barPercent`, so callers must pass
 * the longest time first.
 */
import { StyleSheet, View } from 'react-native';
import { type RankedTotal, watchedLabel } from '@/core/rewards';
import { barPercent } from '@/features/wrapped/story-rules';
import { displayBold, gradient, percent, space, stage, Text, tabular } from '@/ui';
import { FAINT_WHITE, SOFT_WHITE } from './card-text';

export function Ranking({ entries }: { entries: readonly RankedTotal[] }) {
  // With 200 ms first and 50 ms second, the bars fill 100% and 25% of the track. `barPercent` sets
  // no upper limit, so a longer entry further down would ask for more than 100%. An empty list
  // gives 0 and draws no rows.
  const bestMs = entries[0]?.watchedMs ?? 0;
  return (
    <View style={styles.list}>
      {entries.map(({ key, label, watchedMs }, index) => (
        <View key={key} accessible style={styles.row}>
          <Text style={[styles.position, tabular, index === 0 && styles.first]}>{index + 1}</Text>
          <View style={styles.entry}>
            <View style={styles.words}>
              <Text numberOfLines={1} style={styles.label}>
                {label}
              </Text>
              <Text style={[styles.time, tabular]}>{watchedLabel(watchedMs)}</Text>
            </View>
            <View style={styles.track}>
              <View style={[styles.bar, { width: percent(barPercent(watchedMs, bestMs)) }]} />
            </View>
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { alignSelf: 'stretch', gap: space.s4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s3 },
  position: {
    minWidth: 20,
    ...displayBold,
    fontSize: 24,
    lineHeight: 30,
    color: FAINT_WHITE,
  },
  first: { color: stage.white },
  entry: { flex: 1, gap: 6 },
  words: { flexDirection: 'row', alignItems: 'baseline', gap: space.s3 },
  label: { flex: 1, fontSize: 16, lineHeight: 21, fontWeight: '600', color: stage.white },
  time: { fontSize: 13.5, color: SOFT_WHITE },
  track: { height: 6, borderRadius: 3, backgroundColor: '#FFFFFF1F' },
  bar: { height: 6, borderRadius: 3, ...gradient('linear-gradient(90deg, #2DD4BF 0%, #CCFBF1 100%)') },
});
