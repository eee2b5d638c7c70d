/*
 * Draws the match statistics as a list, with one entry for each bar that `statBars` derives from
 * the detail. An entry puts the two values on either side of the label, above a track divided
 * between the teams. `MatchStats` passes the whole detail down because `Stat` needs the team names
 * for its spoken label.
 */
import { StyleSheet, View } from 'react-native';
import type { BySide, Side } from '@/core/base';
import { type MatchDetail, type StatBar, statBars } from '@/core/sports';
import { colors, radius, space, Text, tabular } from '@/ui';

type MatchStatsProps = { detail: MatchDetail; barColors: BySide<string> };

/** A side at zero still shows a sliver. */
const MIN_SHARE = 0.02;

export function MatchStats({ detail, barColors }: MatchStatsProps) {
  return (
    <View role="list" style={styles.list}>
      {statBars(detail.stats).map((bar) => (
        <Stat key={bar.key} bar={bar} detail={detail} barColors={barColors} />
      ))}
    </View>
  );
}

function Stat({ bar, detail, barColors }: MatchStatsProps & { bar: StatBar }) {
  const { label, homeText, awayText, homeShare, leader } = bar;
  // The shares act as flex weights: a `homeShare` of 0.75 splits the track 3 to 1, and a share of
  // 1 leaves the other side at 0, which is raised to 0.02. With a null `leader` neither segment is
  // dimmed.
  const segment = (side: Side, share: number) => (
    <View
      style={[
        styles.segment,
        { flex: Math.max(share, MIN_SHARE), backgroundColor: barColors[side] },
        leader !== null && leader !== side && styles.trailing,
      ]}
    />
  );

  // Colour and position tell the teams apart on screen only, so the label names both.
  return (
    <View
      accessible
      role="listitem"
      aria-label={`${label} : ${detail.home.name} ${homeText}, ${detail.away.name} ${awayText}`}
      style={styles.stat}
    >
      <View style={styles.line}>
        <Text style={[styles.value, leader === 'home' && styles.leading]}>{homeText}</Text>
        <Text numberOfLines={1} style={styles.label}>
          {label}
        </Text>
        <Text style={[styles.value, styles.awayValue, leader === 'away' && styles.leading]}>{awayText}</Text>
      </View>
      <View style={styles.track}>
        {segment('home', homeShare)}
        {segment('away', 1 - homeShare)}
      </View>
    </View>
  );
}

/**
 * Both values share a minimum width and the label fills the rest, which keeps it centred while
 * neither text outgrows 48.
 */
const styles = StyleSheet.create({
  list: { gap: space.s4, paddingVertical: space.s1 },
  stat: { gap: 6 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  value: { ...tabular, minWidth: 48, fontSize: 14.5, color: colors.muted },
  awayValue: { textAlign: 'right' },
  leading: { fontWeight: '700', color: colors.fg },
  label: { flex: 1, fontSize: 13, textAlign: 'center', color: colors.fg },
  track: { flexDirection: 'row', gap: 3, height: 8 },
  segment: { borderRadius: radius.pill },
  trailing: { opacity: 0.45 },
});
