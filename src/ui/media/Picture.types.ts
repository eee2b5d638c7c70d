import type { ImageStyle, StyleProp } from 'react-native';

/** A picture that failed to load tries again when the network returns. */
export type PictureProps = {
  uri: string;
  fit?: 'cover' | 'contain';
  onLoad?: () => void;
  onError?: () => void;
  style?: StyleProp<ImageStyle>;
};
