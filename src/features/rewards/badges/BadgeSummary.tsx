/*
 * Sums up the badges in a panel: how many are unlocked, a gauge with one notch per badge, then the
 * optional ads line and the streak of days. Everything is derived from the props at each render,
 * and a badge counts as unlocked from level 1.
 */
import { StyleSheet, View } from 'react-native';
import { counted } from '@/core/base';
import type { BadgeStatus } from '@/core/rewards';
import { CountUp, colors, displayBold, gradient, semantic, shape, space, stage, Text } from '@/ui';
import { levelColor } from './level-color';

/**
 * An undefined `adsLine` or a `streak` of 0 simply leaves its line out.
 */
type BadgeSummaryProps = { badges: readonly BadgeStatus[]; adsLine: string | undefined; streak: number };

export function BadgeSummary({ badges, adsLine, streak }: BadgeSummaryProps) {
  const unlocked = badges.filter(({ level }) => level > 0).length;
  // Sorting works in place, so it is done on a copy to leave the caller's list alone. Levels 0, 3,
  // 1 become 3, 1, 0, which fills the gauge from the left, and badges of equal level keep their
  // order.
  const bestFirst = [...badges].sort((a, b) => b.level - a.level);

  return (
    <View
      accessible
      role="group"
      aria-label={`${unlocked} badges débloqués sur ${badges.length}`}
      style={styles.summary}
    >
      <View style={styles.count}>
        <CountUp value={unlocked} style={styles.unlocked} />
        <Text style={styles.total}>{` / ${badges.length}`}</Text>
        <Text style={styles.caption}>badges débloqués</Text>
      </View>
      <View style={styles.gauge}>
        {bestFirst.map(({ id, level }) => (
          <View key={id} style={[styles.notch, level > 0 && { backgroundColor: levelColor(level) }]} />
        ))}
      </View>
      {adsLine !== undefined && <Text style={styles.line}>{adsLine}</Text>}
      {streak > 0 && (
        <Text style={[styles.line, styles.streak]}>{`${counted(streak, 'jour')} d’affilée`}</Text>
      )}
    </View>
  );
}

/**
 * Each notch has `flex: 1`, so they share the width equally however many badges there are. A
 * locked one keeps the soft colour given here.
 */
const styles = StyleSheet.create({
  summary: {
    gap: 6,
    paddingTop: space.s3,
    paddingBottom: 18,
    paddingHorizontal: 20,
    borderRadius: shape.panel,
    borderWidth: 1,
    borderColor: stage.border,
    backgroundColor: colors.surface,
    ...gradient('linear-gradient(125deg, #2B1A5E 0%, #10275C 55%, #0F1A2B 100%)'),
  },
  count: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline' },
  unlocked: { ...displayBold, fontSize: 52, lineHeight: 64, color: colors.fg },
  total: { ...displayBold, fontSize: 24, color: '#FFFFFF99' },
  caption: { marginLeft: space.s3, fontSize: 16, fontWeight: '600', color: colors.fg },
  gauge: { flexDirection: 'row', gap: space.s1, marginBottom: space.s2 },
  notch: { flex: 1, height: 6, borderRadius: 3, backgroundColor: colors.fgSoft2 },
  line: { fontSize: 13.5, lineHeight: 19, color: '#FFFFFFBD' },
  streak: { fontWeight: '700', color: semantic.warn },
});
