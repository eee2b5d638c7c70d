/*
 * Turns the kind of a match event, or a mood, into a small coloured drawing looked up in a table.
 * An event is drawn either as a named icon or as one or two cards made of plain views, and
 * `MomentIcon` tells the two apart by the presence of `icon`. Both tables draw on one palette,
 * which the line-ups reuse for their arrows.
 */
import { StyleSheet, View } from 'react-native';
import type { MatchEventKind, MatchMood } from '@/core/sports';
import { SPORT_COLORS } from '@/features/matches';
import { colors, Icon, type IconName, semantic } from '@/ui';

export const MOMENT_COLORS = {
  gold: SPORT_COLORS.gold,
  red: semantic.live,
  orange: '#ff9a3d',
  blue: colors.accent,
  green: '#4cd48a',
} as const;

const { gold, red, orange, blue, green } = MOMENT_COLORS;

/** An icon in a colour, or referee's cards from the front to the back. */
const DRAWINGS: Record<MatchEventKind, { icon: IconName; color: string } | { cards: string[] }> = {
  yellow: { cards: [gold] },
  red: { cards: [red] },
  'second-yellow': { cards: [red, gold] },
  goal: { icon: 'star', color: gold },
  'penalty-goal': { icon: 'star', color: gold },
  score: { icon: 'star', color: gold },
  'own-goal': { icon: 'alert', color: orange },
  'penalty-missed': { icon: 'x', color: red },
  sub: { icon: 'refresh', color: blue },
  var: { icon: 'eye', color: blue },
};

/**
 * Typed by the mood's icon names, so a name added there fails the type check until it has a colour
 * here.
 */
const MOOD_COLORS: Record<MatchMood['icon'], string> = {
  flame: orange,
  alert: orange,
  lock: blue,
  rocket: green,
  star: gold,
  swords: red,
};

export function MomentIcon({ kind, size = 20 }: { kind: MatchEventKind; size?: number }) {
  const drawing = DRAWINGS[kind];
  if ('icon' in drawing) return <Icon name={drawing.icon} size={size} color={drawing.color} />;
  // One colour leaves `back` undefined: `yellow` is a single gold card, `second-yellow` a red one
  // in front of a gold one. The back card comes first in the tree so that the front one covers it.
  const [front, back] = drawing.cards;
  return (
    <View style={back !== undefined && styles.pair}>
      {back && <View style={[styles.card, styles.back, { backgroundColor: back }]} />}
      <View style={[styles.card, { backgroundColor: front }]} />
    </View>
  );
}

export function MoodGlyph({ icon, size = 18 }: { icon: MatchMood['icon']; size?: number }) {
  return <Icon name={icon} size={size} color={MOOD_COLORS[icon]} />;
}

/**
 * The pair is 19 wide and a card 13, so 6 units of the back card stay visible on the right.
 */
const styles = StyleSheet.create({
  card: { width: 13, height: 18, borderRadius: 3 },
  pair: { width: 19 },
  back: { position: 'absolute', right: 0 },
});
