import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg from 'react-native-svg';

type DrawingProps = { width: number; height: number; viewBox: string; children: ReactNode };

/** A decorative vector drawing: the control around it carries the label and gets the press. */
export function Drawing({ width, height, viewBox, children }: DrawingProps) {
  return (
    <View aria-hidden style={[styles.drawing, { width, height }]}>
      <Svg
        width={width}
        height={height}
        viewBox={viewBox}
        fill="none"
        strokeLinecap="round"
        strokeLinejoin="round"
      >
        {children}
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  drawing: { pointerEvents: 'none' },
});
