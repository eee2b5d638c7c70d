/*
 * Shows a match's status as one line of text in a pill, in the live colours when `isLive` is set.
 * The dot needs both `isLive` and `pulsing`, and is told to reduce its motion if the user's
 * setting or `useIsCovered` calls for it.
 */
import { StyleSheet, View } from 'react-native';
import { INK } from '@/features/matches/colors/contrast';
import { SPORT_COLORS } from '@/features/matches/colors/sport-theme';
import { useIsCovered } from '@/state';
import { LiveDot, radius, stage, Text, tabular, useReducedMotion } from '@/ui';

type StatusPillProps = {
  text: string;
  isLive: boolean;
  /** Only while the ball is in play: half-time is red, without the dot. */
  pulsing: boolean;
  /** Lets a whole sentence take most of the row. */
  roomy?: boolean;
};

export function StatusPill({ text, isLive, pulsing, roomy = false }: StatusPillProps) {
  const reducedMotion = useReducedMotion();
  const isCovered = useIsCovered();
  return (
    <View style={[styles.pill, isLive && styles.live, roomy && styles.roomy]}>
      {isLive && pulsing && <LiveDot color={stage.white} reducedMotion={reducedMotion || isCovered} />}
      <Text numberOfLines={1} style={[styles.text, isLive && styles.liveText]}>
        {text}
      </Text>
    </View>
  );
}

/**
 * The width limits leave the rest of the row to its other content. `live` and `roomy` are applied
 * after `pill`, so their values win.
 */
const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    maxWidth: '62%',
    minHeight: 26,
    paddingHorizontal: 10,
    borderRadius: radius.pill,
    backgroundColor: SPORT_COLORS.plate,
  },
  roomy: { maxWidth: '80%' },
  live: { backgroundColor: SPORT_COLORS.live },
  text: { ...tabular, flexShrink: 1, fontSize: 12.5, fontWeight: '600', color: INK },
  liveText: { fontWeight: '700', color: stage.white },
});
