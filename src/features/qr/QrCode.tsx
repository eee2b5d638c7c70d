/*
 * Draws a text as a QR code on a white, rounded box that a screen reader announces as one image.
 * The path is laid out in modules, and the view box scales it to the side asked for.
 */
import { StyleSheet, View } from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';
import { space, stage } from '@/ui';
import { qrPath } from './qr-path';

type QrCodeProps = {
  text: string;
  label: string;
  side?: number;
  /** More white around the code. The drawing already holds the margin that scanners need. */
  framed?: boolean;
};

export function QrCode({ text, label, side = 208, framed = true }: QrCodeProps) {
  // `size` includes the margin: a code of 29 modules at the default side of 208 gets about 7.2 per
  // module.
  const { size, d } = qrPath(text);
  return (
    <View accessible role="img" aria-label={label} style={[styles.box, framed && styles.frame]}>
      <Svg width={side} height={side} viewBox={`0 0 ${size} ${size}`}>
        <Rect width={size} height={size} fill={stage.white} />
        <Path d={d} fill="#000000" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignSelf: 'center', overflow: 'hidden', borderRadius: 8, backgroundColor: stage.white },
  frame: { padding: space.s3, borderRadius: 16 },
});
