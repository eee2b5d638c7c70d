/*
 * Gives the app a new `ClipPlayer` per video player, and a plain `View` to show it.
 */
import { View, type ViewProps } from 'react-native';
import { ClipPlayer } from './video-player';

export const createVideoPlayer = () => new ClipPlayer();
export const isPictureInPictureSupported = () => true;

export function VideoView(props: ViewProps) {
  return <View testID="video-view" {...props} />;
}
