/*
 * Draws the steps of an import as a list, giving each entry of `rows` a round marker, a label and,
 * when there is one, a note. It keeps no progress of its own: the caller passes new rows, and a
 * row's state alone decides the marker, the busy flag and whether the label is muted.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { colors, Icon, line, T } from '@/ui';
import type { ProgressRow } from './import-report';
import { useIsShort } from './useIsShort';

/**
 * One size for all three states, so the label does not move when the ring turns into a spinner and
 * then into a check.
 */
const MARKER_SIZE = 22;

type ProgressRowsProps = { rows: readonly ProgressRow[]; hasNotesBelow: boolean };

/**
 * Labels are the React keys, so two rows must not share one. `hasNotesBelow` puts the note under
 * the label instead of at the far end of its line.
 */
export function ProgressRows({ rows, hasNotesBelow }: ProgressRowsProps) {
  const isShort = useIsShort();
  return (
    <View role="list">
      {rows.map(({ label, state, note }, index) => (
        <View
          key={label}
          accessible
          role="listitem"
          aria-busy={state === 'active'}
          style={[styles.row, isShort && styles.tight, index > 0 && styles.divided]}
        >
          <Marker state={state} />
          <View style={hasNotesBelow ? styles.stacked : styles.inLine}>
            <T muted={state === 'waiting'}>{label}</T>
            {note ? (
              <T variant="mono" muted>
                {note}
              </T>
            ) : null}
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * `styles[state]` finds the disc by the state's own name, so the styles `waiting`, `active` and
 * `done` must be spelled like the states of `ProgressRow`.
 */
function Marker({ state }: Pick<ProgressRow, 'state'>) {
  return (
    <View aria-hidden style={[styles.marker, styles[state]]}>
      {state === 'done' && <Icon name="check" size={14} color={colors.bg} />}
      {state === 'active' && <ActivityIndicator size={MARKER_SIZE} color={colors.accent} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 14, paddingVertical: 12 },
  tight: { paddingVertical: 7 },
  divided: { borderTopWidth: 1, borderTopColor: colors.fgSoft },
  stacked: { flex: 1, gap: 1 },
  inLine: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  marker: {
    width: MARKER_SIZE,
    height: MARKER_SIZE,
    borderRadius: MARKER_SIZE / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  waiting: { borderWidth: 1.5, borderColor: line.interactive },
  active: { backgroundColor: colors.accentSoft },
  done: { backgroundColor: colors.fg },
});
