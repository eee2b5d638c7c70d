/*
 * Draws a match card from names and texts alone, without any polling or state of its own. The
 * caller supplies the head, the footer and the spoken label, which lets the rails of coming
 * matches and of replays share the layout.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MatchNightEvent } from '@/core/library';
import { Backdrop } from '@/features/matches/card/Backdrop';
import { Crest } from '@/features/matches/card/Crest';
import { INK } from '@/features/matches/colors/contrast';
import { matchLook } from '@/features/matches/colors/side-colors';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { radius, space, Text } from '@/ui';

/**
 * `label` is read out in place of the texts it covers, so it must carry whatever they tell. A null
 * `competition` still takes up its line.
 */
type GuideCardProps = {
  event: Pick<MatchNightEvent, 'title' | 'home' | 'away'>;
  label: string;
  head: ReactNode;
  competition: string | null;
  footer: ReactNode;
};

/**
 * Worked out once when the module loads, from no sport and two sides without data, so each guide
 * card has the same colours whoever plays.
 */
const LOOK = matchLook({ sport: null, home: {}, away: {} });
const CREST_SIZE = 34;

/** A match that only the programme guide knows: no score, no crests but initials. */
export function GuideCard({ event, label, head, competition, footer }: GuideCardProps) {
  // The footer stays outside the accessible group. Inside it, its buttons would be merged into the
  // single labelled element and couldn't be reached one by one.
  return (
    <View style={styles.card}>
      <Backdrop theme={LOOK.theme} home={{ ...LOOK.home, alpha: 0.2 }} away={{ ...LOOK.away, alpha: 0.2 }} />
      <View accessible role="group" aria-label={label} style={styles.texts}>
        {head}
        <View style={styles.middle}>
          <Sides home={event.home} away={event.away} />
          <Text numberOfLines={2} style={styles.title}>
            {event.title}
          </Text>
          <Text numberOfLines={1} style={styles.competition}>
            {competition ?? ' '}
          </Text>
        </View>
      </View>
      {footer}
    </View>
  );
}

/**
 * Hidden from screen readers, as the group's label already speaks for the card.
 */
function Sides({ home, away }: { home: string; away: string }) {
  return (
    <View aria-hidden style={styles.sides}>
      <Crest side={{ name: home }} color={LOOK.home.source} size={CREST_SIZE} />
      <Text style={styles.competition}>–</Text>
      <Crest side={{ name: away }} color={LOOK.away.source} size={CREST_SIZE} />
    </View>
  );
}

/**
 * `texts` grows to push the footer to the bottom when a rail stretches its cards, and `overflow`
 * clips the backdrop to the rounded corners. The `minHeight` of `competition` holds the line open
 * when its text is blank.
 */
const styles = StyleSheet.create({
  card: { flexGrow: 1, gap: space.s2, padding: 14, borderRadius: radius.lg, overflow: 'hidden' },
  texts: { flexGrow: 1, gap: 10, paddingBottom: 6 },
  middle: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: space.s1 },
  sides: { flexDirection: 'row', alignItems: 'center', gap: 10, marginBottom: space.s1 },
  title: { fontSize: 16, lineHeight: 21, fontWeight: '700', textAlign: 'center', color: INK },
  competition: { minHeight: 16, fontSize: 12.5, color: SPORT_COLORS.dimInk },
});
