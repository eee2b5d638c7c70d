import type { ImageStyle, StyleProp } from 'react-native';

export type PictureProps = {
  uri: string;
  fit?: 'cover' | 'contain';
  onError?: () => void;
  style?: StyleProp<ImageStyle>;
};
