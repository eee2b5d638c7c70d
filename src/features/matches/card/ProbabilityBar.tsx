/*
 * Draws a match's probabilities as a strip of coloured segments, with their texts, a caption and a
 * notice below. A screen reader meets all of it as one image with one label. Each segment's `key`
 * picks its fill and its text style, so a new key needs an entry in both.
 */
import { StyleSheet, View } from 'react-native';
import { INK } from '@/features/matches/colors/contrast';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import type { ProbabilityBarData } from '@/features/matches/wording/probability';
import { radius, space, Text, tabular } from '@/ui';

type ProbabilityBarProps = {
  bar: ProbabilityBarData;
  homeColor: string;
  awayColor: string;
  /**
   * Controls the visible notice only; the spoken label always includes it.
   */
  notice?: boolean;
};

const DRAW_COLOR = '#c5ccd6';

export function ProbabilityBar({ bar, homeColor, awayColor, notice = true }: ProbabilityBarProps) {
  const fills = { home: homeColor, draw: DRAW_COLOR, away: awayColor };
  const label = `${bar.caption} : ${bar.segments.map(({ text }) => text).join(', ')}. ${bar.notice}`;

  // Segments of 50, 30 and 20 share the track as 5:3:2. Anything under 1 counts as 1, so that a
  // share of 0 still leaves a sliver.
  return (
    <View accessible role="img" aria-label={label} style={styles.bar}>
      <View style={styles.track}>
        {bar.segments.map(({ key, percent }) => (
          <View
            key={key}
            style={[styles.segment, { flex: Math.max(percent, 1), backgroundColor: fills[key] }]}
          />
        ))}
      </View>
      <View style={styles.labels}>
        {bar.segments.map(({ key, text }) => (
          <Text key={key} numberOfLines={1} ellipsizeMode="middle" style={[styles.label, styles[key]]}>
            {text}
          </Text>
        ))}
      </View>
      <Text style={styles.caption}>{bar.caption}</Text>
      {notice && <Text style={styles.caption}>{bar.notice}</Text>}
    </View>
  );
}

/**
 * The draw's text doesn't shrink, so the two teams' texts give way first.
 */
const styles = StyleSheet.create({
  bar: { gap: space.s1 },
  track: { flexDirection: 'row', gap: 2, height: 6 },
  segment: { borderRadius: radius.pill },
  labels: { flexDirection: 'row', justifyContent: 'space-between', gap: space.s2 },
  label: { ...tabular, fontSize: 11.5, fontWeight: '600', color: INK },
  home: { flexShrink: 1 },
  draw: { flexShrink: 0 },
  away: { flexShrink: 1, textAlign: 'right' },
  caption: { fontSize: 11, textAlign: 'center', color: SPORT_COLORS.dimInk },
});
