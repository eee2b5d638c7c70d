/*
 * Draws a horizontal bar filled to `value`, a share from 0 to 1. With a label it is read out as a
 * progress bar; without one it counts as decoration and is hidden from screen readers.
 */
import { StyleSheet, View } from 'react-native';
import { clamp } from '@/core/base';
import { percent } from '@/ui/text/format';
import { colors } from '@/ui/tokens/colors';

type ProgressProps = { value: number; height?: number; track?: string; fill?: string; label?: string };

export function Progress({
  value,
  height = 4,
  track = colors.progressTrack,
  fill = colors.fg,
  label,
}: ProgressProps) {
  // `|| 0` turns a NaN, such as 0 / 0, into an empty bar. A share of 0.4567 is announced as 46 and
  // drawn 45.7 % wide.
  const share = clamp(value, 0, 1) || 0;
  return (
    <View
      accessible={label !== undefined}
      aria-hidden={label === undefined}
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(share * 100)}
      style={[styles.track, { height, borderRadius: height, backgroundColor: track }]}
    >
      <View
        style={{
          width: percent(Math.round(share * 1000) / 10),
          height,
          borderRadius: height,
          backgroundColor: fill,
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { width: '100%', overflow: 'hidden' },
});
