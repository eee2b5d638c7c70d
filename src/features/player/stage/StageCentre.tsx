import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { stageStyles, useIsShortStage } from '@/features/player/stage-look';
import { space, useSafeInsets, useScreenLayout } from '@/ui';

const TOP_BAR_HEIGHT = 60;
/** In landscape, what is centred may rise into the top bar, between its buttons. */
const TOP_BAR_ENDS_WIDTH = 116;

type StageCentreProps = { footHeight: number; style?: StyleProp<ViewStyle>; children: ReactNode };

/** Centres a column on the stage, or higher where it would reach the controls. In landscape, it is a row. */
export function StageCentre({ footHeight, style, children }: StageCentreProps) {
  const isShort = useIsShortStage();
  const { top, bottom } = useClearance(footHeight);
  return (
    <View style={[stageStyles.layer, style]}>
      <View style={[styles.spacer, { minHeight: top }]} />
      <View style={[styles.content, isShort && styles.row]}>{children}</View>
      <View style={[styles.spacer, { minHeight: bottom }]} />
    </View>
  );
}

/** The height that `StageCentre` has for its content. */
export function useCentreRoom(footHeight: number): number {
  const { top, bottom } = useClearance(footHeight);
  return useScreenLayout().height - top - bottom;
}

function useClearance(footHeight: number): { top: number; bottom: number } {
  const safe = useSafeInsets();
  const isShort = useIsShortStage();
  return {
    top: safe.top + (isShort ? space.s2 : TOP_BAR_HEIGHT),
    bottom: footHeight + (isShort ? space.s2 : space.s4),
  };
}

const styles = StyleSheet.create({
  spacer: { flex: 1, pointerEvents: 'none' },
  content: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 14,
    paddingHorizontal: 24,
    pointerEvents: 'box-none',
  },
  row: { flexDirection: 'row', gap: 20, paddingHorizontal: TOP_BAR_ENDS_WIDTH },
});
