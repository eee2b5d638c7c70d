/*
 * Draws a small curve in the caller's colour, hidden from screen readers; when `sparkPath` returns
 * null, an empty box of the same size keeps the layout in place.
 */
import { View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { sparkPath } from './spark-path';

/**
 * Also given to `sparkPath`, which keeps the line clear of the top and bottom edges.
 */
const STROKE_WIDTH = 1.6;

type SparklineProps = { values: readonly number[]; width: number; height: number; color: string };

export function Sparkline({ values, width, height, color }: SparklineProps) {
  const path = sparkPath(values, width, height, STROKE_WIDTH);
  return (
    <View aria-hidden style={{ width, height }}>
      {path && (
        <Svg width={width} height={height}>
          <Path d={path} stroke={color} strokeWidth={STROKE_WIDTH} strokeLinejoin="round" fill="none" />
        </Svg>
      )}
    </View>
  );
}
