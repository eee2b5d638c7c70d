import { type ComponentProps, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { colors, elevation, radius, shadowStyle, useContentInsets, useLiveRegion } from '@/ui';

const EDGE = 14;

/** Hears the height of the banner that shows, and 0 once it is gone. */
export type OnBannerHeight = (height: number) => void;

type BannerCardProps = ComponentProps<typeof View> & {
  /** What a screen reader says of it. */
  spoken: string;
  level: number;
  onHeight: OnBannerHeight;
};

/** A card that floats at the top of the content. Touches go through it, except on its buttons. */
export function BannerCard({ spoken, level, onHeight, style, ...card }: BannerCardProps) {
  const { top } = useContentInsets();
  useEffect(() => () => onHeight(0), [onHeight]);

  return (
    <View style={[styles.place, { top: bannerTop(top), zIndex: level }]}>
      <View
        aria-live={useLiveRegion(spoken)}
        onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
        {...card}
        style={[styles.card, style]}
      />
    </View>
  );
}

export function bannerTop(topInset: number): number {
  return Math.max(EDGE, topInset - 8);
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: EDGE, right: EDGE, alignItems: 'center', pointerEvents: 'box-none' },
  card: {
    ...shadowStyle(elevation.card),
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    width: '100%',
    maxWidth: 560,
    minHeight: 52,
    paddingVertical: 8,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.lg,
    backgroundColor: colors.raised,
    pointerEvents: 'box-none',
  },
});
