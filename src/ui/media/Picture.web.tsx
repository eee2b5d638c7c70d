import { StyleSheet, View } from 'react-native';
import type { PictureProps } from './Picture.types';

// The image library measures and re-renders several times for each new address, which a scrolling grid can't
// afford.
export function Picture({ uri, fit = 'cover', onLoad, onError, style }: PictureProps) {
  return (
    <View style={[styles.frame, style]}>
      <img
        key={uri}
        ref={retryOnline}
        src={uri}
        alt=""
        decoding="async"
        draggable={false}
        onLoad={() => onLoad?.()}
        onError={() => onError?.()}
        style={{ width: '100%', height: '100%', objectFit: fit }}
      />
    </View>
  );
}

/** Android's image library does this by itself. */
function retryOnline(image: HTMLImageElement) {
  const retry = () => {
    const hasFailed = image.complete && image.naturalWidth === 0;
    if (hasFailed) image.setAttribute('src', image.src);
  };
  window.addEventListener('online', retry);
  return () => window.removeEventListener('online', retry);
}

const styles = StyleSheet.create({
  frame: { ...StyleSheet.absoluteFill, overflow: 'hidden' },
});
