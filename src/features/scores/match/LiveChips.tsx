/*
 * Shows channels of one broadcaster as a row of short chips. A press hands the whole row back to
 * the caller, who decides how to play it. The heading takes the broadcaster of the first row, so
 * the rows are expected to share one.
 */
import { StyleSheet, View } from 'react-native';
import type { MatchChannelRow } from '@/core/library';
import { watchOnLabel } from '@/features/matches';
import { colors, isActive, PressTarget, radius, space, T, tabular } from '@/ui';

type LiveChipsProps = { rows: readonly MatchChannelRow[]; onWatch: (row: MatchChannelRow) => void };

/**
 * Matches digits at the very end: "Live 12" gives 12, while "Sport 3 HD" gives nothing and keeps
 * its full name. Trailing spaces are trimmed first, as they would prevent a match.
 */
const FINAL_NUMBER = /\d+$/;

/** The numbered channels on which a broadcaster shows the matches played at the same time. */
export function LiveChips({ rows, onWatch }: LiveChipsProps) {
  // The accessible label carries the full channel name, since a bare number would mean little when
  // read aloud.
  return (
    <View style={styles.block}>
      <T variant="meta" muted>{`${rows[0]?.broadcaster ?? 'Live'} · matchs simultanés`}</T>
      <View style={styles.chips}>
        {rows.map((row) => (
          <PressTarget
            key={row.channel.id}
            role="button"
            aria-label={watchOnLabel(row.channel.name)}
            onPress={() => onWatch(row)}
            style={(state) => [styles.chip, isActive(state) && styles.active]}
          >
            <T variant="ui" numberOfLines={1} style={tabular}>
              {FINAL_NUMBER.exec(row.channel.name.trimEnd())?.[0] ?? row.channel.name}
            </T>
          </PressTarget>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.s2, marginVertical: space.s1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s2 },
  chip: {
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 44,
    maxWidth: '100%',
    height: 44,
    paddingHorizontal: space.s3,
    borderRadius: radius.pill,
    backgroundColor: colors.fgSoft,
  },
  active: { backgroundColor: colors.fgSoft2 },
});
