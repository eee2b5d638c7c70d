import { Image } from 'expo-image';
import { StyleSheet } from 'react-native';
import type { PictureProps } from './Picture.types';

/** A decorative picture that fills its parent. In a recycled cell it never shows the previous item's. */
export function Picture({ uri, fit = 'cover', onLoad, onError, style }: PictureProps) {
  return (
    <Image
      source={uri}
      recyclingKey={uri}
      contentFit={fit}
      cachePolicy="memory-disk"
      accessibilityIgnoresInvertColors
      onLoad={() => onLoad?.()}
      onError={() => onError?.()}
      style={[StyleSheet.absoluteFill, style]}
    />
  );
}
