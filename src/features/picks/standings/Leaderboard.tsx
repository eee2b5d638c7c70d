/*
 * Lists the ranked players in the order given, with the user's own row tinted. Each row pairs a
 * Standing, which a screen reader meets as one element, with an optional button for removing the
 * player. Ranking is done by the caller, and removal is only reported to it.
 */
import { StyleSheet, View } from 'react-native';
import { knownPickBadges, medalOf, type RankedPlayer } from '@/core/picks';
import { panel } from '@/features/picks/Group';
import { rankLabel, recordLine } from '@/features/picks/picks-copy';
import { colors, PressTarget, semantic, space, T, tabular } from '@/ui';

type LeaderboardProps = {
  /**
   * Shown as they come, with no sorting here. Each `ref` has to be unique, as it is the row's key.
   */
  rows: readonly RankedPlayer[];
  meRef: string;
  /**
   * Leave it out to hide removal altogether; the invisible spacer in the user's own row goes with
   * it.
   */
  onRemove?: (row: RankedPlayer) => void;
};

/**
 * The user's own row never gets the button. It gets the same word at zero opacity, which still
 * takes up width but is hidden from screen readers.
 */
export function Leaderboard({ rows, meRef, onRemove }: LeaderboardProps) {
  return (
    <View role="list" style={panel}>
      {rows.map((row) => (
        <View key={row.ref} role="listitem" style={[styles.row, row.ref === meRef && styles.mine]}>
          <Standing row={row} isMine={row.ref === meRef} />
          {onRemove && row.ref !== meRef && (
            <PressTarget
              role="button"
              aria-label={`Retirer ${row.nickname} du salon`}
              hitSlop={8}
              onPress={() => onRemove(row)}
              style={styles.remove}
            >
              <T variant="smallMeta" color={semantic.live}>
                Retirer
              </T>
            </PressTarget>
          )}
          {/* Keeps the points of all rows in one column. */}
          {onRemove && row.ref === meRef && (
            <T aria-hidden variant="smallMeta" style={styles.blank}>
              Retirer
            </T>
          )}
        </View>
      ))}
    </View>
  );
}

/** One element for a screen reader, with the row's button outside it so that it stays reachable. */
function Standing({ row, isMine }: { row: RankedPlayer; isMine: boolean }) {
  // Emojis only, as they share a line with the name. A user called Léa with one badge 🎯 reads "Léa
  // (moi) 🎯", and another player the same without "(moi)".
  const badges = knownPickBadges(row.badges).map(({ emoji }) => emoji);
  // The label on the group replaces the texts inside it for a screen reader. A rank without a
  // medal shows its number.
  return (
    <View accessible role="group" aria-label={rankLabel(row)} style={styles.standing}>
      <T muted style={styles.place}>
        {medalOf(row.rank) ?? row.rank}
      </T>
      <View style={styles.texts}>
        <T variant="ui" numberOfLines={1}>
          {[row.nickname, ...(isMine ? ['(moi)'] : []), ...badges].join(' ')}
        </T>
        <T variant="smallMeta" muted numberOfLines={2}>
          {recordLine(row)}
        </T>
      </View>
      <T style={styles.points}>
        {row.points}
        <T variant="smallMeta" muted>
          {' pts'}
        </T>
      </T>
    </View>
  );
}

/**
 * `minWidth: 0` lets the text column shrink below its content, so a long nickname is cut and the
 * points stay in view. The tabular figures keep digits equally wide from row to row.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s3,
    paddingHorizontal: space.s3,
    paddingVertical: 10,
  },
  mine: { backgroundColor: colors.accentSoft },
  standing: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10 },
  place: { ...tabular, width: 28, fontSize: 19, lineHeight: 26, textAlign: 'center' },
  texts: { flex: 1, minWidth: 0, gap: 1 },
  points: { ...tabular, fontSize: 22, lineHeight: 28, fontWeight: '700' },
  remove: { paddingVertical: space.s2 },
  blank: { opacity: 0 },
});
