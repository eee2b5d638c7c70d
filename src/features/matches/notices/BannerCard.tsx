/*
 * Draws one score event as a card: a line with the kind of event, the league and the clock, then
 * the two teams around the score, then two buttons. It keeps no state: the banner's data decides
 * what is shown, and presses go to the two callbacks. Both teams come from one local function that
 * mirrors the away side, so that the crests sit at the outer edges and the names face the score.
 */
import { StyleSheet, View } from 'react-native';
import { dottedLine, type Side } from '@/core/base';
import { type ScoreEvent, scoreOf } from '@/core/sports';
import { Crest } from '@/features/matches/card/Crest';
import { INK } from '@/features/matches/colors/contrast';
import { matchLook } from '@/features/matches/colors/side-colors';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { Button, elevation, radius, space, stage, Text, tabular } from '@/ui';
import type { GoalBannerView } from './banner-presenter';

type BannerCardProps = { banner: GoalBannerView; onWatch: () => void; onDismiss: () => void };

/**
 * Typed by the kinds of `ScoreEvent`, so a new kind doesn't compile until it has a title here.
 */
const KICKERS: Record<ScoreEvent['kind'], string> = {
  goal: 'But !',
  'red-card': 'Carton rouge',
  final: 'Fin du match',
};

/**
 * `hideScores` replaces the visible figures with a single dash. The accessible label of that text
 * is the title from `copy` in both cases.
 */
export function BannerCard({
  banner: { event, copy, hideScores, channels },
  onWatch,
  onDismiss,
}: BannerCardProps) {
  const { kind, match } = event;
  const look = matchLook(match);
  // Changes just the icon and the wording of the first button: with no channel to play, it offers
  // the scores instead. Both cases call the same `onWatch`, so the owner of that callback has to
  // tell them apart.
  const canWatch = channels.length > 0;

  // The side that the event isn't about is slightly dimmed: for a home goal, the away team gets an
  // opacity of 0.86. An event whose `side` is null matches neither, so both teams are dimmed
  // alike.
  const team = (side: Side) => (
    <View style={[styles.team, side === 'away' && styles.awayTeam, side !== event.side && styles.bystander]}>
      <Crest side={match[side]} color={look[side].source} size={34} />
      <Text numberOfLines={1} style={[styles.name, side === 'away' && styles.awayName]}>
        {match[side].shortName}
      </Text>
    </View>
  );

  return (
    <View style={[styles.card, { backgroundColor: look.theme.base[1] }]}>
      <View style={styles.row}>
        {kind === 'red-card' && <View style={styles.redCard} />}
        <Text style={[styles.kicker, kind === 'goal' && styles.goal]}>{KICKERS[kind]}</Text>
        <Text numberOfLines={1} style={styles.meta}>
          {dottedLine(match.leagueLabel, match.clock)}
        </Text>
      </View>
      <View style={styles.row}>
        {team('home')}
        <Text aria-label={copy.title} style={styles.score}>
          {hideScores ? '–' : `${scoreOf(match, 'home')} – ${scoreOf(match, 'away')}`}
        </Text>
        {team('away')}
      </View>
      <View style={[styles.row, styles.actions]}>
        <Button
          small
          onStage
          icon={canWatch ? 'play' : 'live'}
          label={canWatch ? 'Passer sur le match' : 'Voir les scores'}
          onPress={onWatch}
        />
        <Button small onStage variant="text" label="Ignorer" hitSlop={space.s2} onPress={onDismiss} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    gap: 10,
    padding: 14,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: stage.border,
    boxShadow: elevation.panel,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  redCard: { width: 10, height: 14, borderRadius: 2, backgroundColor: '#e5322d' },
  kicker: { fontSize: 15, fontWeight: '700', color: SPORT_COLORS.dimInk },
  goal: { color: SPORT_COLORS.gold },
  meta: { ...tabular, flex: 1, fontSize: 12.5, textAlign: 'right', color: SPORT_COLORS.dimInk },
  team: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  awayTeam: { flexDirection: 'row-reverse' },
  bystander: { opacity: 0.86 },
  name: { flex: 1, fontSize: 14, fontWeight: '700', color: INK },
  awayName: { textAlign: 'right' },
  score: { ...tabular, fontSize: 26, fontWeight: '700', color: INK },
  actions: { justifyContent: 'space-between' },
});
