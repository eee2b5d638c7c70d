/*
 * Shows import counts as a line of equal tiles with one shared font size. The line's width is
 * known only after layout, so the first render uses a tiny size and the layout callback triggers a
 * second one with the real size.
 */
import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { CountUp, cappedSize, colors, fonts, formatCount, glass, shape, T } from '@/ui';
import type { Figure } from './import-report';

const GAP = 10;
const PADDING = 12;
const MAX_FONT_SIZE = 44;
const CHARACTER_WIDTH_EM = 0.6;

/** Tiles of one width on one line. Their figures share the largest size at which the longest fits. */
export function Figures({ figures }: { figures: Figure[] }) {
  const [lineWidth, setLineWidth] = useState(0);
  const { fontScale } = useWindowDimensions();
  // Stands after the hooks, which must run on every render, and before the sums, which would
  // divide by zero on an empty list.
  if (figures.length === 0) return null;

  // Text width inside one tile, after gaps and padding. Three tiles on a 320-wide line leave 330 /
  // 3 − 10 − 24 = 76.
  const room = (lineWidth + GAP) / figures.length - GAP - 2 * PADDING;
  const characters = Math.max(...figures.map(({ value }) => formatCount(value).length));
  const widthEm = characters * cappedSize(CHARACTER_WIDTH_EM, fontScale);
  // With 76 of room and a longest figure 3.6 em wide, 76 / 3.6 rounds down to 21. Before layout
  // the room is negative, hence the 1.
  const fontSize = room > 0 ? Math.min(MAX_FONT_SIZE, Math.floor(room / widthEm)) : 1;
  return (
    <View style={styles.figures} onLayout={({ nativeEvent }) => setLineWidth(nativeEvent.layout.width)}>
      {figures.map(({ label, value }) => (
        <View key={label} accessible style={styles.figure}>
          <CountUp
            value={value}
            style={[styles.value, { fontSize, lineHeight: Math.round(fontSize * 1.18) }]}
          />
          <T variant="meta" muted>
            {label}
          </T>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', gap: GAP },
  figure: {
    flex: 1,
    padding: PADDING,
    borderRadius: shape.card,
    borderWidth: 1,
    borderColor: glass.thin.border,
    backgroundColor: colors.fgSoft,
  },
  value: { fontFamily: fonts.display, color: colors.fg },
});
