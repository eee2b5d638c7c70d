import { StyleSheet, View } from 'react-native';
import type { PictureProps } from './Picture.types';

// The image library measures and re-renders several times for each new address, which a scrolling grid can't
// afford.
export function Picture({ uri, fit = 'cover', onError, style }: PictureProps) {
  return (
    <View style={[styles.frame, style]}>
      <img
        key={uri}
        src={uri}
        alt=""
        decoding="async"
        draggable={false}
        onError={() => onError?.()}
        style={{ width: '100%', height: '100%', objectFit: fit }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
});
