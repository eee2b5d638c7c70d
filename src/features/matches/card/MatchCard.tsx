/*
 * Puts one match on a card: the field behind, then league and status, the two teams, a line of
 * details and, if there is one, the probability bar. Helpers turn the match and `now` into wording
 * and colours, and the card chooses what to show. `hideScore` acts in three places that must stay
 * in step: the centre, the details and the spoken label.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { dottedLine, type LiveMatch } from '@/core/base';
import { lift } from '@/features/matches/colors/contrast';
import { matchLook } from '@/features/matches/colors/side-colors';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { shortLeague, versus } from '@/features/matches/wording/labels';
import { a11yLabel, scoreView, setsLine, statusView } from '@/features/matches/wording/match-views';
import { probabilityBar } from '@/features/matches/wording/probability';
import { hhmm, PressTarget, radius, space, Text, tabular } from '@/ui';
import { Backdrop } from './Backdrop';
import { FaceOff } from './FaceOff';
import { MatchHead } from './MatchHead';
import { PickButton } from './PickButton';
import { ProbabilityBar } from './ProbabilityBar';
import { StatusPill } from './StatusPill';

export type MatchCardProps = {
  match: LiveMatch;
  /**
   * The time that the status and the spoken label are worked out from. The caller must pass a new
   * one for them to move on.
   */
  now: number;
  showPredictions: boolean;
  size?: keyof typeof SIZES;
  /**
   * Without it the body is a labelled group instead of a button.
   */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  footer?: ReactNode;
  /** Stretches the card to the height of its parent. */
  fill?: boolean;
  hideScore?: boolean;
  /**
   * When false, the notice is no longer shown under the bar, but the bar's spoken label keeps it.
   */
  riskNotice?: boolean;
  onPick?: () => void;
  /** For a card about as tall as it is wide. */
  closeUp?: boolean;
};

/**
 * `minHeight` is for the card; the other three go to `FaceOff`.
 */
const SIZES = {
  poster: { crest: 68, score: 58, name: 14.5, minHeight: 236 },
  compact: { crest: 50, score: 42, name: 13, minHeight: 196 },
};

export function MatchCard({
  match,
  now,
  showPredictions,
  size = 'poster',
  onPress,
  style,
  footer,
  fill = false,
  hideScore = false,
  riskNotice = true,
  onPick,
  closeUp,
}: MatchCardProps) {
  const look = matchLook(match);
  // The lower colour of the field's gradient, because the bar lies low on the card. The team
  // colours are lifted against it.
  const ground = look.theme.base[1];
  const status = statusView(match, now);
  const bar = probabilityBar(match, showPredictions);
  // The sets would give the score away, so a hidden score leaves only the venue.
  const details = hideScore
    ? dottedLine(match.venue)
    : dottedLine(status.secondary, setsLine(match), match.venue);
  // The label stands for the whole body, so it must keep the score hidden too.
  const label = hideScore ? `${versus(match)}, ${match.leagueLabel}, score masqué` : a11yLabel(match, now);
  // Falsy for a match that isn't upcoming, in which case the row of actions is drawn only if there
  // is a footer.
  const pickButton = onPick && match.status === 'upcoming' && <PickButton match={match} onPick={onPick} />;

  return (
    <View style={[styles.card, { minHeight: SIZES[size].minHeight }, fill && styles.filling, style]}>
      <Backdrop {...look} closeUp={closeUp} />
      <Body label={label} onPress={onPress}>
        <MatchHead title={shortLeague(match.leagueLabel)}>
          <StatusPill
            text={status.primary}
            isLive={status.tone === 'live'}
            pulsing={match.status === 'live'}
          />
        </MatchHead>
        <View style={styles.middle}>
          <FaceOff match={match} colors={look} sizes={SIZES[size]} centre={centreOf(match, hideScore)} />
        </View>
        {details !== '' && (
          <Text numberOfLines={1} style={styles.details}>
            {details}
          </Text>
        )}
        {bar && (
          <ProbabilityBar
            bar={bar}
            homeColor={lift(look.home.source, ground)}
            awayColor={lift(look.away.source, ground)}
            notice={riskNotice}
          />
        )}
      </Body>
      {pickButton || footer ? (
        <View style={styles.actions}>
          {pickButton}
          {footer}
        </View>
      ) : null}
    </View>
  );
}

/** One element for a screen reader. The card's buttons are outside it, or they couldn't be reached. */
function Body({ label, onPress, children }: { label: string; onPress?: () => void; children: ReactNode }) {
  // The arrow function keeps the press event from the caller's handler.
  return onPress ? (
    <PressTarget
      role="button"
      aria-label={label}
      onPress={() => onPress()}
      style={({ pressed }) => [styles.body, pressed && styles.pressed]}
    >
      {children}
    </PressTarget>
  ) : (
    <View accessible role="group" aria-label={label} style={styles.body}>
      {children}
    </View>
  );
}

/**
 * The order counts: an upcoming match shows its start time even with `hideScore`, as it has no
 * score to hide. The strings are drawn by `FaceOff` as one text, the object from `scoreView` as
 * two scores.
 */
function centreOf(match: LiveMatch, hideScore: boolean) {
  if (match.status === 'upcoming') return hhmm(match.startsAt);
  return hideScore || match.status === 'postponed' ? 'vs' : scoreView(match);
}

/**
 * Shared by the body and the actions, so that their edges line up.
 */
const PADDING = 14;

const styles = StyleSheet.create({
  card: { borderRadius: radius.lg, overflow: 'hidden' },
  filling: { flexGrow: 1, alignSelf: 'stretch' },
  body: { flexGrow: 1, gap: 10, padding: PADDING },
  pressed: { opacity: 0.72 },
  middle: { flexGrow: 1, justifyContent: 'center' },
  details: { ...tabular, fontSize: 12, textAlign: 'center', color: SPORT_COLORS.dimInk },
  actions: { gap: space.s2, paddingHorizontal: PADDING, paddingBottom: PADDING },
});
