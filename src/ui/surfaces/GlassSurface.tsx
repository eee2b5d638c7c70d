/*
 * Draws a panel in a glass material and adapts it to where it stands. Where blur is possible, the
 * background is transparent and a blur layer lies behind the children; elsewhere the material's
 * solid colour fills the panel. `GlassBar` narrows this surface to one material, while
 * `GlassFeather` asks the same question and appears only where there is no blur.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { colors } from '@/ui/tokens/colors';
import {
  type ElevationName,
  type GlassLevel,
  type GlassMaterial,
  glass,
  elevation as shadows,
} from '@/ui/tokens/materials';
import { GlassBlur } from './GlassBlur';
import { useGlassLive, useGlassPlace } from './GlassScope';
import { gradient, litBorder, shadowStyle } from './paint';

type GlassEdge = 'top' | 'bottom' | 'all' | 'none';

export type GlassSurfaceProps = ComponentProps<typeof View> & {
  material?: GlassLevel;
  edge?: GlassEdge;
  /**
   * Null adds no shadow and leaves one from `style` in place.
   */
  elevation?: ElevationName | null;
};

export function GlassSurface({
  material = 'regular',
  edge = 'all',
  elevation = null,
  style,
  children,
  ...view
}: GlassSurfaceProps) {
  const { mode, target } = useGlassPlace();
  const look = glass[material];
  const isLive = mode !== 'none';

  // The caller's style comes first, so the clipping, the background, the edge and the shadow set
  // here win over it. A `backgroundColor` in `style` has no effect, while a `borderRadius` there
  // shapes the clipped blur.
  return (
    <View
      {...view}
      style={[
        style,
        styles.clipped,
        { backgroundColor: isLive ? 'transparent' : look.solid },
        edgeStyle(edge, look),
        shadowStyle(elevation && shadows[elevation]),
      ]}
    >
      {isLive && <GlassBlur look={look} target={target} />}
      {children}
    </View>
  );
}

/** @public */
export function GlassBar({ edge = 'top', ...surface }: Omit<GlassSurfaceProps, 'material'>) {
  // `material` follows the spread, so a bar stays regular even if an untyped caller passes
  // another.
  return <GlassSurface {...surface} material="regular" edge={edge} />;
}

/**
 * Softens the hard top of a bar whose glass can't blur.
 * @public
 */
export function GlassFeather({ bottom, height = 28 }: { bottom: number; height?: number }) {
  // `bottom` is measured from the parent's lower edge. The gradient reaches the solid glass colour
  // at its own lower end, which is the end to place against the bar.
  return useGlassLive() ? null : <View style={[styles.feather, { bottom, height }]} />;
}

/**
 * A top edge takes the highlight and a bottom edge the plain border colour; 'all' combines the
 * two.
 */
function edgeStyle(edge: GlassEdge, look: GlassMaterial): ViewStyle | undefined {
  switch (edge) {
    case 'top':
      return { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: look.highlight };
    case 'bottom':
      return { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: look.border };
    case 'all':
      return litBorder(look);
    case 'none':
      return undefined;
    default:
      // The types rule this out, so only a value that got past them arrives here, and it fails
      // loudly instead of losing its border.
      throw new Error(`Unknown glass edge ${String(edge)}`);
  }
}

const styles = StyleSheet.create({
  clipped: { overflow: 'hidden' },
  feather: {
    ...gradient(`linear-gradient(to bottom, rgba(14, 19, 24, 0) 0%, ${colors.glassSolid} 100%)`),
    position: 'absolute',
    left: 0,
    right: 0,
    pointerEvents: 'none',
  },
});
