import { StyleSheet, View } from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';
import { space, stage } from '@/ui';
import { qrPath } from './qr-path';

export function QrCode({ text, label, side = 208 }: { text: string; label: string; side?: number }) {
  const { size, d } = qrPath(text);
  return (
    <View accessible role="img" aria-label={label} style={styles.box}>
      <Svg width={side} height={side} viewBox={`0 0 ${size} ${size}`}>
        <Rect width={size} height={size} fill={stage.white} />
        <Path d={d} fill="#000000" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignSelf: 'center', padding: space.s3, borderRadius: 16, backgroundColor: stage.white },
});
