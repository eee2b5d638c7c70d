/*
 * Draws the week as a grid, one row per day and one cell per hour, each cell's opacity set by its
 * value relative to the busiest hour. A last row carries the hour labels. The whole grid is hidden
 * from screen readers.
 */
import { StyleSheet, View } from 'react-native';
import { DAY_NAMES, heatLevel } from '@/features/wrapped/story-rules';
import { colors, Text } from '@/ui';
import { FAINT_WHITE } from './card-text';

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);
/**
 * Each tick takes an equal share of the row, here 24 / 4 = 6 cells, so the ticks must be evenly
 * spaced and start at 0 to stand under their hours.
 */
const HOUR_TICKS = [0, 6, 12, 18];
/**
 * Indexed by the result of `heatLevel`, so the two must agree on the number of levels. The lowest
 * stays faintly visible, which keeps the grid's outline.
 */
const OPACITIES = [0.07, 0.3, 0.5, 0.75, 1];

/** The week, Monday first, hour by hour. */
export function Heatmap({ heatmap }: { heatmap: readonly (readonly number[])[] }) {
  // The 0 covers an empty heatmap, for which `Math.max` would give -Infinity. Missing days or
  // hours count as 0 below.
  const max = Math.max(0, ...heatmap.flat());
  return (
    <View aria-hidden style={styles.grid}>
      {DAY_NAMES.map((day, weekday) => (
        <View key={day} style={styles.row}>
          <Text allowFontScaling={false} style={[styles.label, styles.day]}>
            {day.charAt(0).toUpperCase()}
          </Text>
          {HOURS.map((hour) => (
            <View
              key={hour}
              style={[styles.cell, { opacity: OPACITIES[heatLevel(heatmap[weekday]?.[hour] ?? 0, max)] }]}
            />
          ))}
        </View>
      ))}
      <View style={styles.row}>
        <View style={styles.day} />
        {HOUR_TICKS.map((hour) => (
          <Text key={hour} allowFontScaling={false} style={[styles.label, styles.tick]}>{`${hour} h`}</Text>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { alignSelf: 'stretch', gap: 2 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 2 },
  label: { fontSize: 10, lineHeight: 11, fontWeight: '600', color: FAINT_WHITE },
  day: { width: 14 },
  cell: { flex: 1, aspectRatio: 1, borderRadius: 3, backgroundColor: colors.accent },
  tick: { flex: 1, marginTop: 6 },
});
