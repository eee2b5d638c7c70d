import { StyleSheet, View } from 'react-native';
import { Icon, radius, stage } from '@/ui';

type PlayBadgeProps = {
  size: number;
  /** Pins the badge that far from the lower right corner of its parent. */
  inset?: number;
};

/** Shows that a tap on the card plays. The card is the button, not the badge. */
export function PlayBadge({ size, inset }: PlayBadgeProps) {
  const pinned = inset !== undefined && ({ position: 'absolute', right: inset, bottom: inset } as const);
  return (
    <View aria-hidden style={[styles.disc, { width: size, height: size }, pinned]}>
      <Icon name="play" size={Math.round(size * 0.47)} color={stage.ink} />
    </View>
  );
}

const styles = StyleSheet.create({
  disc: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: stage.control,
  },
});
