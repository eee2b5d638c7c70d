/*
 * Lays out the two teams, the score between or below them, and a goal's text underneath. The
 * screen's width sets the size of the figures and its orientation the place of the score, while
 * the beat that the parent passes in makes the score swell. Equal flexible margins above and below
 * keep the board centred, and the lower one holds the goal's text, so that a goal needn't push the
 * score away.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import type { LiveMatch, Side } from '@/core/base';
import { type GoalCelebration, scoreOf } from '@/core/sports';
import { Figure, Team } from '@/features/matches/card/FaceOff';
import type { TeamColors } from '@/features/matches/colors/side-colors';
import { versus } from '@/features/matches/wording/labels';
import { space, useScreenLayout } from '@/ui';
import { GoalText } from './GoalText';

type StadiumScoreProps = {
  match: LiveMatch;
  colors: TeamColors;
  statusText: string;
  goal: GoalCelebration | null;
  beat: SharedValue<number>;
};

const BEAT_SCALE = 0.07;
const TEAM_SIZES = { crest: 84, name: 18 };
const MAX_SCORE_SIZE = 132;
const SCORE_WIDTH_SHARE = 0.24;
const FULL_SIZE_DIGITS = 5;

/** In portrait, the teams are above the score; in landscape, there is only room for them beside it. */
export function StadiumScore({ match, colors, statusText, goal, beat }: StadiumScoreProps) {
  const { width, height } = useScreenLayout();
  // The score grows from its normal size at rest to 1.07 times that at the top of a beat. A
  // transform leaves the layout alone, so the teams don't move with it.
  const swelling = useAnimatedStyle(() => ({ transform: [{ scale: 1 + BEAT_SCALE * beat.get() }] }));

  const isTurned = width > height;
  const isUpcoming = match.status === 'upcoming';
  // Before the start, each side shows a dash instead of a 0 that could pass for a real score.
  const textOf = (side: Side) => (isUpcoming ? '–' : String(scoreOf(match, side)));
  const [home, away] = [textOf('home'), textOf('away')];
  const fullSize = Math.min(MAX_SCORE_SIZE, Math.round(SCORE_WIDTH_SHARE * width));
  // Up to five digits in all keep the full size; longer scores shrink in proportion. On a width of
  // 390, the full size is round(0.24 × 390) = 94: 102 to 98 has five digits and keeps 94, while
  // 102 to 110 has six and gets 94 × 5/6, about 78. The cap of 132 is reached at a width of 550.
  const size = fullSize * Math.min(1, FULL_SIZE_DIGITS / (home + away).length);
  // The board is read as one element, so this label has to say it all: teams, score and status.
  const label = `${versus(match)}, ${isUpcoming ? 'pas encore commencé' : `${home} à ${away}`}. ${statusText}`;

  const score = (
    <Animated.View style={[styles.score, swelling]}>
      <Figure size={size} text={home} />
      <Figure size={size / 2} text=":" />
      <Figure size={size} text={away} />
    </Animated.View>
  );

  return (
    <View style={styles.centre}>
      <View style={styles.margin} />
      <View accessible role="group" aria-label={label} style={styles.board}>
        <View style={[styles.teams, isTurned && styles.turnedTeams]}>
          <Team side={match.home} color={colors.home.source} sizes={TEAM_SIZES} />
          {isTurned && score}
          <Team side={match.away} color={colors.away.source} sizes={TEAM_SIZES} />
        </View>
        {!isTurned && score}
      </View>
      <View style={[styles.margin, styles.goalRoom]}>
        {goal && <GoalText key={goal.key} text={goal.text} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  centre: { flex: 1 },
  margin: { flex: 1, alignItems: 'center' },
  // On a phone held sideways, half of what the score leaves free is less than a line.
  goalRoom: { minHeight: 48 },
  board: { alignSelf: 'center', width: '100%', maxWidth: 760, gap: space.s4 },
  teams: { flexDirection: 'row', gap: space.s4 },
  turnedTeams: { alignItems: 'center' },
  score: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.s3 },
});
