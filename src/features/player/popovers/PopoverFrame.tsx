/*
 * Gives the popovers their common frame: a card at the bottom right of the stage, with an optional
 * header and footer around its lines. Only the lines scroll, so the other two stay in view when
 * the card reaches its greatest height.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { STAGE_MARGIN, stageStyles, useIsShortStage } from '@/features/player/stage-look';
import { elevation, PLAYER_POPOVER, shadowStyle, stage, Text, useSafeInsets, useScreenLayout } from '@/ui';

const RISE = 120;
const RISE_ON_SHORT_STAGE = 72;
const ROOM_ABOVE = 8;
const MAX_HEIGHT = 420;

type PopoverFrameProps = {
  label: string;
  header?: string;
  /** A group holds lines to read, not to pick. */
  role?: 'menu' | 'group';
  /** Stays in view under the lines, however many they are. */
  footer?: ReactNode;
  children: ReactNode;
};

/**
 * The role also decides on focus. A group has no lines to pick, so the scroll area itself becomes
 * a tab stop and can be scrolled from a keyboard.
 */
export function PopoverFrame({ label, header, role = 'menu', footer, children }: PopoverFrameProps) {
  const { height } = useScreenLayout();
  const safe = useSafeInsets();
  const bottom = safe.bottom + (useIsShortStage() ? RISE_ON_SHORT_STAGE : RISE);
  // Keeps the top on the screen. A height of 800 with insets of 47 and 34 leaves 591, so 420
  // holds. A short stage of 390 with 21 below leaves 289.
  const maxHeight = Math.min(MAX_HEIGHT, height - bottom - safe.top - ROOM_ABOVE);

  return (
    <View style={[stageStyles.card, styles.frame, { right: safe.right + STAGE_MARGIN, bottom, maxHeight }]}>
      {header !== undefined && (
        <Text numberOfLines={1} style={[stageStyles.kicker, styles.header]}>
          {header}
        </Text>
      )}
      <ScrollView
        role={role}
        aria-label={label}
        tabIndex={role === 'group' ? 0 : undefined}
        bounces={false}
        overScrollMode="never"
        persistentScrollbar
        style={styles.lines}
      >
        {children}
      </ScrollView>
      {footer ? <View style={styles.footer}>{footer}</View> : null}
    </View>
  );
}

/**
 * The lines don't grow, so a short list makes a short card.
 */
const styles = StyleSheet.create({
  frame: {
    ...shadowStyle(elevation.panel),
    position: 'absolute',
    width: PLAYER_POPOVER,
    maxWidth: '90%',
    padding: 6,
    borderRadius: 16,
    // Opaque, or the title would show through its lines.
    backgroundColor: stage.logoBg,
  },
  header: { flexShrink: 0, paddingHorizontal: 12, paddingTop: 10, paddingBottom: 8 },
  lines: { flexGrow: 0 },
  footer: { marginTop: 6, paddingTop: 6, borderTopWidth: 1, borderTopColor: stage.border },
});
