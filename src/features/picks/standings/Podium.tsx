/*
 * Draws the first three ranks as columns that rise on a spring, with the winner in the middle.
 * Podium picks and orders the players; each Pillar animates itself from its rank alone. Tied
 * players share a height and a start time, so there can be more or fewer than three columns.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withDelay, withSpring } from 'react-native-reanimated';
import { medalOf, type RankedPlayer } from '@/core/picks';
import { rankLabel } from '@/features/picks/picks-copy';
import { colors, radius, semantic, space, T, tabular, useMotion } from '@/ui';

/**
 * Indexed by rank minus one. Its length also decides which ranks stand on the podium.
 */
const HEIGHTS = [132, 104, 84] as const;
/**
 * Ties could otherwise crowd the row: with ranks 1, 1, 3, 3, 3, 3 the last player is left out.
 */
const MAX_COLUMNS = 5;
const PLACES_LEFT_TO_RIGHT = [2, 1, 3];
const RISE = { damping: 14, stiffness: 120, mass: 1 };
const RISE_STAGGER_MS = 140;
// The texts above the tallest column.
const CAPTION_HEIGHT = 78;

export function Podium({ rows, meRef }: { rows: readonly RankedPlayer[]; meRef: string }) {
  // The cut keeps the first rows, so `rows` must arrive best rank first or a better player could
  // be dropped.
  const placed = rows.filter(({ rank }) => rank <= HEIGHTS.length).slice(0, MAX_COLUMNS);
  if (placed.length === 0) return null;
  // Ranks 1, 2, 3 become 2, 1, 3. After a tie for first, 1, 1, 3 has no second place and stays 1,
  // 1, 3, with no gap.
  const columns = PLACES_LEFT_TO_RIGHT.flatMap((place) => placed.filter(({ rank }) => rank === place));

  return (
    <View role="list" aria-label="Podium" style={styles.podium}>
      {columns.map((row) => (
        <Pillar key={row.ref} row={row} isMine={row.ref === meRef} />
      ))}
    </View>
  );
}

function Pillar({ row, isMine }: { row: RankedPlayer; isMine: boolean }) {
  const { reduced } = useMotion();
  // For rank 3 this is 2: a column of 84 that starts after 280 ms, while the winner's starts at
  // once.
  const order = row.rank - 1;
  const height = HEIGHTS[order] ?? 0;
  // With reduced motion the column begins at its full height and the effect below leaves it there.
  const rise = useSharedValue(reduced ? 1 : 0);
  useEffect(
    () => rise.set(reduced ? 1 : withDelay(order * RISE_STAGGER_MS, withSpring(1, RISE))),
    [rise, reduced, order],
  );
  // The spring is loose enough to pass 1 before it settles. The height may follow it for the
  // bounce, but opacity has to stop at 1.
  const rising = useAnimatedStyle(() => ({ height: height * rise.get(), opacity: Math.min(1, rise.get()) }));

  return (
    <View accessible role="listitem" aria-label={rankLabel(row)} style={styles.pillar}>
      <T style={styles.medal}>{medalOf(row.rank)}</T>
      <T variant="ui" numberOfLines={1} color={isMine ? colors.accent : colors.fg} style={styles.centred}>
        {row.nickname}
      </T>
      <T variant="smallMeta" muted style={[styles.centred, tabular]}>{`${row.points} pts`}</T>
      <Animated.View style={[styles.column, row.rank === 1 && styles.gold, isMine && styles.mine, rising]} />
    </View>
  );
}

const styles = StyleSheet.create({
  // It has its full height from the start, so that the list below doesn't move while the columns rise.
  podium: {
    minHeight: HEIGHTS[0] + CAPTION_HEIGHT,
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'center',
    gap: space.s2,
    borderBottomWidth: 1,
    borderBottomColor: colors.fgSoft2,
  },
  pillar: { flex: 1, minWidth: 0, maxWidth: 130 },
  medal: { fontSize: 26, lineHeight: 34, textAlign: 'center' },
  centred: { textAlign: 'center' },
  column: {
    marginTop: 6,
    borderWidth: 1,
    borderBottomWidth: 0,
    borderColor: colors.fgSoft2,
    borderTopLeftRadius: radius.md,
    borderTopRightRadius: radius.md,
    backgroundColor: colors.raised,
  },
  gold: { borderColor: semantic.warn, backgroundColor: `${semantic.warn}33` },
  mine: { borderColor: colors.accent },
});
