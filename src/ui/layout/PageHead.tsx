/*
 * Draws the head of a page: a title with optional buttons on its line, then `sub`. Beside buttons,
 * the title's size depends on the width they leave, so it takes two passes. The first draws it at
 * full size on one line, `onLayout` stores the width in `room`, and the next render asks
 * `titleSize` for a size that fits.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui/text/Text';
import { displayBold, evenLines, tailRoom } from '@/ui/text/text-styles';
import { colors } from '@/ui/tokens/colors';
import { fluid } from '@/ui/tokens/layout';
import { useScreenLayout } from './ScreenLayout';
import { titleSize } from './title-size';

const BUTTON_SIZE = 44;
/**
 * Both the line height and the least height of `sub`, so an empty text takes the same room as one
 * line.
 */
const SUB_LINE_HEIGHT = 20;

type PageHeadProps = {
  title: string;
  /** An empty one keeps its line free, so that the page doesn't move when the text arrives. */
  sub?: string;
  actions?: ReactNode;
  /** Above the title. */
  leading?: ReactNode;
  /** Before the title, on its line. */
  back?: ReactNode;
  /**
   * Drops the side padding, so the head reaches the edges of its parent.
   */
  flush?: boolean;
  /**
   * Lifts the limit of two lines, after which a title is cut.
   */
  fullTitle?: boolean;
  centred?: boolean;
  titleEmoji?: string | null;
};

/**
 * The buttons share the title's line and `sub` runs under both, so they are at the same place on every page.
 */
export function PageHead(props: PageHeadProps) {
  const { title, sub, actions, leading, back, flush, fullTitle, centred, titleEmoji } = props;
  const { compact, pad, width } = useScreenLayout();
  // Zero until the first layout. The measured box is `flex: 1`: its width is what the buttons
  // leave, whatever the font size, so a resized title doesn't set off another measurement.
  const [room, setRoom] = useState(0);
  const hasButtons = Boolean(actions || back);
  const fullSize = fluid.pageTitle(width);
  // For 20 characters without an emoji in a room of 270, `titleSize` offers `fitWords` floor(270 /
  // 10.6) = 25, then holds the result between 22 and `fullSize`.
  const fontSize =
    hasButtons && room ? titleSize({ title, hasEmoji: Boolean(titleEmoji), fullSize, room }) : fullSize;
  const mostLines = fullTitle ? undefined : 2;

  return (
    <View style={{ marginBottom: compact ? 14 : 22, paddingHorizontal: flush ? 0 : pad }}>
      {leading}
      <View style={[styles.line, hasButtons && styles.buttonLine]}>
        {back ? <View style={styles.back}>{back}</View> : null}
        <View style={styles.room} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}>
          <Text
            role="heading"
            aria-label={title}
            // Large already: any larger, its words would break.
            maxFontSizeMultiplier={1}
            numberOfLines={hasButtons && !room ? 1 : mostLines}
            style={[
              styles.title,
              centred && styles.centred,
              { fontSize, lineHeight: compact ? Math.round(fontSize * 1.2) : 46 },
            ]}
          >
            {titleEmoji ? `${title}\u00A0${titleEmoji}` : title}
          </Text>
        </View>
        {actions ? <View style={styles.actions}>{actions}</View> : null}
      </View>
      {sub !== undefined && (
        <Text textBreakStrategy="balanced" style={[styles.sub, !hasButtons && styles.looseSub]}>
          {sub}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  buttonLine: { minHeight: BUTTON_SIZE },
  back: { marginLeft: -10 },
  room: { flex: 1 },
  title: { ...tailRoom, ...displayBold, letterSpacing: -0.8, color: colors.fg },
  centred: { textAlign: 'center' },
  sub: {
    ...evenLines,
    minHeight: SUB_LINE_HEIGHT,
    fontSize: 14,
    lineHeight: SUB_LINE_HEIGHT,
    color: colors.muted,
  },
  looseSub: { marginTop: 6 },
  actions: { flexDirection: 'row', alignItems: 'center', gap: 8 },
});
