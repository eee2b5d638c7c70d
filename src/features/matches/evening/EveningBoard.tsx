/*
 * Shows the planned match: title and status on top, the two sides in the middle, the followed
 * teams below. It holds no state and derives everything from its props. The score is worked out
 * once, and both the visible centre and the spoken label use that value, so they agree on whether
 * it may be told.
 */
import { StyleSheet, View } from 'react-native';
import { type EveningStatus, type MatchEvening, SIDES, scoreOf, sportEmoji } from '@/core/sports';
import { FaceOff } from '@/features/matches/card/FaceOff';
import { StatusPill } from '@/features/matches/card/StatusPill';
import { INK } from '@/features/matches/colors/contrast';
import { matchLook } from '@/features/matches/colors/side-colors';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { hhmm, space, Text } from '@/ui';
import { eveningA11yLabel, followLine } from './evening-texts';

const SIZES = { crest: 56, score: 50, name: 14.5 };

type EveningBoardProps = { plan: MatchEvening; status: EveningStatus; hideScore: boolean };

/** What the match-evening card says, above its buttons. */
export function EveningBoard({ plan, status, hideScore }: EveningBoardProps) {
  const { match, phase, sides, others } = plan;
  const isBefore = phase === 'before';
  // Null covers two cases, a match that has not begun and a score the user hides. The centre then
  // falls back to the kick-off time before the match and to "vs" afterwards, so a hidden 2–1 reads
  // "vs".
  const score = isBefore || hideScore ? null : { home: scoreOf(match, 'home'), away: scoreOf(match, 'away') };
  // The sides are grouped as one accessible element, so this sentence is what a screen reader says
  // for them. It must get the filtered `score`, as reading the match directly would speak a hidden
  // result.
  const label = eveningA11yLabel({
    home: match.home.shortName,
    away: match.away.shortName,
    status: status.text,
    score,
  });
  // A side without a followed team yields an empty list, which `flatMap` drops, so the labels keep
  // the order of `SIDES` without gaps.
  const followed = SIDES.flatMap((side) => sides[side]?.label ?? []);

  return (
    <>
      <View style={styles.top}>
        <View style={styles.titles}>
          <Text role="heading" aria-label="Soirée match" numberOfLines={1} style={styles.title}>
            {`${sportEmoji(match.sport)} Soirée match`}
          </Text>
          <Text numberOfLines={1} style={styles.line}>
            {match.leagueLabel}
          </Text>
        </View>
        <StatusPill text={status.text} isLive={status.live} pulsing={phase === 'live'} roomy />
      </View>
      <View accessible role="group" aria-label={label}>
        <FaceOff
          match={match}
          colors={matchLook(match)}
          sizes={SIZES}
          centre={score ?? (isBefore ? hhmm(match.startsAt) : 'vs')}
        />
      </View>
      <Text style={[styles.line, styles.centred]}>{followLine(followed, others)}</Text>
    </>
  );
}

const styles = StyleSheet.create({
  // Where the title and a long countdown don't both fit, the pill goes under the title.
  top: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    gap: space.s2,
  },
  titles: { maxWidth: '100%', gap: 2 },
  title: { fontSize: 12, fontWeight: '700', letterSpacing: 0.6, textTransform: 'uppercase', color: INK },
  line: { fontSize: 12.5, color: SPORT_COLORS.dimInk },
  centred: { textAlign: 'center' },
});
