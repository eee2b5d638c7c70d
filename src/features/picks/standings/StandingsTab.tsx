/*
 * Puts together the standings tab: podium, full leaderboard, sharing, the user's badges and the
 * scoring rules. The players are ranked once and the same rows go to Podium and Leaderboard, so
 * the two can't disagree. Everything is derived from the board on each render, and actions go back
 * to the parent.
 */
import { StyleSheet, View } from 'react-native';
import { PICK_BADGES, type PicksBoard, type PicksPlayer, rankBoard } from '@/core/picks';
import { Group, panel } from '@/features/picks/Group';
import { myPlayer } from '@/features/picks/picks-copy';
import { FAMILY_TITLES, Rules } from '@/features/picks/Rules';
import { Button, space, T } from '@/ui';
import { Leaderboard } from './Leaderboard';
import { Podium } from './Podium';

/**
 * The order in which the rules are listed; each entry is a key of FAMILY_TITLES and a family that
 * Rules accepts.
 */
const FAMILIES = ['score', 'margin', 'sets', 'joker'] as const;

type StandingsTabProps = {
  board: PicksBoard;
  /**
   * Left out when there is no result to share, which hides the button.
   */
  onShareResult?: () => void;
  onRemove(player: PicksPlayer): void;
};

export function StandingsTab({ board, onShareResult, onRemove }: StandingsTabProps) {
  const { players, me } = board;
  const rows = rankBoard(players);
  // The user may have no entry among the players; then each badge shows as not yet earned.
  const earned = myPlayer(board)?.badges ?? [];

  // The podium waits until some player has a scored match, and a text holds its place before that.
  // The leaderboard shows in both cases. It gets onRemove only when the user created the room, so
  // other members see no removal buttons.
  return (
    <View style={styles.tab}>
      {players.some(({ scored }) => scored > 0) ? (
        <Podium rows={rows} meRef={me.ref} />
      ) : (
        <View style={styles.box}>
          <T variant="ui">Le classement se dessine</T>
          <T variant="meta" muted>
            Le podium apparaît dès que le premier match est terminé. En attendant, invitez vos amis et faites
            vos pronostics.
          </T>
        </View>
      )}
      <Leaderboard rows={rows} meRef={me.ref} onRemove={me.creator ? onRemove : undefined} />
      {onShareResult && (
        <Button variant="line" icon="link" label="Partager mon dernier résultat" onPress={onShareResult} />
      )}
      <Group title="Mes badges" hint="Ils se gagnent une fois et restent à toi, dans tous tes salons.">
        {PICK_BADGES.map(({ id, emoji, label, how }) => (
          <View
            key={id}
            accessible
            role="group"
            aria-label={`${label}, ${how}, ${earned.includes(id) ? 'obtenu' : 'pas encore obtenu'}`}
            style={[styles.badge, !earned.includes(id) && styles.unearned]}
          >
            <T style={styles.emoji}>{emoji}</T>
            <View>
              <T variant="ui">{label}</T>
              <T variant="smallMeta" muted>
                {how}
              </T>
            </View>
          </View>
        ))}
      </Group>
      <Group title="Le barème" hint="Cinq points au plus par match, quel que soit le sport.">
        {FAMILIES.map((family) => (
          <View key={family} style={styles.family}>
            <T variant="ui" muted>
              {FAMILY_TITLES[family]}
            </T>
            <Rules family={family} />
          </View>
        ))}
      </Group>
    </View>
  );
}

/**
 * The dimming of an unearned badge can't be heard, so the label of each badge also says whether it
 * was obtained.
 */
const styles = StyleSheet.create({
  tab: { alignSelf: 'center', width: '100%', maxWidth: 760, gap: 20 },
  box: { ...panel, gap: space.s1, padding: space.s4 },
  badge: { ...panel, flexDirection: 'row', alignItems: 'center', gap: space.s3, padding: space.s3 },
  unearned: { opacity: 0.45 },
  emoji: { fontSize: 28, lineHeight: 36 },
  family: { gap: space.s2 },
});
