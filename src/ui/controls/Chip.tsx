/*
 * Draws pill-shaped chips and the two ways to lay them out: a sideways scrolling row and a
 * wrapping block. `ChipRow` hands its `reveal` down through `RevealContext`; a selected chip calls
 * it with its own layout, and the row scrolls if the chip is out of sight. A chip with no row
 * above it finds null there and reports nothing.
 */
import { type ComponentRef, createContext, type ReactNode, useContext, useRef } from 'react';
import { type LayoutRectangle, ScrollView, StyleSheet, View } from 'react-native';
import { haptic } from '@/ui/feedback/haptics';
import type { IconName } from '@/ui/icons/glyphs';
import { Icon } from '@/ui/icons/Icon';
import { useScreenLayout } from '@/ui/layout/ScreenLayout';
import { fonts } from '@/ui/text/fonts';
import { formatCount } from '@/ui/text/format';
import { Text } from '@/ui/text/Text';
import { colors, line } from '@/ui/tokens/colors';
import { radius } from '@/ui/tokens/metrics';
import { isActive, PressTarget } from './PressTarget';

export type ChipProps = {
  label: string;
  /**
   * Zero is shown and read out; only undefined hides it.
   */
  count?: number;
  note?: string;
  icon?: IconName;
  trailing?: IconName;
  /** With `wash`, gives the chip a colour of its own. */
  tint?: string;
  wash?: string;
  selected: boolean;
  onPress: () => void;
  onLongPress?: () => void;
  hint?: string;
  /** For a whole sentence, which takes a second line rather than be cut. */
  wraps?: boolean;
};

/**
 * Adds 4 above and below, so a chip 36 high can be touched over 44.
 */
const COMPACT_REACH = { top: 4, bottom: 4 };

/** Scrolls a chip into view in its row. */
const RevealContext = createContext<((chip: LayoutRectangle) => void) | null>(null);

/** Of a chip on one line. */
export function useChipHeight(): number {
  const { coarse, compact } = useScreenLayout();
  return coarse && !compact ? 40 : 36;
}

export function Chip({
  label,
  count,
  note,
  icon,
  trailing,
  tint,
  wash,
  selected,
  onPress,
  onLongPress,
  hint,
  wraps = false,
}: ChipProps) {
  const { compact } = useScreenLayout();
  const minHeight = useChipHeight();
  const reveal = useContext(RevealContext);
  // Both are needed: a tint without its wash leaves the chip in the plain colours.
  const isTinted = tint !== undefined && wash !== undefined;
  // A plain chip fills with `colors.fg` once selected, so its words switch to `colors.bg`; a
  // tinted one only takes its wash and keeps its words as they were.
  const color = selected && !isTinted ? colors.bg : colors.fg;

  // `selected` follows `active` in the style list, so a selected chip keeps its fill even while
  // `isActive` holds. A `minHeight` rather than a height lets a wrapping label grow to two lines.
  return (
    <PressTarget
      role="button"
      aria-label={[label, note, count].filter((part) => part !== undefined && part !== '').join(', ')}
      aria-selected={selected}
      accessibilityHint={hint}
      hitSlop={compact ? COMPACT_REACH : undefined}
      onPress={() => {
        haptic('select');
        onPress();
      }}
      onLongPress={onLongPress}
      // Its label turns bold, so a chip is laid out again whenever it becomes the selected one.
      onLayout={reveal ? ({ nativeEvent }) => selected && reveal(nativeEvent.layout) : undefined}
      style={(state) => [
        styles.chip,
        { minHeight },
        wraps && styles.wrapping,
        isActive(state) && styles.active,
        selected && (isTinted ? { backgroundColor: wash, borderColor: tint } : styles.selected),
      ]}
    >
      {icon && <Icon name={icon} size={isTinted ? 16 : 14} color={isTinted ? tint : color} />}
      <Text numberOfLines={wraps ? 2 : 1} style={[styles.label, selected && styles.selectedLabel, { color }]}>
        {label}
      </Text>
      {note ? <Text style={[styles.note, { color }]}>{note}</Text> : null}
      {count !== undefined && <Text style={[styles.count, { color }]}>{formatCount(count)}</Text>}
      {trailing && <Icon name={trailing} size={14} color={color} />}
    </PressTarget>
  );
}

/**
 * `pad` goes on the content and not on the row, so chips scroll through the margin up to the edge.
 * Chips have to sit directly in the row, since a layout's `x` counts from the parent and is
 * compared with the scroll offset.
 */
export function ChipRow({ pad, children }: { pad: number; children: ReactNode }) {
  // Taken as the row's own width, so the row is expected to span the layout.
  const { width: rowWidth } = useScreenLayout();
  const row = useRef<ComponentRef<typeof ScrollView>>(null);
  // A ref, so that scrolling doesn't render the row again.
  const offset = useRef(0);
  const reveal = ({ x, width }: LayoutRectangle) => {
    const isInSight = x >= offset.current && x + width <= offset.current + rowWidth;
    // Centres the chip: in a row of 400, a chip 100 wide at 500 scrolls to 500 - 150 = 350. Near
    // the start this would be negative, hence the 0.
    if (!isInSight) row.current?.scrollTo({ x: Math.max(0, x - (rowWidth - width) / 2), animated: false });
  };

  return (
    <ScrollView
      ref={row}
      horizontal
      scrollEventThrottle={64}
      onScroll={({ nativeEvent }) => {
        offset.current = nativeEvent.contentOffset.x;
      }}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={[styles.rowContent, { paddingHorizontal: pad }]}
    >
      <RevealContext value={reveal}>{children}</RevealContext>
    </ScrollView>
  );
}

/** Chips on as many lines as they need. With `choiceOf`, they are the answers to one question. */
export function ChipWrap({ choiceOf, children }: { choiceOf?: string; children: ReactNode }) {
  return (
    <View role={choiceOf ? 'radiogroup' : undefined} aria-label={choiceOf} style={styles.wrap}>
      {children}
    </View>
  );
}

/**
 * The row neither grows nor shrinks: a ScrollView does both by default, and would take up the free
 * height of a column.
 */
const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    maxWidth: '100%',
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: line.interactive,
    backgroundColor: 'rgba(255, 255, 255, 0.05)',
  },
  wrapping: { paddingVertical: 6, borderRadius: 20 },
  active: { backgroundColor: 'rgba(255, 255, 255, 0.12)' },
  selected: { backgroundColor: colors.fg, borderColor: colors.fg },
  label: { flexShrink: 1, fontSize: 13.5 },
  selectedLabel: { fontWeight: '600' },
  note: { flexShrink: 0, fontSize: 12, opacity: 0.7 },
  count: { fontSize: 11, fontFamily: fonts.mono, opacity: 0.7 },
  row: { flexGrow: 0, flexShrink: 0 },
  wrap: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  rowContent: { alignItems: 'center', gap: 8, paddingBottom: 2 },
});
