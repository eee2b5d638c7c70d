/*
 * Draws one pressable row: a thumbnail, a title of up to two lines, a smaller line under it and
 * something at the end. The caller passes these in ready to render; the row adds the page's side
 * padding and the background of its active state.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { isActive, PressTarget } from '@/ui/controls/PressTarget';
import { useScreenLayout } from '@/ui/layout/ScreenLayout';
import { T } from '@/ui/text/T';
import { colors } from '@/ui/tokens/colors';
import { space } from '@/ui/tokens/metrics';

/**
 * The row doesn't impose this size: `thumb` is rendered as it comes and must set its own.
 */
export const MEDIA_ROW_THUMB = { width: 56, height: 42 } as const;

type MediaRowProps = {
  /** What a screen reader says for the whole row. */
  label: string;
  hint?: string;
  thumb: ReactNode;
  title: ReactNode;
  /**
   * An empty string removes the whole second line, `lineMark` included.
   */
  line: string;
  /** Rendered before the second line. */
  lineMark?: ReactNode;
  trailing: ReactNode;
  /**
   * Reaches PressTarget through the rest props, as `onLongPress` does. So would a new prop that
   * `MediaRow` doesn't take out by name.
   */
  onPress: () => void;
  onLongPress?: () => void;
};

/** A channel, a programme or a title as one line of a list that is as wide as the page. */
export function MediaRow({ label, hint, thumb, title, line, lineMark, trailing, ...presses }: MediaRowProps) {
  const { pad } = useScreenLayout();
  return (
    <PressTarget
      role="button"
      aria-label={label}
      accessibilityHint={hint}
      {...presses}
      style={(state) => [styles.row, { paddingHorizontal: pad }, isActive(state) && styles.active]}
    >
      {thumb}
      <View style={styles.texts}>
        <T variant="ui" numberOfLines={2}>
          {title}
        </T>
        {line !== '' && (
          <View style={styles.line}>
            {lineMark}
            <T variant="meta" muted numberOfLines={1} style={styles.lineText}>
              {line}
            </T>
          </View>
        )}
      </View>
      {trailing}
    </PressTarget>
  );
}

/**
 * `texts` takes the width between the thumbnail and the end, so a long title wraps and doesn't
 * push `trailing` out. `lineText` may shrink, so it is cut short beside its mark.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s3, paddingVertical: space.s2 },
  active: { backgroundColor: colors.fgSoft },
  texts: { flex: 1, gap: 3 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  lineText: { flexShrink: 1 },
});
