/*
 * Paints a card's background: a gradient chosen by its kind, with faint concentric rings centred
 * on two opposite corners. The position in the story decides which corners.
 */
import { StyleSheet, View } from 'react-native';
import type { YearCardKind } from '@/features/wrapped/story-rules';
import { gradient, useScreenLayout } from '@/ui';

/**
 * The `Record` type makes a new kind of card fail to compile until it has a gradient.
 */
const CARD_GRADIENTS: Record<YearCardKind, string> = {
  intro: 'linear-gradient(155deg, #3A1F7A 0%, #10275C 48%, #070B0F 100%)',
  channels: 'linear-gradient(160deg, #0F5C57 0%, #0A2A31 55%, #070B0F 100%)',
  titles: 'linear-gradient(160deg, #6E1830 0%, #2E0C1A 55%, #070B0F 100%)',
  genre: 'linear-gradient(160deg, #7A4D12 0%, #331F09 55%, #070B0F 100%)',
  evening: 'linear-gradient(180deg, #16245A 0%, #0A1030 55%, #070B0F 100%)',
  matches: 'linear-gradient(160deg, #13663F 0%, #08301F 55%, #070B0F 100%)',
  personality: 'linear-gradient(150deg, #59A0F9 0%, #6B2BD9 48%, #1A0B2E 100%)',
};

/** As shares of the window's shorter side. */
const RING_RADII = [0.2, 0.36, 0.52, 0.68];

/** The card's gradient, with the rings of Ivro's wave in two corners. They run on into the next card. */
export function CardBackdrop({ card, position }: { card: YearCardKind; position: number }) {
  // Even pages have rings at the top right and bottom left, odd pages at the top left and bottom
  // right. Neighbours thus meet at the same height on their shared edge, each drawing half the
  // circles. This needs consecutive positions.
  const isEven = position % 2 === 0;
  return (
    <View style={[styles.backdrop, gradient(CARD_GRADIENTS[card])]}>
      <Rings x={isEven ? 1 : 0} y={0.04} />
      <Rings x={isEven ? 0 : 1} y={0.98} />
    </View>
  );
}

/** Around a point given in shares of the window. */
function Rings({ x, y }: { x: number; y: number }) {
  const { width, height } = useScreenLayout();
  return RING_RADII.map((share) => {
    // In a 400 × 800 window the smallest radius is 80. At the top right its box starts at left 320
    // and top -48, and the backdrop clips what falls outside.
    const radius = Math.round(share * Math.min(width, height));
    const place = { left: x * width - radius, top: y * height - radius };
    const shape = { width: 2 * radius, height: 2 * radius, borderRadius: radius };
    return <View key={share} style={[styles.ring, place, shape]} />;
  });
}

const styles = StyleSheet.create({
  backdrop: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  ring: { position: 'absolute', borderWidth: 1, borderColor: '#FFFFFF0D', backgroundColor: '#FFFFFF06' },
});
