/*
 * Shows a channel's logo on a bordered plate, or its name as a word-mark when there is no picture
 * to show. FallbackPicture makes that choice, and returns to the logo if a failed one loads after
 * all.
 */
import { type DimensionValue, StyleSheet, View } from 'react-native';
import { Text } from '@/ui/text/Text';
import { colors } from '@/ui/tokens/colors';
import { radius } from '@/ui/tokens/metrics';
import { FallbackPicture } from './FallbackPicture';
import { wordMarkSize } from './word-mark';

type ChannelLogoProps = {
  name: string;
  logoUrl: string | null;
  width: DimensionValue;
  /**
   * A number, while the width may also be a percentage.
   */
  height: number;
  /** The font size from which the word-mark's is derived. */
  base: number;
  rounded?: number;
  background?: string;
  border?: string;
  color?: string;
};

/**
 * The plate is hidden from screen readers, even when it shows the name as text. The caller has to
 * name the channel elsewhere.
 */
export function ChannelLogo({
  name,
  logoUrl,
  width,
  height,
  base,
  rounded = radius.logo,
  background = colors.raised,
  border = colors.border,
  color = colors.fg,
}: ChannelLogoProps) {
  // The size derived from the name is where the word-mark starts; it shrinks further if two lines
  // can't hold it.
  return (
    <View
      aria-hidden
      style={[
        styles.plate,
        { width, height, borderRadius: rounded, backgroundColor: background, borderColor: border },
      ]}
    >
      <FallbackPicture uri={logoUrl} fit="contain">
        <Text
          numberOfLines={2}
          adjustsFontSizeToFit
          style={[styles.wordMark, { color, fontSize: wordMarkSize(name, base) }]}
        >
          {name}
        </Text>
      </FallbackPicture>
    </View>
  );
}

const styles = StyleSheet.create({
  plate: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden', borderWidth: 1 },
  wordMark: {
    maxWidth: '100%',
    paddingHorizontal: 2,
    textAlign: 'center',
    fontWeight: '800',
    letterSpacing: -0.3,
  },
});
