/*
 * Lays out the row at the top of the stage, with the minimize button at the left and the caller's
 * children at the right. The row itself takes no presses, so a press between its buttons reaches
 * what lies behind.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { STAGE_MARGIN } from '@/features/player/stage-look';
import { IconButton, space, useSafeInsets } from '@/ui';

export function TopBar({ onMinimize, children }: { onMinimize(): void; children?: ReactNode }) {
  const safe = useSafeInsets();
  // The safe insets are added to the stage margin rather than replacing it, so the row clears a
  // notch on either side in landscape.
  const margins = {
    marginTop: safe.top + space.s4,
    marginLeft: safe.left + STAGE_MARGIN,
    marginRight: safe.right + STAGE_MARGIN,
  };
  return (
    <View style={[styles.bar, margins]}>
      <IconButton
        kind="stage"
        icon="down"
        label="Réduire (Échap)"
        iconSize={24}
        onPress={onMinimize}
        style={styles.minimize}
      />
      {children}
    </View>
  );
}

/**
 * The automatic right margin of the button absorbs the free width, which is what pushes the
 * children to the right end.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: space.s1, pointerEvents: 'box-none' },
  minimize: { marginRight: 'auto' },
});
