/*
 * Draws one match of the room with its status and a line for each entry. The player's own entry is
 * taken out and shown first as “Moi”; the others keep their order, with nicknames looked up by
 * ref. The card is a single element for a screen reader, so its label sums up the teams, the
 * status and the player's own pick.
 */
import { StyleSheet, View } from 'react-native';
import type { BoardEntry, PicksMatch, PicksPlayer } from '@/core/picks';
import { panel } from '@/features/picks/Group';
import { kindLabel, matchNames, matchStatusLine, pointsLabel, scoreText } from '@/features/picks/picks-copy';
import { colors, semantic, space, T, tabular } from '@/ui';

type RoomMatchCardProps = {
  match: PicksMatch;
  now: number;
  /**
   * Already limited to this match by the caller; the line that says nobody made a pick depends on
   * it.
   */
  entries: readonly BoardEntry[];
  players: readonly PicksPlayer[];
  meRef: string;
};

export function RoomMatchCard({ match, now, entries, players, meRef }: RoomMatchCardProps) {
  const status = matchStatusLine(match, now);
  // This is the very object held in entries, so the list below can leave it out by identity.
  // Without a pick it is undefined, and then no entry is left out.
  const mine = entries.find(({ ref }) => ref === meRef);
  const myPick = mine ? ` Votre pronostic ${scoreText(mine.home, mine.away)}.` : '';
  // An entry whose ref has no player in the list is still shown, under a question mark.
  const nicknameOf = (ref: string) => players.find((player) => player.ref === ref)?.nickname ?? '?';

  return (
    <View
      accessible
      role="group"
      aria-label={`${match.home} contre ${match.away}. ${status}.${myPick}`}
      style={styles.card}
    >
      <View style={styles.head}>
        <T variant="ui">{matchNames(match)}</T>
        <T variant="smallMeta" muted>
          {status}
        </T>
      </View>
      {mine && <EntryLine isMine name="Moi" entry={mine} />}
      {entries.map(
        (entry) => entry !== mine && <EntryLine key={entry.ref} name={nicknameOf(entry.ref)} entry={entry} />,
      )}
      {entries.length === 0 && (
        <T variant="meta" muted>
          Aucun pronostic pour ce match.
        </T>
      )}
    </View>
  );
}

function EntryLine({ name, entry, isMine = false }: { name: string; entry: BoardEntry; isMine?: boolean }) {
  // Null points and zero points differ: null leaves the points out altogether, while 0 is shown as
  // a muted “0 pt”.
  const { home, away, joker, points, kind } = entry;
  return (
    <View style={styles.line}>
      <T
        numberOfLines={1}
        color={isMine ? colors.accent : colors.fg}
        style={[styles.name, isMine && styles.bold]}
      >
        {name}
      </T>
      <T style={tabular}>{scoreText(home, away)}</T>
      <View style={styles.joker}>
        {joker && (
          <T variant="meta" aria-label="joker double" color={colors.accent} style={styles.bold}>
            ×2
          </T>
        )}
      </View>
      {points !== null && (
        <T
          aria-label={`${kindLabel(kind)}, ${pointsLabel(points)}`}
          color={points > 0 ? semantic.ok : colors.muted}
          style={[styles.points, points > 0 && styles.bold]}
        >
          {pointsLabel(points)}
        </T>
      )}
    </View>
  );
}

/**
 * The minimum widths of joker and points line up the columns from one entry to the next. The
 * joker's box is drawn even when empty for the same reason.
 */
const styles = StyleSheet.create({
  card: { ...panel, flexGrow: 1, gap: 6, padding: space.s4 },
  head: { gap: 2, marginBottom: space.s1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flex: 1 },
  joker: { minWidth: 20 },
  points: { ...tabular, minWidth: 58, textAlign: 'right' },
  bold: { fontWeight: '700' },
});
