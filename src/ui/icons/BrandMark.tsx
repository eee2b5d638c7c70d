/*
 * Draws a dot with two arcs on each side, in one colour.
 */
import { Circle, Path } from 'react-native-svg';
import { colors } from '@/ui/tokens/colors';
import { Drawing } from './Drawing';

/**
 * The second string mirrors the first around x = 16: arcs start at 10.2 and 21.8, which add up to
 * 32.
 */
const WAVES =
  'M10.2 9.8a8.8 8.8 0 0 0 0 12.4M6 5.6a14.7 14.7 0 0 0 0 20.8' +
  'M21.8 9.8a8.8 8.8 0 0 1 0 12.4M26 5.6a14.7 14.7 0 0 1 0 20.8';

export function BrandMark({ size = 28, color = colors.fg }: { size?: number; color?: string }) {
  return (
    <Drawing width={size} height={size} viewBox="0 0 32 32">
      <Circle cx={16} cy={16} r={3.2} fill={color} />
      <Path d={WAVES} stroke={color} strokeWidth={2.2} />
    </Drawing>
  );
}
