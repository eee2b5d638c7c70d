/*
 * Draws a match as one short row that is a single button: a crest and a name for each side, the
 * score between them and the status at the end. The tone from `statusView` decides the form: with
 * 'soon', the status text takes the place of the score and the end is left out, so that it isn't
 * shown twice. The pill keeps no state, and its caller owns `open`.
 */
import { StyleSheet, View } from 'react-native';
import type { LiveMatch } from '@/core/base';
import { INK } from '@/features/matches/colors/contrast';
import { matchLook } from '@/features/matches/colors/side-colors';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { a11yLabel, scoreView, statusView } from '@/features/matches/wording/match-views';
import { LiveDot, PressTarget, radius, stage, Text, tabular } from '@/ui';
import { Crest } from './Crest';

type ScorePillProps = {
  match: LiveMatch;
  now: number;
  /** Whether the card that the pill unfolds is shown. */
  open: boolean;
  /**
   * Handed on to the dot as it is; unlike `StatusPill`, the pill doesn't look the setting up
   * itself.
   */
  reducedMotion: boolean;
  onPress: () => void;
};

const CREST_SIZE = 22;

export function ScorePill({ match, now, open, reducedMotion, onPress }: ScorePillProps) {
  const look = matchLook(match);
  const { primary, tone } = statusView(match, now);
  const score = scoreView(match);

  // The last word of the label tells what a press will do: Réduire when open, Agrandir when
  // closed. The badge follows `tone` and the dot follows `match.status`, so a match can have the
  // badge without the dot.
  return (
    <PressTarget
      role="button"
      aria-expanded={open}
      aria-label={`${a11yLabel(match, now)}. ${open ? 'Réduire' : 'Agrandir'}`}
      onPress={() => onPress()}
      style={styles.pill}
    >
      <Crest side={match.home} color={look.home.source} size={CREST_SIZE} />
      <Text numberOfLines={1} style={styles.name}>
        {match.home.shortName}
      </Text>
      <Text numberOfLines={1} style={styles.centre}>
        {tone === 'soon' ? primary : `${score.home} – ${score.away}`}
      </Text>
      <Text numberOfLines={1} style={styles.name}>
        {match.away.shortName}
      </Text>
      <Crest side={match.away} color={look.away.source} size={CREST_SIZE} />
      {tone !== 'soon' && (
        <View style={[styles.status, tone === 'live' && styles.badge]}>
          {match.status === 'live' && <LiveDot color={stage.white} reducedMotion={reducedMotion} />}
          <Text numberOfLines={1} style={styles.statusText}>
            {primary}
          </Text>
        </View>
      )}
    </PressTarget>
  );
}

/**
 * Names shrink and stop at 92 wide while the centre keeps its width, so a long name is cut before
 * the score.
 */
const styles = StyleSheet.create({
  pill: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    maxWidth: '100%',
    minHeight: 36,
    paddingHorizontal: 7,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(8, 12, 16, 0.72)',
  },
  name: { flexShrink: 1, maxWidth: 92, fontSize: 13, fontWeight: '600', color: INK },
  centre: { ...tabular, flexShrink: 0, fontSize: 14, fontWeight: '700', color: INK },
  status: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 22, paddingRight: 8 },
  badge: { paddingLeft: 8, borderRadius: radius.pill, backgroundColor: SPORT_COLORS.live },
  statusText: { ...tabular, fontSize: 12, fontWeight: '700', color: stage.white },
});
