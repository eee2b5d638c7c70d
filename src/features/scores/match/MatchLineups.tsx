/*
 * Draws the two line-ups of a match as one block per side, in the order of `SIDES`. Each block
 * shows the team's label, the formation when there is one, the starters and then the bench.
 * `MatchLineups` hands both lists to `Players`, which turns each entry into a `Player` row. The
 * caller chooses through `sideBySide` whether the blocks stack or share the width equally.
 */
import { StyleSheet, View } from 'react-native';
import { type BySide, joinPresent } from '@/core/base';
import { type Lineup, type LineupPlayer, SIDES } from '@/core/sports';
import { colors, Icon, space, Text, tabular } from '@/ui';
import { MOMENT_COLORS } from './MomentIcon';

type MatchLineupsProps = { lineups: BySide<Lineup>; labels: BySide<string>; sideBySide: boolean };

export function MatchLineups({ lineups, labels, sideBySide }: MatchLineupsProps) {
  return (
    <View style={[styles.columns, sideBySide && styles.sideBySide]}>
      {SIDES.map((side) => {
        // An empty bench drops the caption too, and `Players` then draws nothing for it.
        const { formation, starters, bench } = lineups[side];
        return (
          <View key={side} style={sideBySide && styles.column}>
            <Text role="heading" style={styles.team}>
              {labels[side]}
              {formation ? <Text style={styles.formation}>{`\u00a0 ${formation}`}</Text> : null}
            </Text>
            <Players players={starters} />
            {bench.length > 0 && <Text style={styles.caption}>Remplaçants</Text>}
            <Players players={bench} />
          </View>
        );
      })}
    </View>
  );
}

function Players({ players }: { players: readonly LineupPlayer[] }) {
  // Jersey and name together form the key, so namesakes with different numbers stay distinct. Two
  // entries equal in both would clash within one list.
  return players.map((player) => <Player key={`${player.jersey} ${player.name}`} player={player} />);
}

function Player({ player: { jersey, name, position, off, on } }: { player: LineupPlayer }) {
  // The row is a single accessible element, so its label has to put the arrows into words: jersey
  // 9, name Diallo and `off` set give "9 Diallo, remplacé".
  const spoken = [joinPresent([jersey, name], ' '), off ? 'remplacé' : null, on ? 'entré en jeu' : null];
  return (
    <View accessible role="group" aria-label={joinPresent(spoken, ', ')} style={styles.row}>
      <Text style={styles.jersey}>{jersey}</Text>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      {off && <Icon name="down" size={14} color={MOMENT_COLORS.red} />}
      {on && <Icon name="up" size={14} color={MOMENT_COLORS.green} />}
      <Text style={styles.position}>{position === 'SUB' ? '' : position}</Text>
    </View>
  );
}

/**
 * `name` may shrink and is cut at one line, while `position` grows into the space left and so
 * stays at the right edge.
 */
const styles = StyleSheet.create({
  columns: { gap: 24, paddingTop: space.s1 },
  sideBySide: { flexDirection: 'row', gap: 32 },
  column: { flex: 1, minWidth: 0 },
  team: { marginBottom: 6, fontSize: 16, fontWeight: '700', color: colors.fg },
  formation: { fontSize: 14, fontWeight: '400', color: colors.muted },
  caption: {
    marginTop: space.s3,
    marginBottom: space.s1,
    fontSize: 12.5,
    fontWeight: '600',
    color: colors.muted,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 30 },
  jersey: { ...tabular, width: 22, fontSize: 13, fontWeight: '600', textAlign: 'right', color: colors.muted },
  name: { flexShrink: 1, fontSize: 14, color: colors.fg },
  position: { flexGrow: 1, fontSize: 12, textAlign: 'right', color: colors.muted },
});
