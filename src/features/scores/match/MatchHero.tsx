/*
 * Draws the card at the top of a match page: teams, score and scorers, then mood, pick button,
 * facts and freshness, with the goal celebration over them. Its texts are worked out from the
 * result and a ticking clock, so they can change between two results. The parent decides the
 * layout and when there is a burst.
 */
import { StyleSheet, View } from 'react-native';
import type { LiveMatch } from '@/core/base';
import { type GoalCelebration, isRunning, type MatchDetailResult, matchMood } from '@/core/sports';
import {
  Backdrop,
  FaceOff,
  GoalConfetti,
  GoalText,
  INK,
  MatchHead,
  matchLook,
  PickButton,
  pickHandler,
  SPORT_COLORS,
  StatusPill,
  shortLeague,
} from '@/features/matches';
import { useNow } from '@/state';
import { evenLines, semantic, shape, space, Text } from '@/ui';
import { factsLine, freshnessLine, heroView } from './hero-view';
import { MoodGlyph } from './MomentIcon';
import { Scorers } from './Scorers';

type MatchHeroProps = {
  match: LiveMatch;
  result: MatchDetailResult;
  /**
   * Null when there is nothing to celebrate here, which includes the time that the stadium mode is
   * open.
   */
  burst: GoalCelebration | null;
  wide: boolean;
};

/**
 * The interval asked of `useNow`, and so about how late the status and freshness texts can be.
 */
const CLOCK_MS = 5000;

/**
 * The whole entry goes to `FaceOff`, while `frame` alone styles the card.
 */
const SIZES = {
  wide: { crest: 84, score: 72, name: 17, frame: { padding: 22, minHeight: 300 } },
  narrow: { crest: 64, score: 52, name: 14.5, frame: { padding: 16, minHeight: 250 } },
};

export function MatchHero({ match, result, burst, wide }: MatchHeroProps) {
  const now = useNow(CLOCK_MS);
  const { detail } = result;
  const sizes = wide ? SIZES.wide : SIZES.narrow;
  const look = matchLook(match);
  const { status, centre, label } = heroView(match, detail, now);
  const mood = matchMood(detail);
  // A match without a known start gets no handler, and without a handler there is no pick button.
  const onPick = detail.startsAt === null ? undefined : pickHandler(match, now);
  const facts = factsLine(detail);
  const freshness = freshnessLine(result, now);

  // The board is one accessible element read through `label`, which hides its parts from a screen
  // reader. The pick button therefore stays outside it, where it can be reached. The burst comes
  // after the rest so that it paints over them, and its key mounts the text anew for each goal, so
  // two goals in a row don't share one animation.
  return (
    <View style={[styles.card, sizes.frame]}>
      <Backdrop {...look} />
      <View accessible role="group" aria-label={label} style={styles.board}>
        <MatchHead title={shortLeague(match.leagueLabel)}>
          <StatusPill text={status} isLive={isRunning(detail.phase)} pulsing={detail.phase === 'live'} />
        </MatchHead>
        <View style={styles.middle}>
          <FaceOff
            match={match}
            colors={look}
            sizes={sizes}
            centre={centre}
            renderUnder={(side) => <Scorers detail={detail} side={side} />}
          />
        </View>
      </View>
      {mood && (
        <View style={styles.mood}>
          <MoodGlyph icon={mood.icon} />
          <Text numberOfLines={2} style={styles.moodText}>
            <Text style={styles.moodLabel}>{mood.label}</Text>
            {` · ${mood.why}`}
          </Text>
        </View>
      )}
      {onPick && <PickButton match={match} onPick={onPick} />}
      <View style={styles.foot}>
        {facts !== '' && (
          <Text numberOfLines={2} textBreakStrategy="balanced" style={styles.footText}>
            {facts}
          </Text>
        )}
        {freshness && <Text style={[styles.footText, result.stale && styles.stale]}>{freshness}</Text>}
      </View>
      {burst && (
        <View style={styles.burst}>
          <GoalText key={burst.key} text={burst.text} />
        </View>
      )}
      <GoalConfetti goal={burst} />
    </View>
  );
}

/**
 * The card clips its content, which keeps the backdrop and the dark layer of the burst inside the
 * rounded corners. That layer ignores touches, so the pick button under it still works during a
 * celebration.
 */
const styles = StyleSheet.create({
  card: { gap: space.s3, borderRadius: shape.panel, overflow: 'hidden', backgroundColor: '#0b1018' },
  board: { flexGrow: 1, gap: 14 },
  middle: { flexGrow: 1, justifyContent: 'center' },
  mood: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  moodText: { flexShrink: 1, fontSize: 13, color: INK },
  moodLabel: { fontWeight: '700' },
  foot: { gap: 2 },
  footText: {
    ...evenLines,
    fontSize: 12,
    lineHeight: 16,
    textAlign: 'center',
    color: SPORT_COLORS.dimInk,
  },
  stale: { fontWeight: '600', color: semantic.warn },
  // The text stands low, where the goal banner at the top of the screen doesn't hide it.
  burst: {
    ...StyleSheet.absoluteFill,
    justifyContent: 'flex-end',
    padding: 24,
    pointerEvents: 'none',
    backgroundColor: 'rgba(0, 0, 0, 0.85)',
  },
});
