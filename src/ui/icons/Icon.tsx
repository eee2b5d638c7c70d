/*
 * Draws a glyph from `GLYPHS` in one colour, either filled or stroked, with an optional detail
 * over it that has its own stroke width.
 */
import { memo } from 'react';
import { Path } from 'react-native-svg';
import { colors } from '@/ui/tokens/colors';
import { Drawing } from './Drawing';
import { GLYPHS, type IconName } from './glyphs';

/**
 * In units of the 24-unit view box, so it scales with the icon: at size 20, it shows as about 1.4.
 */
const STROKE_WIDTH = 1.7;

type IconProps = { name: IconName; size?: number; color?: string };

export const Icon = memo(function Icon({ name, size = 20, color = colors.fg }: IconProps) {
  const { path, isSolid, detail } = GLYPHS[name];
  return (
    <Drawing width={size} height={size} viewBox="0 0 24 24">
      {isSolid ? <Path d={path} fill={color} /> : <Path d={path} stroke={color} strokeWidth={STROKE_WIDTH} />}
      {detail && <Path d={detail.path} stroke={color} strokeWidth={detail.strokeWidth} />}
    </Drawing>
  );
});
